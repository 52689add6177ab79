import { Injectable } from '@angular/core';
import { StateFacade } from '../state-facade';
import { AppSettingsActions, AppSettingsState, type AppSettings } from './app-settings-state';

type Settings = AppSettingsState;

/** The server's app settings: a getter for the value now, and where a screen waits for it a stream with "$". */
@Injectable({ providedIn: 'root' })
export class AppSettingsStateService extends StateFacade<AppSettingsState> {
  readonly show_is_refused_receive_messages$ = this.get$('show_is_refused_receive_messages');
  readonly is_feedback_text_enable$ = this.get$('is_feedback_text_enable');
  readonly form_name_enabled$ = this.get$('form_name_enabled');
  readonly form_name_required$ = this.get$('form_name_required');
  readonly form_surname_enabled$ = this.get$('form_surname_enabled');
  readonly form_surname_required$ = this.get$('form_surname_required');
  readonly form_birth_date_enabled$ = this.get$('form_birth_date_enabled');
  readonly form_birth_date_required$ = this.get$('form_birth_date_required');
  readonly form_email_enabled$ = this.get$('form_email_enabled');
  readonly form_email_required$ = this.get$('form_email_required');
  readonly form_gender_enabled$ = this.get$('form_gender_enabled');
  readonly form_gender_required$ = this.get$('form_gender_required');
  readonly form_referral_enabled$ = this.get$('form_referral_enabled');
  readonly form_referral_required$ = this.get$('form_referral_required');
  readonly form_electronic_receipt_enabled$ = this.get$('form_electronic_receipt_enabled');
  readonly form_children_enabled$ = this.get$('form_children_enabled');
  readonly form_children_required$ = this.get$('form_children_required');
  readonly formCityEnabled$ = this.get$('form_city_enabled');
  readonly formCityRequired$ = this.get$('form_city_required');
  readonly formPersonalDataEnabled$ = this.get$('form_personal_data_enabled');
  readonly formPersonalDataDefault$ = this.get$('form_personal_data_default');
  readonly formPersonalDataTitle$ = this.get$('form_personal_data_title');
  readonly formNewsletterAgreementEnabled$ = this.get$('form_newsletter_agreement_enabled');
  readonly formNewsletterAgreementTitle$ = this.get$('form_newsletter_agreement_title');
  readonly profileAddingPhoneEnabled$ = this.get$('profile_adding_phone_enabled');
  readonly formNewsletterAgreementDefault$ = this.select(
    (settings) => !!settings.form_newsletter_agreement_default,
  );

  constructor() {
    super(AppSettingsState);
  }

  setData(settings: AppSettings): Promise<void> {
    return this.dispatch(new AppSettingsActions.SetData(settings));
  }

  get isAddressAddWithMap(): boolean {
    return this.get('add_address_type') === 2;
  }

  get isAddressAddWithMapAndAreas(): boolean {
    return this.get('add_address_type') === 3;
  }

  get mainPageTypeDefault(): boolean {
    return this.get('main_page_type') === 1;
  }

  get mainPageTypeCatalog(): boolean {
    return this.get('main_page_type') === 2;
  }

  get mainPageTypeMap(): boolean {
    return this.get('main_page_type') === 3;
  }

  get menuViewColumn(): boolean {
    return this.get('menu_view') === 1;
  }

  get menuViewRow(): boolean {
    return this.get('menu_view') === 2;
  }

  get categoriesTypeRetail(): boolean {
    return this.get('menu_type') === 1;
  }

  get categoriesTypeSlider(): boolean {
    return this.get('menu_type') === 2;
  }

  get categoriesTypeList(): boolean {
    return this.get('menu_type') === 3;
  }

  get isMonoShowCase(): boolean {
    return this.get('product_showcases_type') === 100;
  }

  get isMultiShowCase(): boolean {
    return this.get('product_showcases_type') === 200;
  }

  get isContainImageDisplayInProductCard(): boolean {
    return this.get('image_display_type_product_card') === 2;
  }

