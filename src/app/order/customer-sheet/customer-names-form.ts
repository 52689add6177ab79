import { inject, Injectable, signal } from '@angular/core';
import { OrderParamsUserInfoStateService } from '../params/order-params-user-info-state-service';
import { ShopSettingsStore } from '../settings/shop-settings-store';

const cleaned = (name: string): string | null => name.trim() || null;

/** The customer's names while they are edited, as far as the shop asks for them. Every sheet provides its own. */
@Injectable()
export class CustomerNamesForm {
  private readonly shop = inject(ShopSettingsStore);
  private readonly userInfo = inject(OrderParamsUserInfoStateService);

  private readonly surname = signal(this.userInfo.getSurname());
  private readonly name = signal(this.userInfo.getName());
  private readonly middleName = signal(this.userInfo.getMiddleName());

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

  /** An empty name is null. */
  get names() {
    return { name: cleaned(this.name()), surname: cleaned(this.surname()) };
  }

  /** Whether the profile has to hear of it. */
  get isNameChanged(): boolean {
    const { name, surname } = this.names;
    return (name ?? '') !== this.userInfo.getName() || (surname ?? '') !== this.userInfo.getSurname();
  }

  save(): void {
    const { name, surname } = this.names;
    this.userInfo.setName(name);
    this.userInfo.setSurname(surname);
    this.userInfo.setMiddleName(cleaned(this.middleName()));
  }
}
