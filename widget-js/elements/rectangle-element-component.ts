import { IMAGE_PROXY } from '../deployment';
import { createNode, cssUrl, px, setStyles } from '../dom/node';
import { ownName } from '../names';
import type { Border, WidgetElementProps } from '../records/widget-props';
import { WidgetElementComponent } from './widget-element-component';

interface RectangleProps extends WidgetElementProps {
  imageUrl?: string;
  /** a picture whose shape the rectangle takes */
  maskUrl?: string;
  backgroundColor?: string;
  backgroundPosition?: { horizontal: string; vertical: string };
  backgroundSize?: string;
  border?: Border;
  /** degrees */
  rotation?: number;
  /** 0 to 100 */
  opacity?: number;
  /** blurs what lies behind, in pixels */
  filterLensSize?: number;
  /** blurs the rectangle itself, in pixels */
  filterBlurSize?: number;
}

export class RectangleElementComponent extends WidgetElementComponent<RectangleProps> {
  override connect(): void {
    this.listenToHover();
  }

  protected createElementContent(): HTMLElement {
    const { imageUrl, backgroundSize, backgroundPosition, backgroundColor, filterLensSize, name } =
      this.props;
    const content = createNode('div', ownName('widget-element__content'));
    if (name) content.setAttribute('name', name);
    const lens = filterLensSize && `blur(${filterLensSize}px)`;
    setStyles(content, {
      backgroundImage: imageUrl && cssUrl(getImageUrl(imageUrl)),
      backgroundSize,
      backgroundPosition:
        backgroundPosition && `${backgroundPosition.horizontal} ${backgroundPosition.vertical}`,
      backgroundColor,
      '-webkit-backdrop-filter': lens,
      backdropFilter: lens,
    });
    return content;
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    const { border, rotation, maskUrl, opacity, filterBlurSize } = this.props;
    const mask = maskUrl && `${cssUrl(IMAGE_PROXY + maskUrl)} center center / 100% 100% no-repeat`;
    setStyles(this.element, {
      borderWidth: px(border?.size),
      borderColor: border?.color,
      transform: rotation && `rotate(${rotation}deg)`,
      '-webkit-mask': mask,
      mask,
      opacity: Number.parseFloat(String(opacity)) / 100,
      filter: filterBlurSize && `blur(${filterBlurSize}px)`,
    });
  }
}

/** A moving picture is loaded anew, so that it starts from its first frame. */
function getImageUrl(address: string): string {
  return /\.(gif|svg)$/.test(address) ? `${address}?t=${Date.now()}` : address;
}