  get isContainImageDisplayInCatalog(): boolean {
    return this.get('image_display_type_catalog') === 2;
  }

  get sms_invite_text(): Settings['sms_invite_text'] {
    return this.get('sms_invite_text');
  }

  get common_code_type(): Settings['common_code_type'] {
    return this.get('common_code_type');
  }

  get card_payment_code_type(): Settings['card_payment_code_type'] {
    return this.get('card_payment_code_type');
  }

  get show_referral_code(): Settings['show_referral_code'] {
    return this.get('show_referral_code');
  }

  get show_registration_profile(): Settings['show_registration_profile'] {
    return this.get('show_registration_profile');
  }

  get google_play_id(): Settings['google_play_id'] {
    return this.get('google_play_id');
  }

  get apple_store_id(): Settings['apple_store_id'] {
    return this.get('apple_store_id');
  }

  get cache_ttl(): Settings['cache_ttl'] {
    return this.get('cache_ttl');
  }

  get major_app_version(): Settings['major_app_version'] {
    return this.get('major_app_version');
  }

  get show_is_refused_receive_messages(): Settings['show_is_refused_receive_messages'] {
    return this.get('show_is_refused_receive_messages');
  }

  get is_feedback_text_enable(): Settings['is_feedback_text_enable'] {
    return this.get('is_feedback_text_enable');
  }

  get form_name_enabled(): Settings['form_name_enabled'] {
    return this.get('form_name_enabled');
  }

  get form_name_required(): Settings['form_name_required'] {
    return this.get('form_name_required');
  }

  get form_surname_enabled(): Settings['form_surname_enabled'] {
    return this.get('form_surname_enabled');
  }

  get form_surname_required(): Settings['form_surname_required'] {
    return this.get('form_surname_required');
  }

  get form_birth_date_enabled(): Settings['form_birth_date_enabled'] {
    return this.get('form_birth_date_enabled');
  }

  get form_birth_date_required(): Settings['form_birth_date_required'] {
    return this.get('form_birth_date_required');
  }

  get form_email_enabled(): Settings['form_email_enabled'] {
    return this.get('form_email_enabled');
  }

  get form_email_required(): Settings['form_email_required'] {
    return this.get('form_email_required');
  }

  get form_gender_enabled(): Settings['form_gender_enabled'] {
    return this.get('form_gender_enabled');
  }

  get form_gender_required(): Settings['form_gender_required'] {
    return this.get('form_gender_required');
  }

  get form_referral_enabled(): Settings['form_referral_enabled'] {
    return this.get('form_referral_enabled');
  }

  get form_referral_required(): Settings['form_referral_required'] {
    return this.get('form_referral_required');
  }

  get form_electronic_receipt_enabled(): Settings['form_electronic_receipt_enabled'] {
    return this.get('form_electronic_receipt_enabled');
  }

  get form_children_enabled(): Settings['form_children_enabled'] {
    return this.get('form_children_enabled');
  }

  get form_children_required(): Settings['form_children_required'] {
    return this.get('form_children_required');
  }

  get formCityEnabled(): Settings['form_city_enabled'] {
    return this.get('form_city_enabled');
  }

  get formCityRequired(): Settings['form_city_required'] {
    return this.get('form_city_required');
  }

  get formPersonalDataEnabled(): Settings['form_personal_data_enabled'] {
    return this.get('form_personal_data_enabled');
  }

  get formNewsletterAgreementEnabled(): Settings['form_newsletter_agreement_enabled'] {
    return this.get('form_newsletter_agreement_enabled');
  }

  get addPhoneCaptchaEnabled(): Settings['smart_captcha_enabled'] {
    return this.get('smart_captcha_enabled');
  }

  get addPhoneCaptchaSiteKey(): Settings['smart_captcha_site_key'] {
    return this.get('smart_captcha_site_key');
  }

  get formNewsletterAgreementDefault(): boolean {
    return !!this.get('form_newsletter_agreement_default');
  }
}
