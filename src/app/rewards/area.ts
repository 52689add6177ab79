import type { Area } from '../core/areas';
import { guardedBy, resolvedBy } from '../shell';

export const REWARDS_AREA: Area = {
  pages: [
    {
      path: 'purchase/list',
      loadComponent: () => import('./purchases/purchase-list-component').then((m) => m.PurchaseListComponent),
      resolve: resolvedBy(() =>
        import('./purchases/purchase-list-resolver').then((m) => m.PurchaseListResolver),
      ),
    },
    {
      path: 'present_bonus',
      loadComponent: () =>
        import('./bonus-gift/present-bonus-component').then((m) => m.PresentBonusComponent),
      resolve: resolvedBy(() =>
        import('./bonus-gift/present-bonus-resolver').then((m) => m.PresentBonusResolver),
      ),
    },
    {
      path: 'promocode',
      loadComponent: () =>
        import('./promocode/promocode-page-component').then((m) => m.PromocodePageComponent),
      canActivate: [guardedBy(() => import('../auth/buyers-only').then((m) => m.buyersOnly))],
    },
    {
      path: 'invite_friend/code',
      loadComponent: () => import('./invite/invite-friend-component').then((m) => m.InviteFriendComponent),
      resolve: resolvedBy(() =>
        import('./invite/invite-friend-resolver').then((m) => m.InviteFriendResolver),
      ),
    },
    {
      path: 'social/list',
      loadComponent: () => import('./social-links/social-list-component').then((m) => m.SocialListComponent),
      resolve: resolvedBy(() =>
        import('./social-links/social-list-resolver').then((m) => m.SocialListResolver),
      ),
    },
    {
      path: 'social/earn_bonus_list',
      loadComponent: () =>
        import('./social-tasks/social-earn-bonus-list-component').then((m) => m.SocialEarnBonusListComponent),
      resolve: resolvedBy(() =>
        import('./social-tasks/social-earn-bonus-list-resolver').then((m) => m.SocialEarnBonusListResolver),
      ),
    },
    {
      path: 'social/earn_bonus_item/:type/:id',
      loadComponent: () =>
        import('./social-tasks/social-earn-bonus-item-component').then((m) => m.SocialEarnBonusItemComponent),
      resolve: resolvedBy(() =>
        import('./social-tasks/social-earn-bonus-item-resolver').then((m) => m.SocialEarnBonusItemResolver),
      ),
    },
  ],
  sheets: {
    ProfileBonusModalComponent: () =>
      import('./bonus-list/profile-bonus-modal-component').then((m) => m.ProfileBonusModalComponent),
    ProfilePresentItemModal: () =>
      import('./presents/profile-present-item-modal').then((m) => m.ProfilePresentItemModal),
    ProfilePresentModal: () => import('./presents/profile-present-modal').then((m) => m.ProfilePresentModal),
    PurchaseShowModal: () => import('./purchases/purchase-show-modal').then((m) => m.PurchaseShowModal),
  },
};
