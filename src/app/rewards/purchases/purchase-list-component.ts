import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { NavService } from '../../core/navigation';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { HistoryListComponent, type HistoryLook } from '../../order/history';
import { injectPageData } from '../../shell/page-data';
import { EmptyNoteComponent } from '../../ui/empty-note';
import { PageComponent } from '../../ui/page';
import { SwitchComponent } from '../../ui/switch';
import type { PurchaseListData } from './purchase-list-resolver';

/** The orders placed in the app, and all purchases. */
@Component({
  selector: 'app-purchase-list',
  imports: [EmptyNoteComponent, HistoryListComponent, PageComponent, SwitchComponent, VarTextPipe],
  template: `
    <app-page #page [title]="'my-purchases.header.title' | var_text" messages pull menu="purchase_history">
      @if (hasOrders()) {
        <app-switch
          header
          label="История заказов"
          [options]="tabs"
          [(value)]="displayType"
          (valueChange)="page.content().scrollToTop()"
        />
      }
      <app-history-list
        [list]="displayType() === 'all' ? data.purchaseData : data.orderData"
        [look]="displayType() === 'all' ? look : orderLook"
        (opened)="goToPurchase($event)"
      >
        <app-empty-note icon="app-icon-history">{{
          'myPurchases.noOrdersMessage' | var_text
        }}</app-empty-note>
      </app-history-list>
    </app-page>
  `,
  styles: `
    app-switch {
      margin: 0 var(--gutter) var(--s2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PurchaseListComponent {
  private readonly nav = inject(NavService);
  private readonly texts = inject(VariablesStateService);
  protected readonly data = injectPageData<PurchaseListData>();

  protected readonly hasOrders = computed(() => !!this.data.orderData.rows()?.length);
  protected readonly displayType = signal<string | undefined>(this.hasOrders() ? 'mobile' : 'all');
  protected readonly tabs = [
    { value: 'all', label: this.texts.getVariable('profile.order-history.all-orders') },
    { value: 'mobile', label: this.texts.getVariable('profile.order-history.mobile-app') },
  ];
  protected readonly look: HistoryLook = {
    number: this.texts.getVariable('myPurchases.list.deliveryNumberLabel'),
    bonuses: this.texts.getVariable('myPurchases.list.bonusesAddedLabel'),
    delivery: this.texts.getVariable('myPurchases.list.deliveryTimeLabel'),
    status: this.texts.getVariable('myPurchases.list.orderStatusLabel'),
    repeat: this.texts.getVariable('global.repeatLabel'),
    more: this.texts.getVariable('global.moreLabel'),
    currency: this.texts.getVariable('global.currencySign'),
    canOpen: true,
  };
  protected readonly orderLook: HistoryLook = { ...this.look, externalCodeMark: '.' };

  protected async goToPurchase(purchaseId = ''): Promise<void> {
    await this.nav.openModal('PurchaseShowModal', { cssClass: 'auto-height' }, { purchaseId });
  }
}
