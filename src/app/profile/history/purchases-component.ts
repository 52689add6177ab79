import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { VariablesStateService } from '../../core/texts';
import { HistoryListComponent, type HistoryLook } from '../../order/history';
import { EmptyNoteComponent } from '../../ui/empty-note';
import { SwitchComponent } from '../../ui/switch';
import { PROFILE_LOOK } from '../look/profile-look';
import { injectProfileText } from '../look/profile-text-pipe';
import { ProfileSectionsService } from '../page/profile-sections-service';
import { SectionFailureComponent } from '../skeletons/section-failure-component';

const TAB_TEXTS = { all: 'profile.order-history.all-orders', mobile: 'profile.order-history.mobile-app' };

/** The orders placed in the app, or all purchases. */
@Component({
  selector: 'app-default-purchases-info, app-purchases',
  imports: [EmptyNoteComponent, HistoryListComponent, SectionFailureComponent, SwitchComponent],
  template: `
    <app-switch label="История заказов" [options]="tabs" [(value)]="sections.displayType" />
    <app-section-failure />
    @if (sections.history() === 'ready') {
      <app-history-list
        [list]="sections.displayType() === 'all' ? sections.purchaseList : sections.orderList"
        [look]="rowLook"
      >
        <app-empty-note icon="app-icon-history">{{
          text('profile.purchasesInfo.noOrdersMessage')
        }}</app-empty-note>
      </app-history-list>
    }
  `,
  styles: `
    app-switch {
      margin-bottom: var(--s3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PurchasesComponent {
  private readonly texts = inject(VariablesStateService);
  private readonly look = inject(PROFILE_LOOK).history;
  protected readonly text = injectProfileText();
  protected readonly sections = inject(ProfileSectionsService);

  protected readonly tabs = this.look.tabs.map((value) => ({
    value,
    label: this.texts.getVariable(TAB_TEXTS[value]),
  }));
  protected readonly rowLook: HistoryLook = {
    number: `${this.text('profile.purchasesInfo.orderNumberLabel')} №:`,
    bonuses: this.text('profile.balance.bonusesLabel'),
    delivery: this.text('profile.purchasesInfo.estimateDeliveryTimeLabel'),
    status: `${this.text('profile.purchasesInfo.orderStatusTitle')}:`,
    repeat: this.text('global.repeatLabel'),
    more: this.text('global.moreLabel'),
    currency: this.text('global.currencySign'),
    ...this.look,
  };
}
