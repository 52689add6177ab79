import { colours } from './colours';
import { content, type ServiceContent } from './content';
import { SHOWCASE_ID, type PictureAddress } from './products';
import { BRAND_ID, CITY, CITY_IDS, salePointRecords } from './sale-points';

/** The colours and measures of the café; the app makes its theme of them. */
export function styleRecord(picture: PictureAddress): object {
  return {
    ...colours,
    appMaxWidth: 600,
    mainMenuButtonsOpacity: '1.0',
    sideMenuVerticalAlign: 'top',
    sideMenuPaddingTopBottom: 10,
    sideMenuIconPaddingLeft: 20,
    sideMenuIconPaddingRight: 14,
    sideMenuLogoPaddingTop: 8,
    sideMenuLogoImage: picture('logo-menu.svg'),
    sideMenuShowDivider: false,
    sideMenuShowDevelopedBy: false,
    bottomMenu: {
      ...colours.bottomMenu,
      button_border_color: 'transparent',
      icon_size: 22,
      icon_padding: 0,
      icon_type: 'top',
      text_size: 11,
    },
    contentImageRateArticle: 1.6,
    contentImageRateProduct: 1,
    blockBalanceHorizontalMargin: 16,
    blockBalanceVerticalMargin: 8,
    notBalanceBlockHorizontalMargin: 16,
    notBalanceBlockVerticalMargin: 12,
    customCss: '',
  };
}

export const appSettings = {
  main_page_type: 1,
  menu_type: 1,
  menu_view: 1,
  product_showcases_type: 100,
  image_display_type_catalog: 1,
  image_display_type_product_card: 1,
  add_address_type: 3,
  common_code_type: 3,
  card_payment_code_type: 1,
  cache_ttl: 60,
  major_app_version: 1,
  use_tessival_variables: false,
  google_play_id: 'example.sdobrina',
  app_store_id: '0000000000',
  sms_invite_text: 'Приходи в «Сдобрину»! С кодом {{code}} получишь 300 бонусов на первый заказ.',
  is_feedback_text_enable: true,
  show_is_refused_receive_messages: true,
  show_referral_code: true,
  show_registration_profile: true,
  form_name_enabled: true,
  form_name_required: true,
  form_surname_enabled: true,
  form_surname_required: false,
  form_birth_date_enabled: true,
  form_birth_date_required: false,
  form_email_enabled: true,
  form_email_required: false,
  form_gender_enabled: true,
  form_gender_required: false,
  form_referral_enabled: true,
  form_referral_required: false,
  form_electronic_receipt_enabled: true,
  form_children_default_display: true,
  form_children_required: false,
  form_city_enabled: true,
  form_city_required: false,
  form_personal_data_enabled: true,
  form_personal_data_default: false,
  form_personal_data_title: 'Согласие на обработку персональных данных',
  form_newsletter_agreement_enabled: true,
  form_newsletter_agreement_default: true,
  form_newsletter_agreement_title: 'Хочу узнавать об акциях и новинках',
  profile_adding_phone_enabled: true,
  smart_captcha_enabled: true,
  smart_captcha_site_key: 'demo-captcha',
};

export const loginSettings = {
  login_phone_enabled: true,
  login_email_enabled: false, // where it is on, the app asks for the e-mail first
  login_vk_enabled: false,
  smart_captcha_enabled: true,
  smart_captcha_site_key: 'demo-captcha',
};

/** The brand's organisations outside Russia. With one of them the app asks for the country. */
export const organizationsAbroad: { id: string; name: string; countryCode: string }[] = [];

const PAYMENT_NAMES = {
  '100': { name: 'Наличными' },
  '200': { name: 'Картой онлайн' },
  '300': { name: 'Картой при получении' },
};

/** Laid over the shop's settings. */
export const shopOverrides: ((picture: PictureAddress) => object)[] = [];

export function shopSettings(picture: PictureAddress): object {
  const everywhere = { payment_types_data: PAYMENT_NAMES };
  return {
    payment_types: PAYMENT_NAMES,
    payment_type_count: 3,
    order_and_payment_types_tree: {
      10: everywhere,
      20: everywhere,
      30: everywhere,
      40: everywhere,
      50: everywhere,
    },
    sale_points: salePointRecords(picture),
    is_delivery_enabled: true,
    is_take_away_enabled: true,
    is_preorder_enabled: false,
    is_booking_enabled: false,
    is_in_institution_enabled: true,
    is_add_order_allow: true,
    is_individual_delivery_payment: false,
    is_address_on_first_step: false,
    is_salepoint_autodetecting: true,
    is_send_city_name_if_street_is_missing: false,
    is_multi_cities_enabled: true,
    cities: { [CITY.id]: CITY.name },
    is_brands_enabled: false,
    brands: [{ id: BRAND_ID, name: content.cafe.name, img: picture('logo.svg') }],
    showcases: [{ id: SHOWCASE_ID, client_organization_brand_id: BRAND_ID, city_ids: CITY_IDS }],
    delivery_type: 'time',
    delivery_time_from: '10:00:00',
    delivery_time_till: '21:00:00',
    delivery_time_min_minutes: 45,
    creating_order_time_minutes: 15,
    min_order_time_from_outlet_work: 0,
    time_during_close_outlet: 30,
    delivery_time_step_minutes: 15,
    delivery_add_days: 14,
    interval_periods: '[]',
    interval_settings: { hide_time_interval: false, interval_days: {} },
    delivery_payment_groups: [
      { delivery_override: { takeaway: { showcases: [SHOWCASE_ID], type: 'time' } } }, // for dantry
    ],
    hide_mobile_app_delivery_time: false,
    hide_mobile_app_shippinng_address: false,
    hide_mobile_app_cart: false,
    hide_inactive_products: false,
    allow_change_write_off_bonus_amount: true,
    allow_set_change: true,
    allow_promocode: true,
    allow_search_in_product_list: true,
    is_persons_enabled: true,
    is_cutlery_enabled: true,
    is_feedback_disabled: false,
    is_iiko_integration: false,
    acquiring_id: 'demo-bank',
    acquiring_type: 'demo',
    customer_name_is_active: true,
    customer_name_is_required: true,
    customer_surname_is_active: true,
    customer_surname_is_required: false,
    customer_middle_name_is_active: false,
    customer_middle_name_is_required: false,
    show_institution_name_in_slider: true,
    ...Object.fromEntries(shopOverrides.flatMap((override) => Object.entries(override(picture)))),
  };
}

export const signUpSettings = {
  delay_type: 'today',
  // as somebody has typed it, down to a last empty line
  service_list: content.services.map((service: ServiceContent) => `${service.name}\n`).join(''),
  time_from: '10:00',
  time_till: '20:00',
  time_step: 30,
  is_address_required: true,
  send_to_email: content.cafe.email,
  send_to_phone: null,
  send_to_telegram: null,
};
