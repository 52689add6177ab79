import type { InputElementName } from './input-element-name';
import type { NextWidget, WidgetHoverAction } from './widget-actions';
import type { WidgetElementType } from './widget-element-type';

/** How a widget is drawn: a popup, a picture of its first page, a preview, or a part of the page. */
export enum WidgetModeType {
  BASIC = 'basic',
  IMAGE = 'image',
  TEST = 'test',
  STATIC = 'static',
}

export interface Sides {
  top: number;
  right: number;
  bottom: number;
  left: number;
}

export interface WidgetPosition {
  vertical: 'top' | 'center' | 'bottom';
  horizontal: 'left' | 'center' | 'right';
}

/** Times in milliseconds; names as in the list of animations, or "none". */
export interface WidgetAnimation {
  appearance: string;
  appearanceDuration: number;
  appearanceDelay: number;
  disappearance: string;
  disappearanceDuration: number;
  disappearanceDelay: number;
}

/** What a page takes from its widget unless it says otherwise itself. */
export interface PageStyleProps {
  margins: Sides;
  position: WidgetPosition;
  overlay: { use: boolean; color?: string; clickable?: boolean };
  /** "widgetElements": each element comes and goes by itself; anything else: the page does so as a whole */
  animationMode?: string;
  animation: WidgetAnimation;
}

export interface WidgetPage extends Partial<PageStyleProps> {
  id: string;
  title?: string;
}

/** One widget as the server's settings, or a host that previews it, describe it. */
export interface WidgetProps extends PageStyleProps {
  hash: string;
  showId: string | null;
  id?: number;
  pages?: WidgetPage[];
  elementsProps: WidgetElementProps[];
  logoEnabled?: boolean;
  kvrOrganizationId?: string;
  closeCallback?: (hash: string, showId: string | null) => void;
  nextCallback?: (next: NextWidget) => void;
}

export interface Border {
  size: number;
  color: string;
}

export interface TooltipProps {
  useAsTooltip?: boolean;
  /** the element that shows this one while the pointer is over it */
  elementId?: string;
  position?: 'left' | 'right' | 'bottom' | 'top';
  manuallyPosition?: boolean;
  manuallyPositionValues?: { top: number; left: number };
}

/** What every element has; the fields of its own type are described beside its class. */
export interface WidgetElementProps {
  id: string;
  elementType: WidgetElementType;
  elementSubtype?: string;
  pageId?: string;
  label?: string;
  /** the type of the values that the element collects */
  name?: InputElementName;
  size: { width: number; height: number };
  position: { left: number; top: number };
  corners?: { topLeft: number; topRight: number; bottomRight: number; bottomLeft: number };
  boxShadow?: { offsetX: number; offsetY: number; blurRadius: number; spreadRadius: number; color: string };
  animation: WidgetAnimation;
  tooltip?: TooltipProps;
  /** keeps its place, but is not seen */
  hidden?: boolean;
  visibility?: 'visible' | 'hidden';
  defaultValue?: unknown;
  /** takes over the value of this element when its page is shown */
  sourceElementId?: string;
  elementActionHover?: WidgetHoverAction;
  zIndex?: number;
}

/** Values that the host gives for one element of a show. */
export interface WidgetElementCustomProps {
  id: string;
  dynamicOptions?: object[];
  timestamp?: object;
}
