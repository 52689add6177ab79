import { inject, Injectable } from '@angular/core';
import { ModalCtrlService } from '../../core/modals';
import { AppSettingsStateService } from '../../core/store';

/** Opens the form for a new delivery address that the brand has chosen: by map, or field by field. */
@Injectable({ providedIn: 'root' })
export class AddressFormService {
  private readonly modals = inject(ModalCtrlService);
  private readonly appSettings = inject(AppSettingsStateService);

  /** Whether the form's save has changed the list, or may have. On a poor line the buyer may swipe the form away before. */
  isSaved = Promise.resolve(false);

  /** True when there may be a new address. */
  async open(): Promise<boolean> {
    this.isSaved = Promise.resolve(false);
    const { isAddressAddWithMap, isAddressAddWithMapAndAreas } = this.appSettings;
    const form =
      isAddressAddWithMap || isAddressAddWithMapAndAreas
        ? 'ShopDeliveryAddressMapAddModalComponent'
        : 'ShopDeliveryAddressAddModalComponent';
    const answer = await this.modals.openModal(form, { cssClass: 'large-height' });
    return answer === true || this.isSaved;
  }
}
