import { animate } from '../animations/animate';
import { px, setStyles } from '../dom/node';
import type { WidgetElementComponent } from '../elements/widget-element-component';
import type { WidgetAnimation, WidgetElementProps } from '../records/widget-props';
import { calcTooltipPosition } from './page-layout';

const LOWEST_Z_INDEX = 110_000;
const FADE: WidgetAnimation = {
  appearance: 'fade',
  appearanceDuration: 200,
  appearanceDelay: 0,
  disappearance: 'fade',
  disappearanceDuration: 200,
  disappearanceDelay: 0,
};

export function isTooltip({ tooltip }: WidgetElementProps): boolean {
  return !!tooltip?.useAsTooltip;
}

/** Puts a tooltip beside its anchor. */
export function setTooltip({ props, element }: WidgetElementComponent, anchor: WidgetElementProps): void {
  const place = calcTooltipPosition(anchor, props);
  setStyles(element, {
    top: px(place?.top),
    left: px(place?.left),
    zIndex: props.zIndex === undefined ? undefined : LOWEST_Z_INDEX + Number(props.zIndex),
  });
}

/** Shows a tooltip while the pointer is over its anchor. It is looked up each time: elements are built anew. */
export function showOnHover(
  anchor: WidgetElementComponent,
  findTooltip: () => WidgetElementComponent | undefined,
): void {
  const toggle = (direction: 'show' | 'close') => () => {
    const tooltip = findTooltip();
    if (tooltip) void animate(tooltip.element, FADE, direction);
  };
  anchor.listen(anchor.element, 'mouseenter', toggle('show'));
  anchor.listen(anchor.element, 'mouseleave', toggle('close'));
}
