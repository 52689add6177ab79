import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { PlatformService } from '../../core/platform';
import { InitializableService } from '../../core/start';
import { VariablesStateService } from '../../core/texts';
import { AppStartService } from '../start/app-start-service';
import { AppMetrica, type AppMetricaPlugin, type MetricaId, type MetricaPurchase } from './app-metrica';
import { METRICA_EVENTS, type MetricaEvents } from './metrica-events';

const SESSION_TIMEOUT_S = 10;
/** The SDK stays switched off on these versions of Android. */
const ANDROID_WITHOUT_SDK = ['9'];

/** Reports what the guest does to the analytics SDK. */
@Injectable({ providedIn: 'root' })
export class MetricaService extends InitializableService {
  private readonly platform = inject(PlatformService);
  private readonly appStart = inject(AppStartService);
  private readonly texts = inject(VariablesStateService);
  private hasMetrica = false;

  readonly map: MetricaEvents = METRICA_EVENTS;

  constructor() {
    super('MetricaService', []);
  }

  /** Sends nothing while the SDK is not activated. */
  async event(name?: string, value?: unknown): Promise<void> {
    await this.ready();
    if (this.hasMetrica) hand((sdk) => sdk.reportEvent({ name: name || 'Неизвестное событие', value }));
  }

  openProductCard(id: MetricaId, productName: string): Promise<void> {
    return this.send((sdk) => sdk.openProductCard({ id, productName }));
  }

  addCartItem(id: MetricaId, productName: string): Promise<void> {
    return this.send((sdk) => sdk.addCartItem({ id, productName }));
  }

  removeCartItem(id: MetricaId, productName: string): Promise<void> {
    return this.send((sdk) => sdk.removeCartItem({ id, productName }));
  }

  /** One entry for each unit bought. */
  buyItems(productsData: MetricaPurchase[]): Promise<void> {
    return this.send((sdk) => sdk.buyItems({ productsData }));
  }

  protected override async doInit(): Promise<void> {
    await this.platform.ready();
    // This service has to be ready also after a failed start, because the rest of the start waits for it.
    const hasStarted = await this.appStart.ready().then(
      () => true,
      () => false,
    );
    const apiKey = hasStarted && this.findKey();
    if (apiKey) {
      this.hasMetrica = true;
      hand((sdk) => sdk.activate({ apiKey, sessionTimeout: SESSION_TIMEOUT_S }));
    }
    this.initResolve();
  }

  private findKey(): string | undefined {
    const { isAndroid, version } = this.platform;
    if (isAndroid && ANDROID_WITHOUT_SDK.includes(version)) return undefined;
    const key = this.texts.getVariable('appmetrica.key')?.trim();
    return Capacitor.isPluginAvailable('AppMetrica') ? key : undefined;
  }

  private async send(call: (sdk: AppMetricaPlugin) => Promise<void>): Promise<void> {
    await this.ready();
    hand(call);
  }
}

/** Nobody waits for the SDK's answer. A failure is only logged. */
function hand(call: (sdk: AppMetricaPlugin) => Promise<void>): void {
  call(AppMetrica).catch((error: unknown) => console.error(error));
}
