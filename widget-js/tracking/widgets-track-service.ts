import { ecomPageObject } from '../page-object';
import { InputElementName } from '../records/input-element-name';
import type { DataProps } from '../records/widget-events';
import { WidgetsApiService } from '../server/widgets-api-service';

export enum EcomEventType {
  SHOW = 'ecom_popup_show',
  CLOSE = 'ecom_popup_close',
  SUBMIT = 'ecom_popup_submit',
  BUTTON_CLICK = 'ecom_popup_button_click',
  BUTTON_CANCEL = 'ecom_popup_button_cancel',
  TIMER_END = 'ecom_popup_timer_end',
}

/** When a widget was shown or closed, in milliseconds. */
export interface TrackedMoment {
  hash: string;
  time: number;
}

type ShowId = string | null;
type Data = (DataProps | undefined)[];

/** Tells the host what a visitor did, and remembers what was shown and closed. */
export class WidgetsTrackService {
  private readonly processEvent = ecomPageObject().processEvent ?? console.log;
  private readonly api = new WidgetsApiService();
  /** newest first; without the widgets that are part of the page */
  private readonly shows: TrackedMoment[] = [];
  private readonly closes: TrackedMoment[] = [];
  private setWidgetShowId?: (showId: string) => void;

  /** Takes what wants to know the show ids that are registered here. */
  setWidgetShowIdFunc(setWidgetShowId: (showId: string) => void): void {
    this.setWidgetShowId = setWidgetShowId;
  }

  getShowedWidgets(): readonly TrackedMoment[] {
    return this.shows;
  }

  getClosedWidgets(): readonly TrackedMoment[] {
    return this.closes;
  }

  /** A show without an id is registered first; when that fails, it is not reported. */
  async trackShow(hash: string, showId: ShowId, isStatic = false): Promise<void> {
    if (!isStatic) this.shows.unshift({ hash, time: Date.now() });
    try {
      this.report(EcomEventType.SHOW, showId || (await this.register(hash, showId)));
    } catch (error) {
      console.warn(error);
    }
  }

  trackClose(hash: string, showId: ShowId, isStatic = false): void {
    if (!isStatic) this.closes.unshift({ hash, time: Date.now() });
    this.report(EcomEventType.CLOSE, showId);
  }

  trackSubmit(showId: ShowId, data: Data, gamificationId?: string): void {
    this.report(EcomEventType.SUBMIT, showId, data, gamificationId);
  }

  trackButtonClick(showId: ShowId, data: Data): void {
    this.report(EcomEventType.BUTTON_CLICK, showId, data);
  }

  trackButtonCancel(showId: ShowId, data: Data): void {
    this.report(EcomEventType.BUTTON_CANCEL, showId, data);
  }

  trackTimerEnd(showId: ShowId, data: Data): void {
    this.report(EcomEventType.TIMER_END, showId, data);
  }

  private async register(hash: string, showId: ShowId): Promise<string> {
    const page = ecomPageObject();
    if (!page.getSessionKey) throw new Error('The page gives no session key');
    const registered = await this.api.getWidgetShowId(hash, showId, page.getSessionKey());
    this.setWidgetShowId?.(registered);
    return registered;
  }

  private report(eventName: EcomEventType, showId: ShowId, data?: Data, gamificationId?: string): void {
    const widget_meta = {
      widget_show_id: showId,
      ...(gamificationId && { gamification_id: gamificationId }),
    };
    this.processEvent(eventName, { widget_meta, ...(data && { widget_data: sanitizeWidgetData(data) }) });
  }
}

/** The events service wants no empty values but these two. */
function sanitizeWidgetData(items: Data): DataProps[] {
  return items.map((item) => {
    if (!item) return { value: '' } as DataProps;
    const { id, type, value } = item;
    return { type, id, value: value || (type === InputElementName.PHONE ? 0 : '') } as DataProps;
  });
}
