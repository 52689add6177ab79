import { DestroyRef, inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import { DEPLOYMENT } from '../../../deployment/deployment';
import { CodeLoader } from '../../core/areas';
import { GlobalWindow } from '../../core/platform';
import { InitializableService } from '../../core/start';
import { ecomPageObject, WidgetService } from '../widgets';
import { DeviceInfoService } from './device-info-service';
import { EcomBufferDispatcher } from './ecom-buffer-dispatcher';
import { EcomCloseSubscriber } from './ecom-close-subscriber';
import { EcomEventState } from './ecom-event-state';
import { EcomManualEvents } from './ecom-manual-events';
import { EcomOnlineSubscriber } from './ecom-online-subscriber';
import { IntegrationSettingsStateService } from './integration-settings-state-service';

/** A page's visit is reported so much later, so that the request does not disturb the page while it opens. */
const PAGE_OPENS_MS = 300;

/**
 * Client of the marketing events service. An event goes through four steps: it waits until the service is known to be
 * in use, gets the common fields, joins a batch, and is sent.
 */
@Injectable({ providedIn: 'root' })
export class WexorService extends InitializableService {
  private static instance?: WexorService;

  private readonly window = inject(GlobalWindow);
  private readonly settings = inject(IntegrationSettingsStateService);
  private readonly deviceInfo = inject(DeviceInfoService);
  private readonly state = new EcomEventState(this.window, () => this.window.ORGANIZATION_ID ?? '');
  private readonly injector = inject(Injector);
  private readonly code = inject(CodeLoader);
  private readonly gate = new EcomBufferDispatcher();
  private readonly events = new EcomManualEvents((event) => this.gate.dispatch(event));

  constructor() {
    super('WexorService');
    WexorService.instance ??= this;
    const page = ecomPageObject(this.window); // the widget runtime reads both functions when it starts
    page.processEvent = (name, data) => this.dispatchEvent(name, data);
    page.getSessionKey = () => this.getSessionKey();
    void inject(WidgetService).loadBundle();
    // These two get the common fields here, so that their time is that of the event.
    const report = (eventName: string) => this.gate.dispatch(this.state.getEvent(eventName));
    const owner = inject(DestroyRef);
    new EcomOnlineSubscriber(report, owner);
    new EcomCloseSubscriber(report, this.window, owner);
  }

  /** The first instance, for code without an injector. */
  static getWexorInstance(): WexorService | undefined {
    return WexorService.instance;
  }

  /** Switches the client on or off for this run, once the start reply has brought the settings. */
  async init(): Promise<void> {
    if (!this.isModuleActive()) {
      this.gate.pass();
      return;
    }
    try {
      this.state.init(this.getProjectKey(), await this.deviceInfo.getUniqueDeviceId());
      const { eventDelivery } = await this.code.loadInTime(() => import('./event-delivery'));
      const url = () => this.window.WEXOR_API_URL || DEPLOYMENT.eventsUrl;
      this.gate.init(runInInjectionContext(this.injector, () => eventDelivery(this.state, url)));
    } catch (error) {
      // Without a device id the service would take all such devices for one visitor.
      console.error(error);
      this.gate.pass();
    }
  }

  getEvents(): EcomManualEvents {
    return this.events;
  }

  getState(): EcomEventState {
    return this.state;
  }

  /** Reports a page that opens. The report goes out a little later, with the address, title and time of now. */
  visitPage(): void {
    const { ecom_visit_url, ecom_page_title, ecom_visitor_date_time } = this.state.getEvent('ecom_visit');
    const visit = { ecom_visit_url, ecom_page_title, ecom_visitor_date_time };
    setTimeout(() => this.dispatchEvent('ecom_visit', visit), PAGE_OPENS_MS);
  }

  /** For events that have no method of their own, such as "client_event" and those of the widget runtime. */
  dispatchEvent(name: string, data: Record<string, unknown> = {}): void {
    this.gate.dispatch({ ecom_event_name: name, ...data });
  }

  getSessionKey(): string | null {
    return this.state.getSessionKey();
  }

  isModuleActive(): boolean {
    return !!this.getProjectKey();
  }

  getProjectKey(): string {
    return this.settings.getWexorProjectKey() ?? '';
  }
}
