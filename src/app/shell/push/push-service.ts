import { inject, Injectable, InjectionToken } from '@angular/core';
import { App } from '@capacitor/app';
import { PushNotifications } from '@capacitor/push-notifications';
import { Subject } from 'rxjs';
import { ToastControllerService } from '../../core/alerts';
import { AuthService } from '../../core/identity';
import { ModalCtrlService } from '../../core/modals';
import { PlatformService } from '../../core/platform';
import { ApiService } from '../../core/server';
import { InitializableService } from '../../core/start';
import { MessagesService } from '../../core/messages';
import { VersionCheck } from '../start/version-check';

/** The phone's side of it. */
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
  private readonly toasts = inject(ToastControllerService);
  private readonly modals = inject(ModalCtrlService);
  private readonly version = inject(VersionCheck);

  /** Set by the message list while it is open. */
  isMessageComponentOpened = false;
  /** The guest asks for the messages while their list is open: it has to show the new one. */
  readonly openedAgain$ = new Subject<{ fromPush?: boolean }>();

  constructor() {
    super('PushService', [inject(PlatformService)]);
  }

  /**
   * To be called once, after the start. Without the guest's permission nothing is registered, nor in an app that is too
   * old: its messages can't be read.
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

  /** Whether the server may send command pushes to this phone. */
  supportCommandAlive(): boolean {
    return !this.platform.isIos;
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

  /** The native shell names the same channel as the one for messages that say none. */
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

  /** A notification came while the app is open. */
  private async onReceived(): Promise<void> {
    void this.notifications.removeAllDeliveredNotifications();
    void this.messages.setUnreadMessages();
    const closedBy = await this.toasts.showPushToast();
    if (closedBy === 'info') void this.openMessages();
  }

  private onTapped(): void {
    void this.openMessages({ fromPush: true });
    void this.messages.setUnreadMessages();
  }

  /** Notifications also come to whoever has logged out. */
  private async openMessages(properties: { fromPush?: boolean } = {}): Promise<void> {
    if (this.isMessageComponentOpened) this.openedAgain$.next(properties);
    else if (await this.auth.suggestLoginIfUnlogged())
      await this.modals.openModal('MessagesListModal', { cssClass: 'large-height' }, properties);
  }
}
