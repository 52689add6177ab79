import { computed, inject, Injectable, signal } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { readServerDate } from '../../core/dates';
import { answerOf, ModalCtrlService } from '../../core/modals';
import { ProfileTab } from '../../core/platform';
import { AppSettingsStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { ValidateService } from '../../core/validation';
import { dayText } from '../../auth/birthday';
import { OrderParamsUserInfoStateService } from '../../order/params';
import { PROFILE_LOOK } from '../look/profile-look';
import { ProfileSectionsService } from '../page/profile-sections-service';
import { ProfileStateService } from '../page/profile-state-service';
import { getSaveInfoPayload, isFormInvalid, type ProfileInfo, setInputData } from './profile-info';

/** One opening of the form: what the buyer has changed in it, over what is stored. A refresh of the page leaves that alone. */
@Injectable()
export class ProfileFormService {
  private readonly alerts = inject(AlertService);
  private readonly modals = inject(ModalCtrlService);
  private readonly texts = inject(VariablesStateService);
  private readonly settings = inject(AppSettingsStateService);
  private readonly validate = inject(ValidateService);
  private readonly customer = inject(OrderParamsUserInfoStateService);
  private readonly state = inject(ProfileStateService);
  private readonly sections = inject(ProfileSectionsService);
  private readonly habits = inject(PROFILE_LOOK).form;

  readonly stored = computed(() => setInputData(this.state.data ?? {}));
  private readonly changes = signal<Partial<ProfileInfo>>({});
  private readonly saving = signal(false);
  private readonly sending = signal(false);
  readonly info = computed<ProfileInfo>(() => ({ ...this.stored(), ...this.changes() }));
  readonly isSaving = this.saving.asReadonly();
  /** While the server has the data, nothing of it can be changed. */
  readonly isSending = this.sending.asReadonly();
  readonly mayChange = computed(() => {
    const { phone, birth_date, can_change_birth_date } = this.state.data ?? {};
    return {
      email: !!phone, // else the address is the buyer's only way to log in
      birthDate: !!can_change_birth_date || (this.habits.asksFirstBirthDate && !birth_date),
    };
  });

  set(change: Partial<ProfileInfo>): void {
    this.changes.update((changes) => ({ ...changes, ...change }));
  }

  async filterInputOnlyLetters(name: 'name' | 'surname', field: HTMLInputElement): Promise<void> {
    this.set({ [name]: await this.validate.filterInputOnlyLetters(field.value, field) });
  }

  async addChild(): Promise<void> {
    const child = answerOf(
      await this.modals.openModal('AddChildrenModalComponent', { cssClass: 'auto-height' }),
    );
    if (child) this.set({ children: [...this.info().children, child] });
  }

  deleteChild(index: number): void {
    this.set({ children: this.info().children.filter((_, place) => place !== index) });
  }

  /** The sheet has given the server the phone by the time it closes. */
  async addPhone(): Promise<void> {
    const phone = answerOf(
      await this.modals.openModal('SetPhoneModalComponent', { cssClass: 'large-height' }),
    );
    if (phone) this.state.changeBuyer({ phone });
  }

  async saveInfo(): Promise<void> {
    if (this.saving()) return;
    this.saving.set(true);
    const info = this.toBeSaved();
    const error = this.findError(info);
    if (error) await this.alerts.alert('', this.texts.getVariable(`profile.formValid.${error}`));
    else await this.send(info);
    this.saving.set(false);
  }

  private async send(info: ProfileInfo): Promise<void> {
    this.sending.set(true);
    try {
      await this.state.buyerUpdate(getSaveInfoPayload(info));
    } catch (failure) {
      await this.alerts.error(failure);
      this.sending.set(false);
      return;
    }
    const { name, surname } = this.state.data ?? {};
    if (this.habits.namesNextOrder && name) this.customer.setName(name);
    if (this.habits.namesNextOrder && surname) this.customer.setSurname(surname);
    if (this.sections.chosen() === ProfileTab.INFO) void this.sections.reload();
  }

  private toBeSaved(): ProfileInfo {
    const info = this.info();
    const birthday = readServerDate(info.birthDate);
    const hasCity = this.settings.formCityEnabled || this.habits.keepsHiddenCity;
    return {
      ...info,
      email: info.email.trim(), // a keyboard adds a blank to what it has suggested
      birthDate: birthday ? dayText(birthday) : info.birthDate,
      cityId: hasCity ? info.cityId : null,
    };
  }

  private findError(info: ProfileInfo): string | undefined {
    if (isFormInvalid(info, this.settings, this.mayChange())) return 'requiredFieldsMessage';
    const asksEmail = this.settings.form_email_enabled && this.mayChange().email;
    if (asksEmail && !this.validate.validateEmail(info.email)) return 'invalidEmailMessage';
    const wantsReceipts =
      this.settings.form_electronic_receipt_enabled && info.isAgreedReceiveElectronicReceipt;
    // Without the field, a consent that can't be taken back either would keep the buyer from ever saving.
    const canHelp = this.settings.form_email_enabled || !this.stored().isAgreedReceiveElectronicReceipt;
    return wantsReceipts && !info.email && canHelp ? 'emptyEmailMessage' : undefined;
  }
}
