import { inject, Injectable } from '@angular/core';
import { Contacts } from '@capacitor-community/contacts';
import { App } from '@capacitor/app';
import { BehaviorSubject } from 'rxjs';
import { PlatformService } from '../platform/platform-service';
import { ValidateService } from '../validation/validate-service';

export interface PhoneContact {
  /** The number as it is written, for a contact without a name. */
  name: string;
  /** Digits only. */
  phone: string;
}

/** The phone's address book. A browser has none: there the access counts as allowed, and the book is empty. */
@Injectable({ providedIn: 'root' })
export class ContactsService {
  private readonly hasBook = inject(PlatformService).isNativePlatform();
  private readonly validation = inject(ValidateService);
  private readonly status = new BehaviorSubject<{ contacts: string }>({ contacts: 'granted' });

  readonly contactPermissionStatus$ = this.status.asObservable();

  constructor() {
    // The guest gives the permission in the phone's settings, outside the app.
    if (this.hasBook) void App.addListener('appStateChange', () => void this.checkPermissions());
  }

  /** Never fails: a phone that gives no answer leaves the status as it was. */
  async checkPermissions(): Promise<void> {
    try {
      if (this.hasBook) this.status.next(await Contacts.checkPermissions());
    } catch (error) {
      console.error(error);
    }
  }

  /** One entry for each name and number. Never fails. */
  async getContactList(): Promise<PhoneContact[]> {
    if (!this.hasBook) return [];
    const found = new Map<string, PhoneContact>();
    try {
      const { contacts } = await Contacts.getContacts({ projection: { name: true, phones: true } });
      for (const { name, phones } of contacts) {
        for (const { number } of phones ?? []) {
          if (!number?.trim()) continue;
          const contact = { name: name?.display || number, phone: this.validation.cleanUp(number) ?? '' };
          found.set(JSON.stringify(contact), contact);
        }
      }
    } catch (error) {
      console.error(error);
    }
    return [...found.values()];
  }
}
