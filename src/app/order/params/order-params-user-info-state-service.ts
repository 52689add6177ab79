import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { Buyer, CartParams, Cutlery } from '../../core/order-records';
import type { BuyerInfo } from '../../core/server';
import { OrderParamsUserInfoActions, OrderParamsUserInfoState, StateFacade } from '../../core/store';
import { ShopSettingsStore } from '../settings/shop-settings-store';

type Customer = Pick<CartParams, 'name' | 'surname' | 'middleName' | 'phone'>;

export const NO_CUTLERY: Cutlery = { spoon: 0, fork: 0, knife: 0, sticks: 0 };
/** Whatever next tells who the buyer is fills them in again. */
export const NOBODY: Customer = { name: '', surname: '', middleName: '', phone: '' };
const PHONE = /^(.)(...)(...)(..)(..)$/;

/** Who orders, for how many, and with what cutlery. */
@Injectable({ providedIn: 'root' })
export class OrderParamsUserInfoStateService extends StateFacade<OrderParamsUserInfoState> {
  private readonly shop = inject(ShopSettingsStore);

  constructor() {
    super(OrderParamsUserInfoState);
  }

  get buyer(): Buyer {
    return this.get('buyer');
  }

  /** Under another name and another number than the buyer's. One alone says little: buyers have two numbers, or none. */
  get isForOther(): boolean {
    const { buyer } = this;
    const [name, phone] = [this.getName(), this.getPhone()];
    return !!(buyer.name || buyer.phone) && !!name && name !== buyer.name && !!phone && phone !== buyer.phone;
  }

  getName(): string {
    return this.get('name');
  }

  getSurname(): string {
    return this.get('surname');
  }

  getMiddleName(): string {
    return this.get('middleName');
  }

  /** Digits only. */
  getPhone(): string {
    return this.get('phone');
  }

  getPersons(): number {
    return this.get('persons');
  }

  getPersonsObservable(): Observable<number> {
    return this.get$('persons');
  }

  getCutlery(): Cutlery {
    return this.get('cutlery');
  }

  getFullName(): string {
    return [this.getSurname(), this.getName(), this.getMiddleName()].filter(Boolean).join(' ');
  }

  /** "+7 (916) 123-45-67"; a number of another length is shown as it is. */
  getFormattedPhone(): string {
    return this.getPhone().replace(PHONE, '+$1 ($2) $3-$4-$5');
  }

  /** Whether the order has every name that the shop asks for. One without a field can't be given. */
  checkValidFullName(): boolean {
    const { shop } = this;
    const asked = [
      [shop.customer_name_is_active && shop.customer_name_is_required, this.getName()],
      [shop.customer_surname_is_active && shop.customer_surname_is_required, this.getSurname()],
      [shop.customer_middle_name_is_active && shop.customer_middle_name_is_required, this.getMiddleName()],
    ];
    return asked.every(([isRequired, name]) => !isRequired || !!name);
  }

  setBuyer(buyer: Buyer): void {
    void this.dispatch(new OrderParamsUserInfoActions.SetBuyer(buyer));
  }

  /** Notes how the server names the buyer, and gives their order what it lacks of that. */
  setUnfilledVariables({ name, surname, phone }: Pick<BuyerInfo, 'name' | 'surname' | 'phone'>): void {
    if (name || phone) this.setBuyer({ name: name ?? '', phone: phone ?? '' });
    if (this.isForOther) return; // they may have no surname, or none that the buyer knows
    if (!this.getName()) this.setName(name);
    if (!this.getSurname()) this.setSurname(surname);
    if (!this.getPhone()) this.setPhone(phone);
  }

  setCustomer({ name, surname, middleName, phone }: Customer): void {
    this.setName(name);
    this.setSurname(surname);
    this.setMiddleName(middleName);
    this.setPhone(phone);
  }

  setName(name?: string | null): void {
    void this.dispatch(new OrderParamsUserInfoActions.SetName(name ?? ''));
  }

  setSurname(surname?: string | null): void {
    void this.dispatch(new OrderParamsUserInfoActions.SetSurname(surname ?? ''));
  }

  setMiddleName(middleName?: string | null): void {
    void this.dispatch(new OrderParamsUserInfoActions.SetMiddleName(middleName ?? ''));
  }

  setPhone(digits?: string | null): void {
    void this.dispatch(new OrderParamsUserInfoActions.SetPhone(digits ?? ''));
  }

  setPersons(persons: number): void {
    void this.dispatch(new OrderParamsUserInfoActions.SetPersons(persons));
  }

  setCutlery(cutlery: Cutlery): void {
    void this.dispatch(new OrderParamsUserInfoActions.SetCutlery(cutlery));
  }
}
