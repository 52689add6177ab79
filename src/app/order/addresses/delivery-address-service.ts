import { inject, Injectable } from '@angular/core';
import { OrgService } from '../../core/organisation';
import type { DeliveryAddress } from '../../core/server';
import { VariablesStateService } from '../../core/texts';

/** Prints delivery addresses on one line. */
@Injectable({ providedIn: 'root' })
export class DeliveryAddressService {
  private readonly org = inject(OrgService);
  private readonly texts = inject(VariablesStateService);

  /** "Москва, Ленина 5к2, кв. 10"; empty without an address. */
  prettyPrint(address?: DeliveryAddress | null): string {
    if (typeof address !== 'object' || !address) return '';
    const { city, street, building, bld, str, apartment } = address;
    const text = (key: string) => this.texts.getVariable(`deliveryAddress.${key}`);
    return [
      `${city?.trim() ?? ''}, ${street ?? ''} ${this.houseOf(address)}`,
      building && ` ${text('building')} ${building}`,
      bld && `${text('buildingShort')}${bld}`,
      str && `${text('streetShort')}${str}`,
      apartment && `, ${text('apartmentShort')} ${apartment}`,
    ]
      .filter(Boolean)
      .join('');
  }

  getAddressTitle(addresses: DeliveryAddress[], id?: string | null): string {
    return this.prettyPrint(addresses.find((address) => address.id === id));
  }

  /** Empty for the brand anvessa, whose addresses are lecture halls. */
  houseOf({ house }: DeliveryAddress): string {
    return this.org.isAnvessa ? '' : (house ?? '');
  }
}
