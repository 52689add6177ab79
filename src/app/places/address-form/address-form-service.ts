import { inject, Injectable } from '@angular/core';
import { ModalCtrlService } from '../../core/modals';
import { AppSettingsStateService } from '../../core/store';

/** Opens the form for a new delivery address that the brand has chosen: by map, or field by field. */
@Injectable({ providedIn: 'root' })
export class AddressFormService {
  private readonly modals = inject(ModalCtrlService);
  private readonly appSettings = inject(AppSettingsStateService);

  /** True when an address was saved. */
  async open(): Promise<boolean> {
    const { isAddressAddWithMap, isAddressAddWithMapAndAreas } = this.appSettings;
    const form =
      isAddressAddWithMap || isAddressAddWithMapAndAreas
        ? 'ShopDeliveryAddressMapAddModalComponent'
        : 'ShopDeliveryAddressAddModalComponent';
    return (await this.modals.openModal(form, { cssClass: 'large-height' })) === true;
  }
}
