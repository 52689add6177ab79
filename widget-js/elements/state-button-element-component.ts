import { createNode, cssUrl, setStyles } from '../dom/node';
import { bringPicture, hasPicture } from '../dom/pictures';
import { keepWhole } from '../dom/shrink-to-fit';
import { ownName } from '../names';
import { WidgetPageEventType } from '../records/widget-events';
import type { WidgetElementProps } from '../records/widget-props';
import {
  fontStyles,
  iconNodes,
  WidgetElementComponent,
  type FontProps,
  type Icon,
} from './widget-element-component';

type StateName = 'normal' | 'hover' | 'active';

interface StateImage {
  imageUrl?: string;
  backgroundSize?: string;
  backgroundPosition?: { horizontal: string; vertical: string };
}

interface StateLook extends StateImage {
  backgroundColor?: string;
  textColor?: string;
  /** `size` is a text such as "2px", of which only the digits count */
  border?: { size: string; color: string };
}

/** A state without a look of its own has the normal one. */
type Looks<Look> = { normal: Look } & Partial<Record<StateName, Look>>;

export interface StateButtonProps extends WidgetElementProps, FontProps, StateImage {
  title?: string;
  icon?: Icon;
  hoverAnimation?: { type: string; duration: number };
  states?: Looks<StateLook>;
  /** the looks when there are no `states` */
  colors?: Looks<{ text: string; background: string; border: string }>;
}

/** The host's own colours, where it has some. */
const USUAL_LOOK: StateLook = {
  backgroundColor: 'var(--app-element-background-color, #2440a8)',
  textColor: 'var(--app-element-text-color, #ffffff)',
  border: { size: '0px', color: 'transparent' },
};

/** What every button has: a look for each state, an icon, an animation under the pointer, and a disabled look. */
export abstract class StateButtonElementComponent<
  Props extends StateButtonProps = StateButtonProps,
> extends WidgetElementComponent<Props> {
  /** Waits for the page's inputs to be filled in. */
  protected abstract readonly needsValidPage: boolean;
  protected readonly label = createNode('span', ownName('button__label'), {
    textContent: this.props.title ?? '',
  });
  private readonly icons = iconNodes(this.props.icon, ownName('button__icon'));
  private readonly control = createNode(
    'button',
    ownName('button'),
    { type: 'button' },
    ...this.icons,
    this.label,
  );
  private imageUrl?: string;
  private readonly hoverAnimation = this.props.hoverAnimation ?? { type: 'none', duration: 0 };

  override connect(): void {
    this.listen(this.element, 'mouseenter', () => this.setState('hover'));
    this.listen(this.element, 'mouseleave', () => this.setState('normal'));
    this.listen(this.element, 'mousedown', () => this.setState('active'));
    this.listen(this.element, 'mouseup', () => this.setState('normal'));
    this.listen(this.element, 'click', () => {
      if (this.isDisabled()) return;
      const data = this.getDataProps();
      this.page.dispatchEvent(WidgetPageEventType.EXTRA_DATA_CHANGE, data);
      this.onClick();
      this.page.dispatchEvent(WidgetPageEventType.BUTTON_CLICK_LOG, data);
    });
  }

  isDisabled(): boolean {
    return this.control.disabled;
  }

  setDisabled(disabled: boolean): void {
    if (!this.needsValidPage || disabled === this.isDisabled()) return;
    if (disabled && this.page.isImage) return;
    this.control.disabled = disabled;
    if (disabled) this.showDisabled();
    else this.setState('normal');
  }

  setState(name: StateName): void {
    if (this.isDisabled()) return;
    const look = { ...USUAL_LOOK, ...this.lookOf(name) };
    setStyles(this.element, {
      backgroundColor: look.backgroundColor,
      color: look.textColor,
      borderWidth: `${Number(String(look.border?.size).replace(/\D/g, ''))}px`,
      borderColor: look.border?.color,
      boxShadow: this.boxShadow,
    });
    this.moveUnderPointer(name === 'hover');
    this.control.style.cursor = 'pointer';
    this.showImage(look);
  }

  protected abstract onClick(): void;

  protected createElementContent(): HTMLElement {
    const { icon, title, label } = this.props;
    if (this.icons.length) this.control.classList.add(ownName(`button_icon-${icon?.position}`));
    this.control.ariaLabel = title || label || null; // a picture may stand in for the title
    return createNode('div', ownName('widget-element__content'), {}, this.control);
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    keepWhole(this.element);
    setStyles(this.element, {
      textAlign: 'center',
      cursor: 'pointer',
      transitionDuration: `${this.hoverAnimation.duration}ms`,
      ...fontStyles(this.props),
    });
    this.setState('normal');
    this.setDisabled(true);
  }

  /** Any other animation stays: the button may be on its way in or out. */
  private moveUnderPointer(isThere: boolean): void {
    const { type, duration } = this.hoverAnimation;
    const { style } = this.element;
    if (isThere && type !== 'none') style.animation = `${type} ${duration}ms ease-in both`;
    else if (style.animationName === type) style.animation = '';
  }

  private lookOf(name: StateName): StateLook | undefined {
    const { states, colors, imageUrl, backgroundSize, backgroundPosition } = this.props;
    if (states) return states[name] ?? states.normal;
    const image = { imageUrl, backgroundSize, backgroundPosition };
    if (!colors) return image;
    const { text, background, border } = colors[name] ?? colors.normal;
    return { ...image, textColor: text, backgroundColor: background, border: { size: '1px', color: border } };
  }

  private showImage({ imageUrl, backgroundSize, backgroundPosition: position }: StateLook): void {
    this.imageUrl = imageUrl;
    this.showTitle();
    if (!imageUrl) return;
    setStyles(this.control, {
      backgroundImage: cssUrl(imageUrl),
      backgroundRepeat: 'no-repeat',
      backgroundSize,
      backgroundPosition: position && `${position.horizontal} ${position.vertical}`,
    });
    bringPicture(this.control)
      .then(() => this.showTitle())
      .catch(() => undefined); // the title stays
  }

  /** Until the picture is here that stands in for it. */
  private showTitle(): void {
    const isShown = !this.imageUrl || !(this.page.isImage || hasPicture(this.control));
    this.label.style.display = isShown ? 'inline-block' : 'none';
    for (const icon of this.icons) icon.style.display = isShown ? 'inline' : 'none';
  }

  private showDisabled(): void {
    this.control.style.cursor = 'default';
    setStyles(this.element, {
      backgroundColor: 'transparent',
      color: '#444',
      borderColor: 'transparent',
      boxShadow: 'none',
    });
  }
}
