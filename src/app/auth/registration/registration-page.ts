import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, model, signal } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { answerOf, injectSheet, ModalCtrlService } from '../../core/modals';
import { OrgService } from '../../core/organisation';
import {
  ApiService,
  type Gender,
  isRefusal,
  type LoginRequest,
  type RegistrationReply,
  type RegistrationRequest,
} from '../../core/server';
import { AppSettingsStateService, AppStateService } from '../../core/store';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { typedCode, ValidateService } from '../../core/validation';
import { trackVisit } from '../../shell/events';
import { DropdownCityComponent } from '../../ui/city-dropdown';
import { DateFieldComponent } from '../../ui/date-field';
import { DatexPipe } from '../../ui/dates';
import { DeleteButtonComponent } from '../../ui/delete-button';
import { FieldComponent, LockedDirective } from '../../ui/field';
import { PhonePipe } from '../../ui/phones';
import { SheetComponent } from '../../ui/sheet';
import { SwitchComponent, type SwitchOption } from '../../ui/switch';
import { TapPauseDirective } from '../../ui/tap-pause';
import { LoginSuccessService } from '../after-login/login-success-service';
import { DatetimeSetterService } from '../birthday';
import { type Child, childFields, MAX_CHILDREN } from '../children';
import { LoginRegistrationUtilsService } from '../code-requests/login-registration-utils-service';
import { AgreementCheckboxComponent } from '../login-parts/agreement-checkbox-component';
import { EnterMovesOnDirective } from './enter-moves-on-directive';

