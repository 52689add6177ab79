import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { IN_FRONT_IN_RUSSIA } from '../../../shared/phone-number';
import { injectSheet } from '../../core/modals';
import { ApiService } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { ValidateService } from '../../core/validation';
import { trackVisit } from '../../shell/events';
import { FieldComponent } from '../../ui/field';
import { MaskDirective } from '../../ui/mask';
import { PhoneCountryService } from '../../ui/phones';
import { SheetComponent } from '../../ui/sheet';
import { OrderParamsUserInfoStateService } from '../params/order-params-user-info-state-service';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { CustomerNamesComponent } from './customer-names-component';
import { CustomerNamesForm } from './customer-names-form';

/** An order needs a Russian mobile number, whatever country's mask is in use. */
const PHONE = /^79\d{9}$/;

/** Who gets the order, and under which phone number. Closes with true once that is stored. */
@trackVisit('shop-customer-info-modal')
@Component({
  selector: 'app-shop-customer-info-modal',
  imports: [CustomerNamesComponent, FieldComponent, MaskDirective, SheetComponent, VarTextPipe],
  providers: [CustomerNamesForm],
  template: `
    <app-sheet icon="app-icon-call" [title]="titleKey() && (titleKey() | var_text)">
      <app-customer-names>
        <app-field required [label]="'profile.personalInfo.phoneLabel' | var_text">
          <input
            #number
            type="tel"
            inputmode="numeric"
            autocomplete="tel"
            required
            [placeholder]="validate.getPhonePlaceholder().replaceAll('*', '0')"
            [appMask]="validate.getPhonePlaceholder()"
            [inFront]="inFront"
            [value]="phoneMasked()"
            (input)="changePhone(number.value)"
          />
        </app-field>
      </app-customer-names>
      <button footer type="button" class="button main" [disabled]="!isValid()" (click)="save()">
        {{ 'global.applyLabel' | var_text }}
      </button>
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopCustomerInfoModal {
  private readonly api = inject(ApiService);
  private readonly sheet = injectSheet<'ShopCustomerInfoModal'>();
  private readonly country = inject(PhoneCountryService);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly userInfo = inject(OrderParamsUserInfoStateService);
  private readonly names = inject(CustomerNamesForm);
  protected readonly validate = inject(ValidateService);

  protected readonly inFront = IN_FRONT_IN_RUSSIA;
  /** Digits only. */
  protected readonly phone = signal('');
  protected readonly phoneMasked = signal('');
  protected readonly isValid = computed(() => this.names.isValid && PHONE.test(this.phone()));
  protected readonly titleKey = computed(() => {
    const { type } = this.orderType;
    return type ? `modal.shop.customer.${type.isTakeAway ? 'yourData' : 'contactTitle'}` : '';
  });

  constructor() {
    // The buyer's own number may come while the sheet is open.
    effect(() => {
      const phone = this.userInfo.getPhone();
      if (!untracked(this.phoneMasked)) void this.showPhone(phone);
    });
  }

  protected changePhone(text: string): void {
    this.phoneMasked.set(text);
    this.phone.set(text.replace(/\D/g, ''));
  }

  protected async save(): Promise<void> {
    const { changes } = this.names;
    // Nobody waits for that: on a silent line it takes half a minute.
    if (changes) void this.updateProfile(changes, this.userInfo.getPhone());
    this.names.save();
    this.userInfo.setPhone(this.phone());
    await this.sheet.close(true);
  }

  /**
   * An order under another number than the buyer's is for somebody else, whose name is not for the profile. When the
   * profile cannot be changed, the order goes on all the same.
   */
  private async updateProfile(
    changes: NonNullable<CustomerNamesForm['changes']>,
    formerPhone: string,
  ): Promise<void> {
    try {
      // asked anew: the whole profile is sent back, and an old copy would undo changes
      const profile = await this.api.buyerInfo(true);
      const buyerPhone = profile.phone || formerPhone; // the profile may have none, but their order does
      const isForBuyer = !buyerPhone || buyerPhone === this.phone();
      if (isForBuyer) await this.api.buyerUpdate({ ...profile, ...changes });
    } catch (error) {
      console.warn(error);
    }
  }

  /** Shows the number in the mask. If it does not fit, the field stays empty. */
  private async showPhone(phone: string): Promise<void> {
    this.phone.set(phone);
    await this.country.restoreMask();
    const mask = untracked(() => this.validate.getPhoneMask());
    if (!phone || !mask) return;
    try {
      this.phoneMasked.set(this.validate.getFormattedPhone(mask, phone));
    } catch (error) {
      console.warn(error);
    }
  }
}
