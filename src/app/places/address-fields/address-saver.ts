import { inject, Injectable, signal } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { injectSheet } from '../../core/modals';
import {
  ApiService,
  type DeliveryAddress,
  type DeliveryAddressAddRequest,
  isRefusal,
  type ListReply,
} from '../../core/server';
import { plainName } from '../../core/search';
import { CacheId, CacheStateService } from '../../core/start';
import { AddressFormService } from '../address-form';

/** Saves the address of one form, once, and closes the form. Each form provides its own. */
@Injectable()
export class AddressSaver {
  private readonly sheet = injectSheet<'ShopDeliveryAddressAddModalComponent'>();
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly form = inject(AddressFormService);
  private readonly cache = inject(CacheStateService);
  private readonly saving = signal(false);
  private isAsking = false;
  /** What was sent without an answer, and the addresses that the buyer had before, if they are known. */
  private unanswered?: { request: string; before?: DeliveryAddress[] };

  get isSaving(): boolean {
    return this.saving();
  }

  /** Tells what the address lacks; quick taps tell it once. */
  async askFor(text: string): Promise<void> {
    if (this.isAsking || this.isSaving) return;
    this.isAsking = true;
    await this.alerts.error(text).finally(() => (this.isAsking = false));
  }

  /** After a failure the form stays open, and can be saved again. */
  async save(
    address: DeliveryAddressAddRequest,
    post: () => Promise<unknown> = () => this.api.shippingAddressAdd(address),
  ): Promise<void> {
    if (this.isSaving) return;
    this.saving.set(true);
    const posting = this.postOnce(address, post);
    this.form.isSaved = posting.then(
      () => true,
      () => !!this.unanswered,
    );
    try {
      await posting;
    } catch (failure) {
      await this.alerts.error(failure).finally(() => this.saving.set(false));
      return;
    }
    this.cache.deleteCache(CacheId.DELIVERY_ADDRESS); // also when the form was swiped away meanwhile
    await this.sheet.close(true);
  }

  /** After a lost answer the address may stand in the buyer's list all the same: it is sent again only if it does not. */
  private async postOnce(address: DeliveryAddressAddRequest, post: () => Promise<unknown>): Promise<void> {
    const request = JSON.stringify(address);
    const { unanswered } = this;
    const list = unanswered ? await this.loadAddresses() : this.shownAddresses();
    if (unanswered?.request === request && list?.some((entry) => isSaved(entry, address, unanswered.before)))
      return;
    this.unanswered = { request, before: list };
    try {
      await post();
    } catch (failure) {
      if (isRefusal(failure)) this.unanswered = undefined;
      throw failure;
    }
  }

  /** Whoever has opened the form has just shown them, if they could be loaded. */
  private shownAddresses(): DeliveryAddress[] | undefined {
    return this.cache.getCache<ListReply<DeliveryAddress>>(CacheId.DELIVERY_ADDRESS)?.list;
  }

  private async loadAddresses(): Promise<DeliveryAddress[] | undefined> {
    return this.api.shippingAddressList().then(
      ({ list }) => list,
      () => undefined,
    );
  }
}

/** Whether this entry of the list is the address that was sent: a new one, or if nobody knows which are new, one like it. */
function isSaved(
  entry: DeliveryAddress,
  sent: DeliveryAddressAddRequest,
  before?: DeliveryAddress[],
): boolean {
  if (before) return !before.some(({ id }) => id === entry.id);
  const parts = ['city', 'street', 'house', 'bld', 'str', 'apartment'] as const;
  return parts.every((part) => plainName(entry[part]) === plainName(sent[part]));
}
