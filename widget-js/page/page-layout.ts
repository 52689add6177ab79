import { safeArea } from '../dom/safe-area';
import type { LogoProps } from '../elements/logo-element-component';
import type { PageSize } from '../records/widget-events';
import { NO_SIZE_ELEMENTS, WidgetElementType } from '../records/widget-element-type';
import type { Sides, TooltipProps, WidgetElementProps } from '../records/widget-props';

const TOOLTIP_GAP = 10;

export interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Either the widget or the element itself switches the logo on. */
export function checkLogoEnabled(
  logoEnabled: boolean | undefined,
  elementsProps: readonly WidgetElementProps[],
): boolean {
  const element = elementsProps.find(({ elementType }) => elementType === WidgetElementType.LOGO);
  return logoEnabled !== false || !!(element as LogoProps | undefined)?.logo?.enabled;
}

/** The smallest box that holds the elements, wherever the editor has put them. */
export function calcExtremeCoords(elementsProps: readonly WidgetElementProps[]): Box {
  const boxes = elementsProps.filter(({ elementType }) => !NO_SIZE_ELEMENTS.includes(elementType));
  if (!boxes.length) return { left: 0, top: 0, width: 0, height: 0 };
  const left = Math.min(...boxes.map(({ position }) => position.left));
  const top = Math.min(...boxes.map(({ position }) => position.top));
  const right = Math.max(...boxes.map(({ position, size }) => position.left + size.width));
  const bottom = Math.max(...boxes.map(({ position, size }) => position.top + size.height));
  return { left, top, width: right - left, height: bottom - top };
}

/** A page that does not fit into the window, between the phone's own bars, is made smaller. */
export function scaledSize({ width, height }: Box, { top, right, bottom, left }: Sides): PageSize {
  const whole = { width: width + left + right, height: height + top + bottom };
  const safe = safeArea();
  const scale = Math.min(
    1,
    (window.innerWidth - safe.left - safe.right) / whole.width,
    (window.innerHeight - safe.top - safe.bottom) / whole.height,
  );
  return { ...whole, scale: scale || 1 };
}

/** Where a tooltip stands beside its anchor; nothing when its place is unknown. */
export function calcTooltipPosition(
  anchor: WidgetElementProps,
  tooltip: WidgetElementProps,
): { top: number; left: number } | undefined {
  const { position, manuallyPosition, manuallyPositionValues } = tooltip.tooltip as TooltipProps;
  if (manuallyPosition) return manuallyPositionValues;
  const { top, left } = anchor.position;
  switch (position) {
    case 'left':
      return { top, left: left - tooltip.size.width - TOOLTIP_GAP };
    case 'right':
      return { top, left: left + anchor.size.width + TOOLTIP_GAP };
    case 'bottom':
      return { top: top + anchor.size.height + TOOLTIP_GAP, left };
    case 'top':
      return { top: top - tooltip.size.height - TOOLTIP_GAP, left };
    default:
      console.warn('Tooltip position is undefined');
      return undefined;
  }
}
