import { Directive, inject, input } from '@angular/core';
import { CELVARO_DEPOSIT_CATEGORY } from '../../../deployment/brands';
import { InlineCssComponent } from '../../core/inline-css';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import { AppSettingsStateService } from '../../core/store';
import type { BalanceBlock, BalanceBlockParams, MainPageData } from '../data';

/** Base of every balance card: what it shows, and where its taps lead. */
@Directive()
export abstract class BlockCardBase extends InlineCssComponent {
  readonly data = input.required<MainPageData>();
  readonly block = input.required<BalanceBlock>();

  protected readonly org = inject(OrgService);
  protected readonly nav = inject(NavService);
  protected readonly settings = inject(AppSettingsStateService);

  async login(): Promise<void> {
    await this.nav.openModal('LoginPage', { cssClass: 'large-height' });
  }

  async profile(): Promise<void> {
    await this.nav.profileView();
  }

  /** Shows the code that identifies the guest at the till, or the one that pays with a card. */
  async showPaymentCode(params: BalanceBlockParams = {}, cardPaymentSelected?: boolean): Promise<void> {
    const code = {
      cardPaymentEnabled: params.balance_card_payment_code,
      commonCodeEnabled: params.balance_generate_code,
      cardPaymentSelected,
      codeTypeCommon: this.settings.common_code_type,
      codeTypePayment: this.settings.card_payment_code_type,
    };
    if (this.org.isTavrin) await this.nav.openModal('OrderCodeTypePage', { cssClass: 'auto-height' }, code);
    else if (this.org.isCelvaro) await this.nav.profileView();
    else await this.nav.openModal('OrderCodePage', { cssClass: 'large-height' }, code);
  }

  async goToDepositCatalogCelvaro(): Promise<void> {
    await this.nav.shopProductList(CELVARO_DEPOSIT_CATEGORY);
  }

  override inlineCss(): string {
    return '';
  }
}
