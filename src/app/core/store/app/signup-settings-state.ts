import { action, defineState, on } from '../define-state';

/** The `signup_settings` of the start reply: when and for what a guest may sign up. */
export interface SignupSettingsState {
  /** With "next_day" the earliest date is tomorrow. */
  delay_type: string;
  is_address_required: boolean;
  send_to_email: unknown;
  send_to_phone: unknown;
  send_to_telegram: unknown;
  /** One service name a line. */
  service_list: string | null;
  /** "HH:MM"; only the hour counts. */
  time_from: string | null;
  time_till: string | null;
  /** Minutes. */
  time_step: number | null;
}

export const SignupSettingsActions = {
  SetData: action('[SignupSettings] Set data', (data?: Partial<SignupSettingsState>) => ({ data })),
};

export const SignupSettingsState = defineState<SignupSettingsState>(
  'SignupSettingsState',
  {
    delay_type: 'today',
    is_address_required: false,
    send_to_email: null,
    send_to_phone: null,
    send_to_telegram: null,
    service_list: null,
    time_from: null,
    time_step: null,
    time_till: null,
  },
  [on(SignupSettingsActions.SetData, (state, { data }) => ({ ...state, ...data }))],
);
