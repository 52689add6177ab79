import { WIDGET_API } from '../deployment';
import { ecomPageObject } from '../page-object';
import type { WidgetProps } from '../records/widget-props';
import { readWidgetProps } from '../records/read-widget-props';
import { postJson, requestJson } from './request-json';

/** Why there are no settings, when the service may have some. */
export const LINE_LOST = 'line lost';

/** Gives a widget by its hash, and an id for each of its shows. */
export class WidgetsApiService {
  private readonly base = ecomPageObject().widgetUrl ?? WIDGET_API;

  async getWidgetProps(hash: string, showId: string | null): Promise<WidgetProps> {
    const { settings, isLost } = await requestJson(`${this.base}/${encodeURIComponent(hash)}`);
    if (!(settings as Partial<WidgetProps> | undefined)?.elementsProps) {
      throw new Error('Widget properties are undefined', { cause: isLost && LINE_LOST });
    }
    return readWidgetProps({ ...(settings as object), hash, showId });
  }

  async getWidgetShowId(
    hash: string,
    showId: string | null | undefined,
    sessionKey: string | null = '',
  ): Promise<string> {
    const body = { widgetHash: hash, widgetShowId: showId, sessionKey };
    const reply = await postJson(`${this.base}/register`, 'application/json;charset=utf-8', body);
    const { widgetShowId, isLost } = reply;
    if (!widgetShowId) throw new Error('Widget registration failed', { cause: isLost && LINE_LOST });
    return String(widgetShowId);
  }
}
