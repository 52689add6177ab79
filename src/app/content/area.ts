import type { Area } from '../core/areas';
import { resolvedBy } from '../shell';

const contentSheet = () => import('./item-sheet/content-show-modal').then((m) => m.ContentShowModal);
const consent = () => import('./consent/accept-notifications-service');

export const CONTENT_AREA: Area = {
  pages: [
    {
      path: 'content/list/:id',
      loadComponent: () => import('./category/content-list-component').then((m) => m.ContentListComponent),
      resolve: resolvedBy(() =>
        import('./category/content-category-resolver').then((m) => m.ContentCategoryResolver),
      ),
    },
    {
      path: 'content/show/:id',
      loadComponent: () => import('./item-page/content-show-component').then((m) => m.ContentShowComponent),
      resolve: resolvedBy(() =>
        import('./item-page/content-item-resolver').then((m) => m.ContentItemResolver),
      ),
    },
    {
      path: 'feedback/list',
      loadComponent: () =>
        import('./rating-history/feedback-list-component').then((m) => m.FeedbackListComponent),
      resolve: resolvedBy(() =>
        import('./rating-history/feedback-list-resolver').then((m) => m.FeedbackListResolver),
      ),
    },
    {
      path: 'recipes/list',
      loadComponent: () => import('./recipes/recipes-list-component').then((m) => m.RecipesListComponent),
      resolve: resolvedBy(() => import('./recipes/recipes-list-resolver').then((m) => m.RecipesListResolver)),
    },
    {
      path: 'sign_up',
      loadComponent: () => import('./sign-up/sign-up-component').then((m) => m.SignUpComponent),
      resolve: resolvedBy(() => import('./sign-up/signup-page-resolver').then((m) => m.SignupPageResolver)),
    },
  ],
  sheets: {
    AcceptNotificationsModalComponent: () =>
      import('./consent/accept-notifications-modal-component').then(
        (m) => m.AcceptNotificationsModalComponent,
      ),
    ContentShowModal: contentSheet,
    // for a gift that opens over a content sheet, whose name is taken by then
    DefaultContentModalComponent: contentSheet,
    FeedbackAddModal: () => import('./feedback/feedback-add-modal').then((m) => m.FeedbackAddModal),
    MessagesListModal: () => import('./messages/messages-list-modal').then((m) => m.MessagesListModal),
    OrderListModal: () => import('./feedback/order-list-modal').then((m) => m.OrderListModal),
    SignupModal: () => import('./sign-up/signup-modal').then((m) => m.SignupModal),
    SignupServiceListModal: () =>
      import('./sign-up/signup-service-list-modal').then((m) => m.SignupServiceListModal),
  },
  hooks: {
    askToAcceptMessages: () => consent().then((m) => m.askToAcceptMessages),
    buyerKnown: () => consent().then((m) => m.buyerKnown),
  },
};
