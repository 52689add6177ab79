import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { ConnectionSigns } from '../../core/network';
import { VarTextPipe } from '../../core/texts';
import { AcquiringCardPaymentService } from '../../order/placing';
import { SafePipe } from '../../ui/links';
import { SheetComponent } from '../../ui/sheet';
import { comesFromFrame } from './comes-from-frame';

/**
 * A page of the payment provider as the content of a sheet. Once the payment has gone through, the sheet cannot be
 * dragged away: the provider's message ends it, or the button that appears for a page that sends none.
 */
@Component({
  selector: 'app-provider-page',
  imports: [IonSpinner, SafePipe, SheetComponent, VarTextPipe],
  templateUrl: './provider-page-component.html',
  styleUrl: './provider-page-component.css',
  host: { '(window:message)': 'onMessage($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProviderPageComponent {
  readonly heading = input('');
  readonly url = input<string>();
  readonly paymentId = input<string>();
  /** What the provider's page has posted as JSON text, parsed. */
  readonly posted = output<unknown>();
  /** The guest leaves a payment that has gone through. */
  readonly done = output();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly poll = inject(AcquiringCardPaymentService);
  private readonly frame = viewChild<ElementRef<HTMLIFrameElement>>('frame');
  private readonly focusCatcher = viewChild.required<ElementRef<HTMLInputElement>>('focusCatcher');

  protected readonly isLoaded = signal(false);
  protected readonly isOffline = toSignal(inject(ConnectionSigns).isDeviceOffline$);
  protected readonly isPaid = computed(() => this.poll.hasGoneThrough(this.paymentId() ?? ''));
  private isReleased = false;

  constructor() {
    effect((onCleanup) => {
      const paymentId = this.paymentId();
      if (!paymentId) return;
      this.poll.notePage(paymentId, !this.url());
      this.poll.createSuccessPaymentSubscription(paymentId);
      onCleanup(() => this.poll.stopWatchAndUnsubscribe());
    });
    effect(() => {
      if (this.isPaid() && !this.isReleased) this.setCanDismiss(false);
    });
  }

  /** To be called before the sheet is closed: unlocks it, and takes the keyboard away from the provider's fields. */
  release(): void {
    this.isReleased = true;
    this.setCanDismiss(true);
    const field = this.focusCatcher().nativeElement;
    field.focus({ preventScroll: true });
    field.blur();
  }

  /**
   * A page that goes on while the guest is busy in it has been sent; others only lead on to the next one. What comes
   * without a network is the browser's own error page, which would stay: it makes room for the provider's.
   */
  protected onLoad(): void {
    const frame = this.frame()?.nativeElement;
    if (!frame?.src) return; // an empty page comes before the frame has its address
    const isSent = this.isLoaded() && frame.ownerDocument.activeElement === frame;
    const paymentId = this.paymentId() ?? '';
    if (isSent) this.poll.noteSent(paymentId);
    else if (!this.isOffline()) this.poll.notePage(paymentId, true);
    this.isLoaded.set(!this.isOffline());
  }

  protected onMessage(event: MessageEvent<unknown>): void {
    const frame = this.frame()?.nativeElement;
    if (this.isReleased || !frame || !comesFromFrame(event, frame) || typeof event.data !== 'string') return;
    let message: unknown;
    try {
      message = JSON.parse(event.data);
    } catch {
      return; // the provider's scripts talk among themselves
    }
    this.posted.emit(message);
  }

  /** The lock is the sheet's own, so it goes with the sheet. */
  private setCanDismiss(canDismiss: boolean): void {
    const sheet = this.host.closest('ion-modal');
    if (sheet) sheet.canDismiss = canDismiss;
  }
}
