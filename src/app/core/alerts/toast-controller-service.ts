import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ToastController } from '../kit';
import { cloudOfflineOutline } from 'ionicons/icons';
import { filter, Subject, throttleTime } from 'rxjs';
import { NetworkStateService } from '../network/network-state-service';
import { NetworkStatus } from '../platform/status';
import { VariablesStateService } from '../texts/variables-state-service';

const CONNECTION_TOAST_PAUSE_MS = 60_000;
const WAITING_IS_FELT_MS = 1000;

/** The short notices at the top of the screen: a new message, and a missing or slow connection. */
@Injectable({ providedIn: 'root' })
export class ToastControllerService {
  private readonly kit = inject(ToastController);
  private readonly network = inject(NetworkStateService);
  private readonly texts = inject(VariablesStateService);
  /** How many toasts say what the guest waits for. None other covers them to say that it takes long. */
  private waits = 0;

  /** The network statuses that server calls report. However many come, the guest is told once a minute. */
  readonly apiErrMessage$ = new Subject<NetworkStatus>();

  constructor() {
    this.apiErrMessage$
      .pipe(
        filter((status) => status !== NetworkStatus.Slow || !this.waits),
        throttleTime(CONNECTION_TOAST_PAUSE_MS),
        takeUntilDestroyed(),
      )
      .subscribe((status) => void this.showApiErrMessage(status));
  }

  /** Answers "info" when the guest wants to read the message. */
  async showPushToast(): Promise<string | undefined> {
    const toast = await this.kit.create({
      message: this.texts.getVariable('messages.newMessageTitle'),
      duration: 5000,
      position: 'top',
      cssClass: 'toast',
      buttons: [{ text: this.texts.getVariable('messages.readLabel'), role: 'info' }],
    });
    await toast.present();
    return (await toast.onDidDismiss()).role;
  }

  /** Tells the guest what they are waiting for, if it takes longer than a second. Answers, or fails, as the work does. */
  showWhile<Outcome>(work: Promise<Outcome>, message: string): Promise<Outcome> {
    this.showUntil(Promise.allSettled([work]), message).catch(console.warn);
    return work;
  }

  async showApiErrMessage(status: NetworkStatus): Promise<void> {
    await this.kit.load(); // without a network it comes only when there is one again
    if (this.network.getNetworkStatus() === NetworkStatus.Ok) return;
    const key = status === NetworkStatus.Slow ? 'slowInternetConnection' : 'noInternetConnection';
    const toast = await this.kit.create({
      message: this.texts.getVariable(`messages.${key}`),
      duration: 3000,
      position: 'top',
      color: 'warning',
      icon: cloudOfflineOutline,
    });
    await toast.present();
  }

  private async showUntil(end: Promise<unknown>, message: string): Promise<void> {
    const pause = new Promise((resolve) => setTimeout(resolve, WAITING_IS_FELT_MS));
    if (await Promise.race([end, pause])) return;
    this.waits++;
    void end.then(() => this.waits--);
    const toast = await this.kit.create({ message, position: 'top' });
    await toast.present();
    await end;
    await toast.dismiss();
  }
}
