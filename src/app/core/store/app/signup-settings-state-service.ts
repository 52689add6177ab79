import { Injectable } from '@angular/core';
import { StateFacade } from '../state-facade';
import { SignupSettingsActions, SignupSettingsState } from './signup-settings-state';

@Injectable({ providedIn: 'root' })
export class SignupSettingsStateService extends StateFacade<SignupSettingsState> {
  constructor() {
    super(SignupSettingsState);
  }

  setData(settings: Partial<SignupSettingsState>): void {
    void this.dispatch(new SignupSettingsActions.SetData(settings));
  }

  get delayType(): string {
    return this.get('delay_type');
  }

  /** A name for each line of the server's text, empty lines too. */
  get serviceList(): string[] {
    return this.get('service_list')?.split('\n') ?? [];
  }

  get timeFrom(): string | null {
    return this.get('time_from');
  }

  get timeTill(): string | null {
    return this.get('time_till');
  }

  get timeStep(): number | null {
    return this.get('time_step');
  }

  get isAddressRequired(): boolean {
    return this.get('is_address_required');
  }
}
