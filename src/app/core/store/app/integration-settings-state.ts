import { action, defineState, on } from '../define-state';

/** The `integration_settings` of the start reply. */
export interface IntegrationSettingsState {
  /** Project key of the marketing events service. */
  wexor_project_key: string | null;
  rocket_retail_enabled: boolean;
  vkid_enabled: boolean;
}

export const IntegrationSettingsActions = {
  SetSettings: action(
    '[IntegrationSettings] Set Settings',
    (settings?: Partial<IntegrationSettingsState>) => ({
      settings,
    }),
  ),
};

export const IntegrationSettingsState = defineState<IntegrationSettingsState>(
  'IntegrationSettingsState',
  { wexor_project_key: null, rocket_retail_enabled: false, vkid_enabled: false },
  [on(IntegrationSettingsActions.SetSettings, (state, { settings }) => ({ ...state, ...settings }))],
);
