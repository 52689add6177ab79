import { signal } from '@angular/core';
import type { PhoneContact } from '../../core/contacts';
import { isFound, plainName } from '../../core/search';

const NUMBER = /^\d*$/;
/** A name in which the text begins at position n, for these n, moves up to place n of the list. */
const FIRST_PLACES = [0, 1, 2, 3];

/** The contacts that fit what the guest has typed. */
export class ContactSearch {
  private fullContactList: PhoneContact[] = [];
  private text = '';
  private readonly found = signal<PhoneContact[]>([]);

  readonly contactList = this.found.asReadonly();

  setContacts(contacts: PhoneContact[]): void {
    this.fullContactList = [...contacts].sort((a, b) => Number(a.name > b.name) - Number(a.name < b.name));
    this.found.set(filter(this.fullContactList, this.text));
  }

  search(typed: string): void {
    const text = plainName(typed);
    const goesOn =
      text !== this.text && text.startsWith(this.text) && NUMBER.test(text) === NUMBER.test(this.text);
    this.found.set(filter(goesOn ? this.found() : this.fullContactList, text));
    this.text = text;
  }
}

function filter(contacts: PhoneContact[], text: string): PhoneContact[] {
  if (NUMBER.test(text)) return contacts.filter(({ phone }) => phone.includes(text));
  const found = contacts.filter(({ name }) => isFound(name, text));
  const places = new Map(found.map((contact) => [contact, plainName(contact.name).indexOf(text)]));
  for (const place of FIRST_PLACES) {
    for (let index = 0; index < found.length; index++) {
      if (places.get(found[index]) === place) found.splice(place, 0, ...found.splice(index, 1));
    }
  }
  return found;
}
