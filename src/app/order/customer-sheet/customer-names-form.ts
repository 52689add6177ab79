import { inject, Injectable, linkedSignal } from '@angular/core';
import { OrderParamsUserInfoStateService } from '../params/order-params-user-info-state-service';
import { ShopSettingsStore } from '../settings/shop-settings-store';

const cleaned = (name: string): string | null => name.trim() || null;

/**
 * A field with the order's name. A name that comes while the sheet is open is shown too, until the guest types another.
 */
const editable = (stored: () => string) =>
  linkedSignal<string, string>({
    source: stored,
    computation: (now, before) => (before && before.value !== before.source ? before.value : now),
  });

/** The customer's names while they are edited, as far as the shop asks for them. Every sheet provides its own. */
@Injectable()
export class CustomerNamesForm {
  private readonly shop = inject(ShopSettingsStore);
  private readonly userInfo = inject(OrderParamsUserInfoStateService);

  private readonly surname = editable(() => this.userInfo.getSurname());
  private readonly name = editable(() => this.userInfo.getName());
  private readonly middleName = editable(() => this.userInfo.getMiddleName());

  readonly fields = [
    {
      label: 'modal.shop.customer.inputSurnamePlaceholder',
      autocomplete: 'family-name',
      text: this.surname,
      isShown: () => !!this.shop.customer_surname_is_active,
      isRequired: () => !!this.shop.customer_surname_is_required,
    },
    {
      label: 'modal.shop.customer.inputNamePlaceholder',
      autocomplete: 'given-name',
      text: this.name,
      isShown: () => !!this.shop.customer_name_is_active,
      isRequired: () => !!this.shop.customer_name_is_required,
    },
    {
      label: 'modal.shop.customer.inputMiddleNamePlaceholder',
      autocomplete: 'additional-name',
      text: this.middleName,
      isShown: () => !!this.shop.customer_middle_name_is_active,
      isRequired: () => !!this.shop.customer_middle_name_is_required,
    },
  ] as const;

  get isValid(): boolean {
    return this.fields.every(
      ({ text, isShown, isRequired }) => !isShown() || !isRequired() || !!cleaned(text()),
    );
  }

  /** The names that have to be changed in the profile too; null when there are none. */
  get changes(): { name?: string | null; surname?: string | null } | null {
    const name = cleaned(this.name());
    const surname = cleaned(this.surname());
    const isNameNew = (name ?? '') !== this.userInfo.getName();
    const isSurnameNew = (surname ?? '') !== this.userInfo.getSurname();
    return isNameNew || isSurnameNew
      ? { ...(isNameNew && { name }), ...(isSurnameNew && { surname }) }
      : null;
  }

  save(): void {
    this.userInfo.setName(cleaned(this.name()));
    this.userInfo.setSurname(cleaned(this.surname()));
    this.userInfo.setMiddleName(cleaned(this.middleName()));
  }
}
