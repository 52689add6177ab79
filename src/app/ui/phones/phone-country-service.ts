import { inject, Injectable } from '@angular/core';
import { StorageService } from '../../core/storage';
import { ValidateService } from '../../core/validation';
import { readCountry } from './phone-pipe';

/** The country of the buyer's phone number, as it was chosen at the login. Without a choice it is the organisation's. */
@Injectable({ providedIn: 'root' })
export class PhoneCountryService {
  private readonly storage = inject(StorageService);
  private readonly validate = inject(ValidateService);

  /** Numbers are typed and checked by its mask again, which the app has forgotten since it was started anew. */
  async restoreMask(): Promise<void> {
    const { mask } = readCountry((await this.storage.get('country')).value) ?? this.validate.ownCountry;
    if (mask) this.validate.setPhoneMask(mask);
  }
}
