/*
 * Finds the friend who is to get bonuses, by a typed number or a chosen contact, and passes the
 * number and the amount to the gift service. Typed text goes two ways: to the contact search,
 * which narrows the list, and, once it makes a whole number, to the check of the friend. The
 * constructor starts two independent paths, the permission status and the buyer's data, and both
 * lead to loading the contacts, so a flag lets one load run at a time. The gift service is
 * provided by the component, so its state ends with the page.
 */
import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { digitsOf, wholeNumber } from '../../../shared/phone-number';
import { ContactsService, type PhoneContact } from '../../core/contacts';
import { NavService } from '../../core/navigation';
import { ApiService } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { ValidateService } from '../../core/validation';
import { LockedDirective } from '../../ui/field';
import { PageComponent } from '../../ui/page';
import { TapPauseDirective } from '../../ui/tap-pause';
import { VarTextReactivePipe } from '../../ui/texts';
import { WaitingService } from '../waiting/waiting-service';
import { BonusGiftService } from './bonus-gift-service';
import { ContactSearch } from './contact-search';

/** The buyer finds a friend by number or among the contacts, and gives them bonuses. */
@Component({
  selector: 'app-invite-friend',
  imports: [
    AsyncPipe,
    IonSpinner,
    LockedDirective,
    PageComponent,
    TapPauseDirective,
    VarTextPipe,
    VarTextReactivePipe,
  ],
  providers: [BonusGiftService],
  templateUrl: './present-bonus-component.html',
  styles: `
    .intro {
      margin-bottom: var(--s4);
      white-space: pre-line;
    }
    .title {
      margin-top: 0;
    }
    .field,
    .notice {
      margin-bottom: var(--s3);
    }
    /* an address book may hold thousands */
    .row {
      content-visibility: auto;
      contain-intrinsic-height: auto 48px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PresentBonusComponent {
  private readonly api = inject(ApiService);
  private readonly contacts = inject(ContactsService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly validation = inject(ValidateService);
  private readonly waiting = inject(WaitingService);
  protected readonly gift = inject(BonusGiftService);
  protected readonly nav = inject(NavService);

  protected readonly search = new ContactSearch();
  protected readonly showContacts = signal(true);
  protected readonly isPermissionBlocked = signal(false);
  protected readonly inputPhone = signal('');
  private isLoadingContacts = false;

  constructor() {
    void this.subscribeContactPermission();
    void this.getBuyerInfo();
  }

  protected friendChange(field: HTMLInputElement): void {
    // A lone plus counts as an empty field: the sign is wiped by the write below and the contacts
    // come back into view.
    const text = field.value === '+' ? '' : field.value;
    const isName = /\p{L}/u.test(text); // a pasted number may have any signs, also some that nobody sees
    // Without a letter the search gets bare digits, so "8 (900)" is looked up as "8900".
    const words = isName ? text : text.replace(/\D/g, '');
    this.inputPhone.set(text);
    this.search.search(words);
    if (!text) this.showContacts.set(true);
    // A name never counts as a number, so typing one drops the friend found before, as an
    // unfinished number does.
    const phone = isName ? '' : this.numberIn(text);
    if (phone) this.phoneChange(phone);
    else this.gift.forgetFriend();
    // Comes last because phoneChange may have shortened inputPhone, and the field has to show the
    // shortened text.
    write(field, this.inputPhone());
  }

  /**
   * A contact whose phone makes no whole number is still checked as it is written, but the list
   * stays open for another choice.
   */
  protected chooseContact({ phone }: PhoneContact): void {
    const number = this.numberIn(phone);
    this.phoneChange(number || phone);
    if (number) this.showContacts.set(false);
  }

  protected bonusChange(field: HTMLInputElement): void {
    this.gift.bonusChange(field.value);
    write(field, this.gift.amount());
  }

  private numberIn(text: string): string {
    const mask = this.validation.getPhonePlaceholder();
    if (mask) return wholeNumber(text, mask);
    // Ten digits give an empty string here, eleven or more are taken as a number.
    const digits = digitsOf(text); // a country without a mask has numbers of any length
    return digits.length < 11 ? '' : digits;
  }

  private phoneChange(phone: string): void {
    // Only the shown text loses its leading 7: 79001234567 appears as 9001234567, while the check
    // gets the full number. A number of any other length stays as it is.
    this.inputPhone.set(phone.replace(/^7(?=\d{10}$)/, ''));
    void this.gift.checkFriend(phone);
  }

  private async subscribeContactPermission(): Promise<void> {
    await this.contacts.checkPermissions();
    // The page may have been left while the permission was being checked, and then it must not
    // subscribe.
    if (this.destroyRef.destroyed) return;
    this.contacts.contactPermissionStatus$
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(({ contacts }) => {
        this.isPermissionBlocked.set(contacts !== 'granted');
        if (contacts === 'granted') void this.loadContactList();
      });
  }

  private async getBuyerInfo(): Promise<void> {
    try {
      // Not awaited, so the check of the buyer's own number does not hold up the contacts.
      void this.gift.checkMyNumber((await this.api.buyerInfo()).phone ?? '');
      await this.loadContactList(); // a phone that has not asked for the permission yet does so now
    } catch (error) {
      console.error(error);
    }
  }

  private async loadContactList(): Promise<void> {
    if (this.isLoadingContacts || this.destroyRef.destroyed) return;
    this.isLoadingContacts = true;
    // The search applies the text typed so far to the new list, so the guest may type before the
    // contacts arrive.
    this.search.setContacts(await this.waiting.during(this.contacts.getContactList()));
    this.isLoadingContacts = false;
  }
}

/** A binding does not take back a typed character, since its value has not changed. */
function write(field: HTMLInputElement, text: string): void {
  if (field.value !== text) field.value = text;
}
