import type { DataProps } from '../records/widget-events';
import { WidgetModeType } from '../records/widget-props';
import type { WidgetsTrackService } from '../tracking/widgets-track-service';

type Data = (DataProps | undefined)[];

/** What one widget reports of its visitor. */
export interface WidgetReports {
  show(): void;
  close(): void;
  click(data: Data): void;
  cancel(data: Data): void;
  timerEnd(data: Data): void;
  submit(data: Data, gamificationId?: string): void;
}

const nothing = () => undefined;
const SILENT: WidgetReports = {
  show: nothing,
  close: nothing,
  click: nothing,
  cancel: nothing,
  timerEnd: nothing,
  submit: nothing,
};

/** Previews and pictures report nothing. */
export function reportsOf(
  mode: WidgetModeType,
  track: WidgetsTrackService,
  hash: string,
  showId: string | null,
): WidgetReports {
  if (mode === WidgetModeType.TEST || mode === WidgetModeType.IMAGE) return SILENT;
  const isStatic = mode === WidgetModeType.STATIC;
  return {
    show: () => void track.trackShow(hash, showId, isStatic),
    close: () => track.trackClose(hash, showId, isStatic),
    click: (data) => track.trackButtonClick(showId, data),
    cancel: (data) => track.trackButtonCancel(showId, data),
    timerEnd: (data) => track.trackTimerEnd(showId, data),
    submit: (data, gamificationId) => track.trackSubmit(showId, data, gamificationId),
  };
}
