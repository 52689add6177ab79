import type { Area } from '../core/areas';

export const AUTH_AREA: Area = {
  standsWithoutOrder: true,
  sheets: {
    AddChildrenModalComponent: () =>
      import('./children/add-children-modal-component').then((m) => m.AddChildrenModalComponent),
    AgreementPage: () => import('./agreement/agreement-page').then((m) => m.AgreementPage),
    LoginConfirmPage: (inputs) =>
      'vkIdAuthPayload' in inputs
        ? import('./vk-id-login/vk-id-login-page').then((m) => m.VkIdLoginPage)
        : import('./login-confirm/login-confirm-page').then((m) => m.LoginConfirmPage),
    LoginPage: () => import('./login/login-page').then((m) => m.LoginPage),
    RegistrationPage: () => import('./registration/registration-page').then((m) => m.RegistrationPage),
    SetPhoneModalComponent: () =>
      import('./add-phone/set-phone-modal-component').then((m) => m.SetPhoneModalComponent),
  },
  hooks: { orderRestored: () => import('./after-logout/follow-logout').then((m) => m.followLogout) },
};
