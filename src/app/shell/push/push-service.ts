import { inject, Injectable, InjectionToken } from '@angular/core';
import { App } from '@capacitor/app';
import { PushNotifications } from '@capacitor/push-notifications';
import { Subject } from 'rxjs';
import { ToastControllerService } from '../../core/alerts';
import { AuthService } from '../../core/identity';
import { LookAgain } from '../../core/look-again';
import { ModalCtrlService } from '../../core/modals';
import { PlatformService } from '../../core/platform';
import { ApiService } from '../../core/server';
import { InitializableService } from '../../core/start';
import { MessagesService } from '../../core/messages';
import { loginEnds } from '../start/login-ends';
import { VersionCheck } from '../start/version-check';

/** The plugins through which the phone is asked. */
export const PUSH_PLUGINS = new InjectionToken('plugins for push notifications', {
  providedIn: 'root',
  factory: () => ({ app: App, notifications: PushNotifications }),
});

/** Connects the app to the phone's push notifications; in a browser it does nothing. */
@Injectable({ providedIn: 'root' })
export class PushService extends InitializableService {
  private readonly plugins = inject(PUSH_PLUGINS);
  private readonly notifications = this.plugins.notifications;
  private readonly platform = inject(PlatformService);
  private readonly api = inject(ApiService);
  private readonly auth = inject(AuthService);
  private readonly messages = inject(MessagesService);
  private readonly again = inject(LookAgain);
  private readonly toasts = inject(ToastControllerService);
  private readonly modals = inject(ModalCtrlService);
  private readonly version = inject(VersionCheck);

  /** Set by the message list while it is open. */
  isMessageComponentOpened = false;
  /** The guest wants to read a message while the list is open already: the list has to be loaded again. */
  readonly openedAgain$ = new Subject<{ fromPush?: boolean }>();

  constructor() {
    super('PushService', [inject(PlatformService)]);
  }

  /**
   * Call it once, after the start. It does nothing without the guest's permission, and in an app that is too old to
   * show messages.
   */
  async init(): Promise<void> {
    if (!this.platform.isNativePlatform() || this.version.isOutdated() || !(await this.isPermitted())) return;
    if (this.platform.isAndroid) await this.createChannel();
    await this.notifications.addListener('registration', ({ value }) => void this.onRegistration(value));
    await this.notifications.addListener('registrationError', (error) => this.onError(error));
    await this.notifications.addListener('pushNotificationReceived', () => void this.onReceived());
    await this.notifications.addListener('pushNotificationActionPerformed', () => this.onTapped());
    await this.notifications.register();
  }

  async onRegistration(token: string): Promise<void> {
    const { platform, version, browserName, browserVersion } = this.platform;
    try {
      await this.api.addPushDevice({ id: token, platform, version, browserName, browserVersion });
    } catch (error) {
      console.error(error); // the next start registers again
    }
  }

  onError({ error }: { error: string }): void {
    console.error('[PushService]', error);
  }

  private async isPermitted(): Promise<boolean> {
    let { receive } = await this.notifications.checkPermissions();
    if (receive === 'prompt') ({ receive } = await this.notifications.requestPermissions());
    return receive === 'granted';
  }

  /** The native shell uses the same channel for notifications that name none. */
  private async createChannel(): Promise<void> {
    const { id } = await this.plugins.app.getInfo();
    await this.notifications.createChannel({
      id: `${id}.default`,
      name: 'FCM Channel',
      description: 'FCM Channel',
      importance: 5,
      visibility: 1,
    });
  }

  /** A notification came while the app is open. It may tell of an order or of bonuses that are in sight. */
  private async onReceived(): Promise<void> {
    void this.notifications.removeAllDeliveredNotifications();
    this.again.afresh().catch(console.warn);
    const closedBy = await this.toasts.showPushToast();
    if (closedBy === 'info') void this.openMessages();
  }

  private onTapped(): void {
    void this.openMessages({ fromPush: true });
    void this.messages.setUnreadMessages();
  }

  /** A notification may also come after a logout, or while the guest is typing the code of a login. */
  private async openMessages(properties: { fromPush?: boolean } = {}): Promise<void> {
    await loginEnds(this.modals);
    if (this.isMessageComponentOpened) this.openedAgain$.next(properties);
    else if (await this.auth.suggestLoginIfUnlogged())
      await this.modals.openModal('MessagesListModal', { cssClass: 'large-height' }, properties);
  }
}
