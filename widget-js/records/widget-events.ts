import type {
  WidgetButtonAction,
  WidgetCancelAction,
  WidgetHoverAction,
  WidgetTimerAction,
} from './widget-actions';
import type { WidgetElementProps } from './widget-props';

/** What an element tells about itself in reports. */
export interface DataProps {
  id: string;
  type?: string;
  value?: unknown;
}

/** One collected value. */
export interface WidgetDataItem extends DataProps {
  /** of phone inputs with a country: the country, and the digits once more */
  meta?: object;
}

/** What a report says, beside its name. */
export interface WidgetEventPayload {
  widget_meta: { widget_show_id: string | null; gamification_id?: string };
  /** not with the reports of a show and a close */
  widget_data?: DataProps[];
}

/** Unscaled, with the widget's margins. */
export interface PageSize {
  width: number;
  height: number;
  scale: number;
}

/** What a page raises on its wrapper. */
export enum WidgetPageEventType {
  PAGE_READY = 'pageReady',
  WRAPPER_SCALE = 'wrapperScale',
  DATA_CHANGE = 'dataChange',
  BUTTON_CLICK = 'buttonClick',
  KVR_BUTTON_CLICK = 'kvrButtonClick',
  CANCEL_CLICK = 'cancelClick',
  TIMER_END = 'timerEnd',
  ELEMENT_HOVER = 'elementHover',
  EXTRA_DATA_CHANGE = 'extraDataChange',
  BUTTON_CLICK_LOG = 'buttonClickLog',
}

export interface WidgetPageEvents {
  [WidgetPageEventType.PAGE_READY]: null;
  [WidgetPageEventType.WRAPPER_SCALE]: PageSize;
  [WidgetPageEventType.DATA_CHANGE]: WidgetDataItem;
  [WidgetPageEventType.BUTTON_CLICK]: WidgetButtonAction;
  [WidgetPageEventType.KVR_BUTTON_CLICK]: WidgetElementProps;
  [WidgetPageEventType.CANCEL_CLICK]: WidgetCancelAction;
  [WidgetPageEventType.TIMER_END]: WidgetTimerAction;
  [WidgetPageEventType.ELEMENT_HOVER]: WidgetHoverAction;
  [WidgetPageEventType.EXTRA_DATA_CHANGE]: DataProps;
  [WidgetPageEventType.BUTTON_CLICK_LOG]: DataProps;
}

/** What a widget raises on its root, for its pages. */
export enum WidgetEventType {
  TOGGLE_PAGE = 'togglePage',
  PAGE_SHOWED = 'pageShowed',
}

export interface PageToggle {
  pageId: string;
  visible: boolean;
}
