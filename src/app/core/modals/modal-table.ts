import type { Type } from '@angular/core';

export type ModalProperties = Record<string, unknown>;
export type ModalSource = (properties: ModalProperties) => Promise<Type<unknown>>;

/**
 * Every modal of the app by the name under which it opens. The screen's code is fetched when it first opens:
 * `LoginPage: () => import('../../auth/login/login-page').then((m) => m.LoginPage)`.
 * An entry may choose its screen from the properties that the caller hands over.
 */
export const MODALS: Record<string, ModalSource> = {
  CitiesListPage: () => import('../../order/cities/cities-list-page').then((m) => m.CitiesListPage),
  AgreementTextModalComponent: () =>
    import('../../ui/agreement-text/agreement-text-modal-component').then(
      (m) => m.AgreementTextModalComponent,
    ),
  CrossModal: () => import('../../ui/framed-pages/cross-modal').then((m) => m.CrossModal),
  DateWheelModal: () => import('../../ui/date-field/date-wheel-modal').then((m) => m.DateWheelModal),
  UrlInternalModal: () => import('../../ui/framed-pages/url-internal-modal').then((m) => m.UrlInternalModal),
};
