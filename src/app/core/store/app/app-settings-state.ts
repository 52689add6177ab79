import { action, defineState, on } from '../define-state';

const DEFAULT_CACHE_TTL_SECONDS = 3600;

/** The `app_settings` of the start reply, some of them under the app's own names. */
export interface AppSettingsState {
  /** The settings as the server sent them. */
  data: AppSettings;
  sms_invite_text: string;
  common_code_type: number;
  card_payment_code_type: number;
  show_is_refused_receive_messages: boolean;
  show_referral_code: boolean;
  show_registration_profile: boolean;
  main_page_type: number;
  menu_type: number;
  menu_view: number;
  google_play_id: string;
  apple_store_id: string | undefined;
  is_feedback_text_enable: boolean;
  form_name_enabled: boolean;
  form_name_required: boolean;
  form_surname_enabled: boolean;
  form_surname_required: boolean;
  form_birth_date_enabled: boolean;
  form_birth_date_required: boolean;
  form_email_enabled: boolean;
  form_email_required: boolean;
  form_gender_enabled: boolean;
  form_gender_required: boolean;
  form_referral_enabled: boolean;
  form_referral_required: boolean;
  form_electronic_receipt_enabled: boolean;
  form_children_enabled: boolean | undefined;
  form_children_required: boolean;
  form_city_enabled: boolean;
  form_city_required: boolean;
  /** For how many seconds a stored reply may be used. */
  cache_ttl: number;
  add_address_type: number;
  product_showcases_type: number | null;
  image_display_type_catalog: number;
  image_display_type_product_card: number;
  major_app_version: number | string | null;
  form_personal_data_enabled?: boolean;
  form_personal_data_default?: boolean;
  form_personal_data_title?: string;
  form_newsletter_agreement_enabled?: boolean;
  form_newsletter_agreement_default?: boolean | null;
  form_newsletter_agreement_title?: string;
  profile_adding_phone_enabled?: boolean;
  smart_captcha_enabled?: boolean;
  smart_captcha_site_key?: string;
}

export interface AppSettings extends Partial<Omit<AppSettingsState, 'data'>> {
  app_store_id?: string;
  form_children_default_display?: boolean;
}

export const AppSettingsActions = {
  SetData: action('[AppSettings] Set data', (data: AppSettings) => ({ data })),
};

export const AppSettingsState = defineState<AppSettingsState>(
  'AppSettingsState',
  {
    data: {},
    sms_invite_text: '',
    common_code_type: 0,
    card_payment_code_type: 0,
    show_is_refused_receive_messages: false,
    show_referral_code: false,
    show_registration_profile: false,
    main_page_type: 0,
    menu_type: 0,
    menu_view: 0,
    google_play_id: '',
    apple_store_id: '',
    is_feedback_text_enable: false,
    form_name_enabled: false,
    form_name_required: false,
    form_surname_enabled: false,
    form_surname_required: false,
    form_birth_date_enabled: false,
    form_birth_date_required: false,
    form_email_enabled: false,
    form_email_required: false,
    form_gender_enabled: false,
    form_gender_required: false,
    form_referral_enabled: false,
    form_referral_required: false,
    form_electronic_receipt_enabled: false,
    form_children_enabled: false,
    form_children_required: false,
    form_city_enabled: false,
    form_city_required: false,
    cache_ttl: 0,
    add_address_type: 0,
    product_showcases_type: null,
    image_display_type_catalog: 0,
    image_display_type_product_card: 0,
    major_app_version: null,
  },
  [
    on(AppSettingsActions.SetData, (state, { data }) => ({
      ...state,
      ...data,
      data,
      form_children_enabled: data.form_children_default_display,
      apple_store_id: data.app_store_id,
      cache_ttl: data.cache_ttl || DEFAULT_CACHE_TTL_SECONDS,
    })),
  ],
);
