import type { Listener } from '../dom/listeners-service';
import { createNode, px, setStyles } from '../dom/node';
import { inputIdOf, ownName, STATIC_BOX } from '../names';
import type { WidgetHoverAction } from '../records/widget-actions';
import { WidgetPageEventType, type DataProps } from '../records/widget-events';
import type { Border, WidgetElementProps } from '../records/widget-props';
import type { ElementPage } from './element-page';

const LOWEST_Z_INDEX = 10_000;

export interface FontProps {
  fontFamily?: string;
  /** pixels */
  fontSize?: number;
  fontWeight?: string | number;
}

export interface Icon {
  /** a glyph with the product's own prefix: "wexor-heart" */
  class: string;
  position: 'left' | 'right' | 'none';
}

/** One thing on a page: a box in its place, with whatever a kind of element draws in it. */
export abstract class WidgetElementComponent<Props extends WidgetElementProps = WidgetElementProps> {
  readonly inputId: string;
  readonly element: HTMLElement;
  /** What this element listens to; it may outlive the element's own nodes. */
  private readonly listeners: Listener[] = [];

  constructor(
    readonly props: Props,
    /** the element's place in the list of its page: later ones lie on top */
    readonly index: number,
    protected readonly page: ElementPage,
  ) {
    this.inputId = inputIdOf(props.id);
    this.element = createNode('div', ownName('widget-element'), { id: ownName(props.id) });
  }

  createElement(): HTMLElement {
    this.element.append(this.createElementContent());
    this.setElementStyles();
    return this.element;
  }

  /** Attaches the element's listeners and tells its first value. Comes after `createElement`. */
  connect(): void {
    // most elements only show something
  }

  /** A listener that goes when the element is built anew, or the widget closes. */
  listen<E extends Event>(element: EventTarget, event: string, method: (event: E) => void): void {
    const listener = { element, event, method };
    this.listeners.push(listener);
    this.page.listeners.add(listener);
  }

  disconnect(): void {
    this.listeners.forEach((listener) => this.page.listeners.remove(listener));
  }

  getDataProps(): DataProps {
    return { id: this.inputId, type: this.props.name };
  }

  setElementVisibility(visibility: 'visible' | 'hidden'): void {
    this.element.style.visibility = visibility;
  }

  getElementVisibility(): 'visible' | 'hidden' {
    return this.element.style.visibility as 'visible' | 'hidden';
  }

  /** Around the widget, when it is part of the host's page. */
  protected get staticBox(): Element | null {
    return this.page.widget.closest(`.${STATIC_BOX}`);
  }

  protected abstract createElementContent(): HTMLElement;

  protected setElementStyles(): void {
    const { size, position, corners, hidden, visibility = 'visible' } = this.props;
    setStyles(this.element, {
      width: px(size.width),
      height: px(size.height),
      left: px(position.left),
      top: px(position.top),
      visibility: hidden ? 'hidden' : visibility,
      borderRadius: corners && cornerRadii(corners),
      zIndex: this.getZIndex(),
      boxShadow: this.boxShadow,
    });
  }

  protected get boxShadow(): string | undefined {
    const { boxShadow: shadow } = this.props;
    if (!shadow) return undefined;
    const sizes = [shadow.offsetX, shadow.offsetY, shadow.blurRadius, shadow.spreadRadius];
    return `${sizes.map((size) => `${size ?? 0}px`).join(' ')} ${shadow.color}`;
  }

  protected getZIndex(): number {
    return LOWEST_Z_INDEX + this.index;
  }

  protected listenToHover(action: WidgetHoverAction | undefined = this.props.elementActionHover): void {
    if (!action?.endpoint) return;
    this.listen(this.element, 'mouseenter', ({ relatedTarget }: MouseEvent) => {
      // A popup takes the pointer a moment after it has come. One that has rested over it means nothing then.
      if (this.staticBox || relatedTarget !== this.page.widget)
        this.page.dispatchEvent(WidgetPageEventType.ELEMENT_HOVER, action);
    });
  }
}

export function cornerRadii(corners: NonNullable<WidgetElementProps['corners']>): string {
  const { topLeft, topRight, bottomRight, bottomLeft } = corners;
  return [topLeft, topRight, bottomRight, bottomLeft].map((radius) => `${radius ?? 0}px`).join(' ');
}

export function borderStyle(border: Border | undefined): string | undefined {
  return border && `${border.size}px solid ${border.color}`;
}

/** A font that is not there gives way to that of the page, not to the browser's own. */
export function fontStyles({ fontFamily, fontSize, fontWeight }: FontProps) {
  return {
    fontFamily: fontFamily && `${fontFamily}, Onest, system-ui, sans-serif`,
    fontSize: px(fontSize),
    fontWeight,
  };
}

/** The icon's node, or none when the element has no icon. */
export function iconNodes(icon: Icon | undefined, className: string): HTMLElement[] {
  if (!icon?.class || icon.position === 'none') return [];
  const glyph = icon.class.replace('wexor', ownName('icon'));
  return [createNode('span', `${className} ${glyph}`, { ariaHidden: 'true' })];
}
