export interface WidgetButtonAction {
  type: 'submit' | 'submitAndPage' | 'gamificationPage' | 'link' | 'next' | 'cancel' | 'page' | 'randomPage';
  title?: string;
  /** the widget that "next" opens, on its page `pageId` */
  widgetHash?: string;
  pageId?: string;
  /** page ids for "randomPage" */
  pages?: string[];
  /** may hold placeholders such as "{{12}}" */
  link?: string;
  /** seconds */
  closeAfter?: number | string;
}

export interface WidgetCancelAction {
  type?: string;
  /** a widget's hash for "next", a page id for "page" */
  next?: string;
  /** seconds */
  closeAfter?: number | string;
}

export enum TimerActionType {
  CANCEL = 'cancel',
  NEXT = 'next',
  PAGE = 'page',
}

export interface WidgetTimerAction {
  type: TimerActionType;
  widgetHash?: string;
  pageId?: string;
  needTrack?: boolean;
  /** added by the page: where the timer stands */
  elementPageId?: string;
}

export interface WidgetHoverAction {
  type: 'page' | 'next';
  /** the target page of "page"; without it the action is off */
  endpoint?: string;
  widgetHash?: string;
  pageId?: string;
}

/** The widget that opens when this one has closed. */
export interface NextWidget {
  hash: string;
  pageId?: string;
}
