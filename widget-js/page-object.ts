import type { WidgetEventPayload } from './records/widget-events';
import type { WidgetElementCustomProps, WidgetProps } from './records/widget-props';

/** The page that a button of a game opens, and the game's id for the reports. */
export interface GamificationPage {
  gamification_id?: string;
  id?: string;
}

/** What the runtime offers to the page. */
export interface WidgetPageInterface {
  /** Asks `isWanted` when the widget is ready to appear: the visitor may have turned to something else meanwhile. */
  show(
    hash: string,
    showId?: string | null,
    gamificationPage?: GamificationPage,
    elementsCustomProps?: WidgetElementCustomProps[],
    isWanted?: () => boolean,
  ): void;
  close(hash: string, showId: string | null): void;
  closeAll(): void;
  preview(hash: string, elementsCustomProps?: WidgetElementCustomProps[]): void;
  manualPreview(widgetProps: WidgetProps, elementsCustomProps?: WidgetElementCustomProps[]): void;
  getPreviewImage(widgetProps: WidgetProps): HTMLElement | undefined;
  embed(hash: string, containerId: string, elementsCustomProps?: WidgetElementCustomProps[]): void;
}

export interface EcomPageObject {
  /** Takes the reports. Set by the host before this script runs. */
  processEvent?: (eventName: string, payload: WidgetEventPayload) => void;
  /** Set by the host before the first show. */
  getSessionKey?: () => string | null;
  /** Where the widgets come from, when not from the usual place. */
  widgetUrl?: string;
  widget?: WidgetPageInterface;
}

/** The page's `ecom` object: the one thing that the runtime and its host share. */
export function ecomPageObject(): EcomPageObject {
  const page = window as Window & { ecom?: EcomPageObject };
  return (page.ecom ??= {});
}
