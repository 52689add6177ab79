import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { NavService } from '../../core/navigation';
import { OrderParamsUserInfoStateService } from '../params/order-params-user-info-state-service';
import { OrderParamsAndPageService } from './order-params-and-page-service';
import { OrderRowComponent } from './order-row-component';

/** Who orders, and under which phone number. */
@Component({
  selector: 'app-order-customer-row',
  imports: [OrderRowComponent],
  template: `
    <app-order-row
      icon="app-icon-user"
      end="app-icon-edit"
      [label]="choices.getContactHeader()"
      [isMissing]="isMissing()"
      (click)="changeCustomerInfo()"
    >
      <span class="two">{{ choices.getContactDescription() }}</span>
      @if (userInfo.getPhone()) {
        <span class="small second">{{ userInfo.getFormattedPhone() }}</span>
      } @else {
        <span class="small refusal">Укажите номер телефона</span>
      }
    </app-order-row>
  `,
  styles: `
    .refusal {
      color: var(--bad);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderCustomerRowComponent {
  readonly isMissing = input(false);

  private readonly nav = inject(NavService);
  protected readonly choices = inject(OrderParamsAndPageService);
  protected readonly userInfo = inject(OrderParamsUserInfoStateService);

  async changeCustomerInfo(): Promise<void> {
    await this.nav.openModal('ShopCustomerInfoModal', { cssClass: 'auto-height' });
  }
}
