import {
  type AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { injectSheet } from '../../core/modals';
import { VarTextPipe } from '../../core/texts';
import { EcomGoalCode, trackVisit, WexorService } from '../../shell/events';
import { ProviderPageComponent } from '../provider-page/provider-page-component';

/** The provider's page on which an order is paid. It answers with the bank's word; how the payment went, the server knows. */
@trackVisit('shop-payment-modal')
@Component({
  selector: 'app-acquiring-card-add-page',
  imports: [ProviderPageComponent, VarTextPipe],
  template: `
    <app-provider-page
      [heading]="'shop-payment.header.title' | var_text"
      [url]="url()"
      [paymentId]="paymentId()"
      (posted)="onMessage($event)"
      (done)="close(true)"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopPaymentModal implements AfterViewInit {
  readonly url = input<string>();
  readonly paymentId = input<string>();

  private readonly wexor = inject(WexorService);
  private readonly sheet = injectSheet<'ShopPaymentModal'>();
  private readonly page = viewChild.required(ProviderPageComponent);

  ngAfterViewInit(): void {
    this.wexor.getEvents().goal(EcomGoalCode.VisitPaymentPage);
  }

  /** Any `success`, also false, means that the provider has finished. */
  protected onMessage(message: unknown): void {
    if (message && typeof message === 'object' && 'success' in message) this.close(message.success === true);
  }

  protected close(isPaid?: boolean): void {
    this.page().release();
    void this.sheet.close(isPaid);
  }
}
