import { inject, signal } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { answerOf, ModalCtrlService } from '../../core/modals';
import { ApiService, type SalePoint } from '../../core/server';
import { VariablesStateService } from '../../core/texts';
import type { SignupSchedule } from './signup-schedule';
import type { SignupTexts } from './signup-texts';
import { hourOf, minuteOf, twoDigits } from './time-slots';
import { UnansweredSignUp } from './unanswered-sign-up';

interface SignupRules {
  schedule: SignupSchedule;
  services: string[];
  isAddressRequired: boolean;
  texts: SignupTexts;
}

/** What a guest fills in to sign up, in the sheet or on the page. It is made where `inject` works. */
export class SignupForm {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly modals = inject(ModalCtrlService);
  private readonly unanswered = inject(UnansweredSignUp);
  private readonly variables = inject(VariablesStateService);

  readonly salePointSelected = signal<Pick<SalePoint, 'id' | 'name'> | null>(null);
  readonly serviceSelected = signal<string | null>(null);
  readonly comment = signal('');
  readonly person = signal<number | null>(null);
  readonly isBusy = signal(false);

  /** Whoever types the list, a name for each line, leaves blank lines in it. */
  readonly services: string[];

  constructor(readonly rules: SignupRules) {
    this.services = rules.services.map((name) => name.trim()).filter(Boolean);
  }

  async selectAddress(): Promise<void> {
    const inputs = { currentSalePointId: this.salePointSelected()?.id ?? null };
    const point = answerOf(
      await this.modals.openModal('SalePointListModal', { cssClass: 'auto-height' }, inputs),
    );
    if (point) this.salePointSelected.set(point);
  }

  async selectService(): Promise<void> {
    const inputs = { signupServiceList: this.services };
    const service = answerOf(await this.modals.openModal('SignupServiceListModal', {}, inputs));
    if (service || service === null) this.serviceSelected.set(service);
  }

  async selectTime(title: string): Promise<void> {
    const { date, time, minTime, hoursOptions, minutesOptions } = this.rules.schedule;
    const onDate = (timeOfDay?: string) => timeOfDay && `${date()}T${timeOfDay}:00`;
    // The page may propose an hour that the wheel lacks: the wheel would show one time and answer another.
    const start = `${twoDigits(closest(hoursOptions, hourOf(time())))}:${twoDigits(minuteOf(time()))}`;
    const picked = await this.modals.openModal(
      'DateWheelModal',
      { cssClass: 'auto-height' },
      {
        title,
        presentation: 'time',
        value: onDate(start),
        min: onDate(minTime?.()),
        hours: hoursOptions.join(),
        minutes: minutesOptions.join(),
      },
    );
    if (typeof picked === 'string') time.set(picked.slice('yyyy-MM-ddT'.length, 'yyyy-MM-ddTHH:mm'.length));
  }

  async submit(): Promise<void> {
    if (this.isBusy()) return;
    this.isBusy.set(true);
    try {
      if (this.rules.isAddressRequired && !this.salePointSelected()) {
        await this.alerts.error(this.text('addressRequired'));
      } else if (await this.isWanted()) await this.send();
    } finally {
      this.isBusy.set(false);
    }
  }

  /** One question is enough: after a lost answer it is the one about the booking before. */
  private async isWanted(): Promise<boolean> {
    if (this.unanswered.isOpen) return this.unanswered.warn();
    const header = this.text('questionHeader');
    return !!(await this.alerts.confirm({ header, message: this.text('question') }));
  }

  private async send(): Promise<void> {
    const { date, time } = this.rules.schedule;
    const booking = {
      datetime: `${date().replaceAll('-0', '-')} ${time()}`, // month and day go without leading zeros
      comment: this.comment(),
      service: this.serviceSelected(),
      salePointId: this.salePointSelected()?.id ?? null,
      person: this.person(),
    };
    try {
      await this.unanswered.send(() => this.api.signUp(booking));
      this.reset();
      await this.alerts.alert(this.text('successHeader'), this.text('success'));
    } catch (error) {
      await this.alerts.error(error);
    }
  }

  private reset(): void {
    this.salePointSelected.set(null);
    this.serviceSelected.set(null);
    this.comment.set('');
    this.person.set(null);
    this.rules.schedule.reset();
  }

  private text(name: keyof SignupTexts): string {
    return this.variables.getVariable(this.rules.texts[name]);
  }
}

function closest(offered: number[], wanted: number): number {
  return [...offered].sort((a, b) => Math.abs(a - wanted) - Math.abs(b - wanted)).at(0) ?? wanted;
}
