import type { Area } from '../core/areas';

export const UI_AREA: Area = {
  standsWithoutOrder: true,
  sheets: {
    AgreementTextModalComponent: () =>
      import('./agreement-text/agreement-text-modal-component').then((m) => m.AgreementTextModalComponent),
    CrossModal: () => import('./framed-pages/cross-modal').then((m) => m.CrossModal),
    DateWheelModal: () => import('./date-field/date-wheel-modal').then((m) => m.DateWheelModal),
    UrlInternalModal: () => import('./framed-pages/url-internal-modal').then((m) => m.UrlInternalModal),
  },
};