/** The profile form of a new buyer, whose code was right. Closes with true after the registration. */
@trackVisit('registration-modal')
@Component({
  selector: 'app-registration-page',
  imports: [
    AgreementCheckboxComponent,
    AsyncPipe,
    DateFieldComponent,
    DatexPipe,
    DeleteButtonComponent,
    DropdownCityComponent,
    EnterMovesOnDirective,
    FieldComponent,
    LockedDirective,
    PhonePipe,
    SheetComponent,
    SwitchComponent,
    TapPauseDirective,
    VarTextPipe,
  ],
  templateUrl: './registration-page.html',
  styleUrl: './registration-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegistrationPage {
  readonly phone = input('');
  readonly code = input('');
  readonly codeId = input('');
  /** The address of a login by e-mail; the form lets the others give one. */
  readonly email = model('');

  private readonly api = inject(ApiService);
  private readonly alerts = inject(AlertService);
  private readonly texts = inject(VariablesStateService);
  private readonly validate = inject(ValidateService);
  private readonly utils = inject(LoginRegistrationUtilsService);
  private readonly success = inject(LoginSuccessService);
  protected readonly modals = inject(ModalCtrlService);
  protected readonly sheet = injectSheet<'RegistrationPage'>();
  protected readonly appState = inject(AppStateService);
  protected readonly settings = inject(AppSettingsStateService);
  protected readonly dates = inject(DatetimeSetterService);
  protected readonly wheelClass = inject(OrgService).isCelvaro ? 'date-time-celvaro' : '';
  protected readonly maxChildren = MAX_CHILDREN;
  protected readonly isReferralShown =
    !!this.settings.show_referral_code && !!this.settings.form_referral_enabled;
  protected readonly genders: SwitchOption<Gender>[] = [
    { value: 'male', label: this.texts.getVariable('modal.registration.maleGenderLabel') },
    { value: 'female', label: this.texts.getVariable('modal.registration.femaleGenderLabel') },
  ];

  protected readonly name = signal('');
  protected readonly surname = signal('');
  protected readonly birthDate = signal<string | null | undefined>(null);
  protected readonly gender = signal<Gender | undefined>(undefined);
  protected readonly cityId = signal<string | null>(null);
  protected readonly typedCode = typedCode;
  protected readonly referralCode = signal<string | null>(null);
  protected readonly isElectronicReceipt = signal(!!this.settings.form_electronic_receipt_enabled);
  protected readonly isNewsletterAgreed = signal(
    !this.settings.formNewsletterAgreementEnabled || this.settings.formNewsletterAgreementDefault,
  );
  protected readonly children = signal<readonly Child[]>([]);

  private readonly hasData = computed(() =>
    [
      this.name(),
      this.surname(),
      this.birthDate(),
      this.gender(),
      this.email(),
      this.referralCode(),
      this.cityId(),
    ].some(Boolean),
  );
  /** Nothing is filled in, and nothing has to be. */
  protected readonly canSkip = computed(() => !this.hasData() && !this.findError());
  protected readonly isBusy = signal(false);
  /** The answer to a registration was lost: the server may know the buyer by now. */
  private isUnanswered = false;

  constructor() {
    this.dates.setBirthdayDateSettings();
  }

  protected async setLetters(value: typeof this.name, field: HTMLInputElement): Promise<void> {
    value.set(await this.validate.filterInputOnlyLetters(field.value, field));
  }

  protected async addChild(): Promise<void> {
    const child = answerOf(
      await this.modals.openModal('AddChildrenModalComponent', {
        cssClass: 'auto-height',
      }),
    );
    if (child) this.children.update((children) => [...children, child]);
  }

  protected deleteChild(child: Child): void {
    this.children.update((children) => children.filter((known) => known !== child));
  }

  protected async clickNext(): Promise<void> {
    if (this.isBusy()) return; // the second tap of two
    this.isBusy.set(true);
    const error = this.findError();
    if (error) await this.alerts.alert('', this.texts.getVariable(`modal.registration.error.${error}`));
    else await this.register();
    this.isBusy.set(false);
  }

  private async register(): Promise<void> {
    try {
      const reply = (await this.isRegistered()) ? {} : await this.api.registration(this.request());
      await this.success.onLoginSuccess({ reloadMenu: false });
      await this.sheet.close(true);
      void this.congratulate(reply);
    } catch (failure) {
      this.isUnanswered ||= !isRefusal(failure);
      await this.alerts.error(failure);
    }
  }

  /** Asks by the same code once more: a buyer whom the server knows is let in by it, and can't register again. */
  private async isRegistered(): Promise<boolean> {
    if (!this.isUnanswered) return false;
    try {
      return !(await this.api.login(this.confirmation())).registration_required;
    } catch (failure) {
      if (isRefusal(failure)) return false;
      throw failure;
    }
  }

  private findError(): 'requiredFields' | 'invalidEmail' | 'invalidBillsEmail' | null {
    const { settings } = this;
    // A hidden field can't be filled in: asked for all the same, it would keep every newcomer out.
    const isAnyMissing =
      (settings.form_name_enabled && settings.form_name_required && !this.name()) ||
      (settings.form_surname_enabled && settings.form_surname_required && !this.surname()) ||
      (settings.form_birth_date_enabled && settings.form_birth_date_required && !this.birthDate()) ||
      (settings.form_gender_enabled && settings.form_gender_required && !this.gender()) ||
      (settings.form_email_enabled && settings.form_email_required && !this.email()) ||
      (this.isReferralShown && settings.form_referral_required && !this.referralCode()) ||
      (settings.form_children_enabled && settings.form_children_required && !this.children().length) ||
      (settings.formCityEnabled && settings.formCityRequired && !this.cityId());
    if (isAnyMissing) return 'requiredFields';
    const hasGotMail = this.appState.loginActiveMode === 'email'; // the code came there, and the field is locked
    if (!hasGotMail && !this.validate.validateEmail(this.email())) return 'invalidEmail';
    const wantsReceipts = settings.form_electronic_receipt_enabled && this.isElectronicReceipt();
    return wantsReceipts && !this.email() ? 'invalidBillsEmail' : null;
  }

  private confirmation(): LoginRequest {
    const [phone, email, codeId, code] = [this.phone(), this.email(), this.codeId(), this.code()];
    return this.utils.getPayloadRegistration({ codeId, code, phone, email });
  }

  private request(): RegistrationRequest {
    return {
      ...this.confirmation(),
      name: this.name(),
      surname: this.surname(),
      gender: this.gender() ?? null,
      email: this.email(),
      birth_date: this.birthDate() ?? '',
      referral_code: this.referralCode(),
      is_agreed_receive_electronic_receipt: this.isElectronicReceipt(),
      ...childFields(this.children()),
      city_id: this.cityId(),
      is_refused_receive_messages: !this.isNewsletterAgreed(),
    };
  }

  private async congratulate({ bonus_amount: bonuses }: RegistrationReply): Promise<void> {
    const text = (key: string) => this.texts.getVariable(`modal.registration.${key}`);
    if (bonuses) {
      await this.alerts.alert(
        text('bonusSuccess.header'),
        text('bonusSuccess.text').replace('{{bonus_amount}}', String(bonuses)),
      );
    }
    if (this.referralCode()) await this.alerts.alert('', text('promocodeSuccess'));
  }
}
