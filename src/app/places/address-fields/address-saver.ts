import { inject, Injectable, signal } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { injectSheet } from '../../core/modals';
import { CacheId, CacheStateService } from '../../core/start';
import { VariablesStateService } from '../../core/texts';
import { AddressFormService } from '../address-form';

/** Saves the address of one form, once, and closes the form. Each form provides its own. */
@Injectable()
export class AddressSaver {
  private readonly sheet = injectSheet<'ShopDeliveryAddressAddModalComponent'>();
  private readonly alerts = inject(AlertService);
  private readonly form = inject(AddressFormService);
  private readonly cache = inject(CacheStateService);
  private readonly texts = inject(VariablesStateService);
  private readonly saving = signal(false);
  private isAsking = false;

  get isSaving(): boolean {
    return this.saving();
  }

  /** Tells with the text under this key what the address lacks; quick taps tell it once. */
  async askFor(textKey: string): Promise<void> {
    if (this.isAsking || this.isSaving) return;
    this.isAsking = true;
    await this.alerts.error(this.texts.getVariable(textKey)).finally(() => (this.isAsking = false));
  }

  /** After a failure the form stays open, and can be saved again. */
  async save(post: () => Promise<unknown>): Promise<void> {
    if (this.isSaving) return;
    this.saving.set(true);
    const posting = post();
    this.form.isSaved = posting.then(
      () => true,
      () => false,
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
}
