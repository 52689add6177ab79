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
}
