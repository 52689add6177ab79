import { Injectable } from '@angular/core';
import { IntegrationSettingsActions, IntegrationSettingsState, StateFacade } from '../../core/store';

/** Which outside services the organisation uses. */
@Injectable({ providedIn: 'root' })
export class IntegrationSettingsStateService extends StateFacade<IntegrationSettingsState> {
  constructor() {
    super(IntegrationSettingsState);
  }

  getWexorProjectKey(): string | null {
    return this.get('wexor_project_key');
  }

  setSettings(settings?: Partial<IntegrationSettingsState>): void {
    void this.dispatch(new IntegrationSettingsActions.SetSettings(settings));
  }
}
