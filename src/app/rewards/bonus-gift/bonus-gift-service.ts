import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import { ApiService, isRefusal } from '../../core/server';
import { Latest } from '../../core/start';
import { VariablesStateService } from '../../core/texts';
import { ValidateService } from '../../core/validation';
import { PhoneCountryService } from '../../ui/phones';
import { UnansweredGift } from './unanswered-gift';

/** What the server says of a number. */
type Standing =
  | { kind: 'unknown' | 'waitsForApp' | 'neverBought' | 'nothingToGive' }
  | { kind: 'mayReceive'; phone: string; maxBonus: number };

const FRIEND_TEXTS: Record<Standing['kind'], string> = {
  unknown: 'present-bonus.referral-status-text.not-found',
  waitsForApp: 'present-bonus.referral-status-text.not-install-app',
  neverBought: 'present-bonus.deny-purchase.text',
  nothingToGive: 'presentBonus.errorMessage.notEnoughBonus',
  mayReceive: 'presentBonus.errorMessage.maxBonus',
};
const OWN_REFUSALS: Partial<typeof FRIEND_TEXTS> = {
  neverBought: 'presentBonus.errorMessage.onePurchaseToGift',
  nothingToGive: FRIEND_TEXTS.nothingToGive,
};

/** One gift of bonuses: whether the buyer may give, to whom, and how many. It lives with the page. */
@Injectable()
export class BonusGiftService {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly nav = inject(NavService);
  private readonly texts = inject(VariablesStateService);
  private readonly unanswered = inject(UnansweredGift);
  private readonly validation = inject(ValidateService);

  private readonly latest = new Latest();
  private readonly friend = signal<Standing | undefined>(undefined);
  /** The key of the reason why this buyer gives to nobody. */
  private readonly ownRefusal = signal<string | undefined>(undefined);
  /** An amount typed for one friend is not sent to the next without a look at it. */
  private readonly isAmountForFriend = signal(false);
  private readonly receiver = computed(() => {
    const friend = this.friend();
    return friend?.kind === 'mayReceive' && this.mayGive() ? friend : undefined;
  });
  private readonly fits = computed(() => {
    const bonus = Number(this.amount());
    return bonus > 0 && bonus <= (this.receiver()?.maxBonus ?? 0);
  });

  readonly amount = signal('');
  /** The number whose look-up has failed, so that the guest can ask again. */
  readonly missed = signal('');
  readonly isChecking = signal(false);
  readonly isSending = signal(false);
  /** A number that the server does not know has been typed: from then on the contacts are hidden. */
  readonly hasMetStranger = signal(false);
  readonly mayGive = computed(() => !this.ownRefusal());
  readonly canPresent = computed(() => !!this.receiver());
  readonly canInvited = computed(() => this.friend()?.kind === 'unknown');
  readonly canSend = computed(() => this.fits() && this.isAmountForFriend() && !this.isSending());
  readonly message = computed(() => {
    const friend = this.friend();
    const key = this.ownRefusal() ?? (friend && FRIEND_TEXTS[friend.kind]);
    return key ? this.texts.getVariable(key).replace('{{max_bonus}}', String(this.receiver()?.maxBonus)) : '';
  });

  constructor() {
    void this.settleMask(inject(PhoneCountryService));
  }

  /** Numbers are held against the mask of the buyer's country, or else a usual one. */
  private async settleMask(country: PhoneCountryService): Promise<void> {
    await country.restoreMask();
    this.validation.getPhoneMask();
  }

  async checkMyNumber(myPhoneNumber: string): Promise<void> {
    const own = await this.lookUp(this.validation.cleanUp(myPhoneNumber) ?? '', () => true);
    this.ownRefusal.set(own && OWN_REFUSALS[own.kind]);
  }

  /** `phone` is a cleaned number. */
  async checkFriend(phone: string): Promise<void> {
    this.forgetFriend();
    if (!this.validation.validate(phone)) return this.amount.set('');
    const isLatest = this.latest.begin();
    this.isChecking.set(true);
    const friend = await this.lookUp(phone, isLatest);
    if (!isLatest()) return;
    this.isChecking.set(false);
    this.friend.set(friend);
    this.missed.set(friend ? '' : phone);
    if (friend?.kind === 'unknown') this.hasMetStranger.set(true);
  }

  /** Bonuses never go to another number than the one that the guest sees. */
  forgetFriend(): void {
    this.latest.drop();
    this.friend.set(undefined);
    this.missed.set('');
    this.isChecking.set(false);
    this.isAmountForFriend.set(false);
  }

  bonusChange(typed: string): void {
    this.amount.set(typed.replace(/\D/g, ''));
    this.isAmountForFriend.set(true);
  }

  async presentBonus(): Promise<void> {
    const receiver = this.receiver();
    if (!receiver || !this.canSend()) return;
    this.isSending.set(true); // stays set after a success: the page still takes taps while it leaves
    if (this.unanswered.isOpen && !(await this.mayGiveAgain(receiver.phone)))
      return this.isSending.set(false);
    const amount = Number(this.amount());
    try {
      const { bonus_write_off } = await this.unanswered.send(() =>
        this.api.presentBonus(receiver.phone, amount),
      );
      const text = this.texts.getVariable('presentBonus.successAlert.text');
      void this.alerts.alert(
        this.texts.getVariable('presentBonus.successAlert.header'),
        text.replace('{{bonus_write_off}}', String(bonus_write_off ?? amount)),
      );
      if (!this.destroyRef.destroyed) void this.nav.main();
    } catch (failure) {
      await this.alerts.error(failure);
      if (isRefusal(failure)) void this.askWhatIsLeft(receiver.phone); // bonuses may have been spent elsewhere
      this.isSending.set(false);
    }
  }

  /** The gift before may have arrived: what is left to give is asked anew, and then the buyer. */
  private async mayGiveAgain(phone: string): Promise<boolean> {
    return (await this.askWhatIsLeft(phone)) && this.fits() && this.unanswered.maySendAnother();
  }

  /** Whether the answer has come, and still counts. */
  private async askWhatIsLeft(phone: string): Promise<boolean> {
    const isLatest = this.latest.begin();
    const friend = await this.lookUp(phone, isLatest);
    if (!friend || !isLatest()) return false;
    this.friend.set(friend);
    return true;
  }

  /** Nothing for an incomplete number, or after a failure. The failure is shown only if the number still `matters`. */
  private async lookUp(phone: string, matters: () => boolean): Promise<Standing | undefined> {
    if (!this.validation.validate(phone)) return undefined;
    try {
      const { is_found, is_waiting_for_install_app } = await this.api.referralInfo(phone);
      if (!is_found) return { kind: is_waiting_for_install_app ? 'waitsForApp' : 'unknown' };
      const { max_bonus, purchase_exists } = await this.api.maxBonusForPresent(phone);
      if (purchase_exists === false) return { kind: 'neverBought' };
      return max_bonus > 0 ? { kind: 'mayReceive', phone, maxBonus: max_bonus } : { kind: 'nothingToGive' };
    } catch (failure) {
      if (matters() && !this.destroyRef.destroyed) void this.alerts.error(failure);
      return undefined;
    }
  }
}
