import { DEMO_PHONE } from '../platform/guests';
import type { NavigationActionCode } from '../src/app/core/platform/navigation-action-code';
import { openApp } from './buyer';
import { expect, test } from './fixtures';
import { fromMenu } from './steps';

test.use({ contextOptions: { reducedMotion: 'reduce' }, actionTimeout: 30_000 });

interface Outcome {
  /** what the guest sees after the tap */
  shows: string;
  /** the page's address, where the element does not tell the page */
  at?: RegExp;
  param?: string;
}

/** A new code does not compile without its line. `url_external` leaves the app: the menus' walk has it. */
const ACTIONS: Record<Exclude<NavigationActionCode, 'url_external'>, Outcome> = {
  menu: { shows: 'ion-menu.show-menu' },
  home: { shows: 'block-card-default' },
  home_and_reload: { shows: 'block-card-default' },
  catalog: { shows: 'app-shop-category-list' },
  shop: { shows: 'app-shop-category-list' },
  shop_group: { shows: 'app-shop-product-list [role=article]', param: 'bakery' },
  shop_product: { shows: 'app-shop-product-view-modal :text("Сырники")', param: 'syrniki' },
  cart: { shows: 'ion-alert :text("пуст")' },
  register_desk: { shows: 'app-registration-desk-modal' },
  call_waiter: { shows: 'ion-popover :text("официант")' },
  sale_point_list: { shows: 'app-sale-point-rows', at: /openList=true/ },
  sale_point_map: { shows: 'app-sale-points-map', at: /openList=false/ },
  profile: { shows: 'kvr-profile-view' },
  profile_change: { shows: 'kvr-profile-view input' },
  ident_code: { shows: 'app-order-code-page' },
  purchase_history: { shows: 'app-purchase-list' },
  invite_friend_code: { shows: 'app-invite-friend', at: /invite_friend\/code$/ },
  present_bonus: { shows: 'app-invite-friend', at: /present_bonus$/ },
  promocode: { shows: 'app-promocode-page' },
  social_list: { shows: 'app-feedback', at: /social\/list$/ },
  social_earn_bonus: { shows: 'app-feedback', at: /social\/earn_bonus_list$/ },
  feedback: { shows: 'app-feedback', at: /feedback\/list$/ },
  give_feedback: { shows: 'app-feedback-add' },
  signup: { shows: 'app-signup-modal' },
  messages: { shows: 'app-messages-list' },
  kiosk_recipes: { shows: 'app-recipes-list' },
  content_category: { shows: 'app-content-list :text("Ночь в пекарне")', param: 'journal' },
  content_item: { shows: 'app-content-show-modal :text("закваски")', param: 'about' }, // from a tab: as a sheet
  url_internal: { shows: 'url-internal iframe', param: '/film' },
  cross: { shows: 'cross-modal iframe' },
  register_desk_from_deeplink: { shows: 'app-registered-desk-buttons', param: 'table-7' },
};

test("each of the server's action codes leads to its screen", async ({ page, stand }) => {
  test.slow();
  await openApp(page, { as: DEMO_PHONE });
  const { origin, search } = new URL(page.url());
  for (const [action, { shows, at = /./, param }] of Object.entries(ACTIONS)) {
    await test.step(action, async () => {
      const action_param = param?.startsWith('/') ? origin + param : param;
      const items = [{ action, action_param, title: action, icon: 'info' }];
      const isTab = action !== 'call_waiter'; // that tab shows only at a table
      await stand.answer('main-menu', { patch: isTab ? { bottom_menu: items } : { side_menu: items } });
      await page.goto('about:blank');
      await page.goto(`/${search}#/${action.startsWith('home') ? 'profile/view' : 'main'}`);
      await (isTab
        ? page.getByRole('button', { name: action, exact: true }).click()
        : fromMenu(page, action));
      await expect.soft(page.locator(shows).first()).toBeVisible();
      await expect.soft(page).toHaveURL(at);
    });
  }
});
