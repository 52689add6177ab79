import type { Type } from '@angular/core';

export type ModalProperties = Record<string, unknown>;
export type ModalSource = (properties: ModalProperties) => Promise<Type<unknown>>;

/**
 * Every modal of the app by the name under which it opens. The screen's code is fetched when it first opens:
 * `LoginPage: () => import('../../auth/login/login-page').then((m) => m.LoginPage)`.
 * An entry may choose its screen from the properties that the caller hands over.
 */
export const MODALS: Record<string, ModalSource> = {
  AddChildrenModalComponent: () =>
    import('../../auth/children/add-children-modal-component').then((m) => m.AddChildrenModalComponent),
  AgreementPage: () => import('../../auth/agreement/agreement-page').then((m) => m.AgreementPage),
  AgreementTextModalComponent: () =>
    import('../../ui/agreement-text/agreement-text-modal-component').then(
      (m) => m.AgreementTextModalComponent,
    ),
  CitiesListPage: () => import('../../order/cities/cities-list-page').then((m) => m.CitiesListPage),
  CrossModal: () => import('../../ui/framed-pages/cross-modal').then((m) => m.CrossModal),
  CutleryModal: () => import('../../order/cutlery-sheet/cutlery-modal').then((m) => m.CutleryModal),
  DateWheelModal: () => import('../../ui/date-field/date-wheel-modal').then((m) => m.DateWheelModal),
  LoginConfirmPage: ({ vkIdAuthPayload }) =>
    vkIdAuthPayload
      ? import('../../auth/vk-id-login/vk-id-login-page').then((m) => m.VkIdLoginPage)
      : import('../../auth/login-confirm/login-confirm-page').then((m) => m.LoginConfirmPage),
  LoginPage: () => import('../../auth/login/login-page').then((m) => m.LoginPage),
  OrderCodePage: () => import('../../main-page/order-code/order-code-page').then((m) => m.OrderCodePage),
  OrderCodeTypePage: () =>
    import('../../main-page/order-code/order-code-type-page').then((m) => m.OrderCodeTypePage),
  OrderParamsModal: () =>
    import('../../order/params-sheet/order-params-modal').then((m) => m.OrderParamsModal),
  OrderTimeModal: () => import('../../order/time-sheet/order-time-modal').then((m) => m.OrderTimeModal),
  RegistrationPage: () => import('../../auth/registration/registration-page').then((m) => m.RegistrationPage),
  SetCountryModalComponent: () =>
    import('../../main-page/set-country/set-country-modal-component').then((m) => m.SetCountryModalComponent),
  SetPhoneModalComponent: () =>
    import('../../auth/add-phone/set-phone-modal-component').then((m) => m.SetPhoneModalComponent),
  ShopCustomerInfoModal: () =>
    import('../../order/customer-sheet/shop-customer-info-modal').then((m) => m.ShopCustomerInfoModal),
  ShopOrderResultModal: () =>
    import('../../order/result-sheet/shop-order-result-modal').then((m) => m.ShopOrderResultModal),
  ShopPaymentTypeModal: () =>
    import('../../order/payment-type-sheet/shop-payment-type-modal').then((m) => m.ShopPaymentTypeModal),
  ShtampsMoreModal: () => import('../../main-page/stamps/shtamps-more-modal').then((m) => m.ShtampsMoreModal),
  UrlInternalModal: () => import('../../ui/framed-pages/url-internal-modal').then((m) => m.UrlInternalModal),
};
