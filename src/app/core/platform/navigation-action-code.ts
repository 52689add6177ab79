/** The codes with which the server's menus, banners, blocks, links and messages say where a tap leads. */
export const NavigationActionCode = {
  MENU: 'menu',
  HOME: 'home',
  HOME_AND_RELOAD: 'home_and_reload',
  CATALOG: 'catalog',
  FEEDBACK: 'feedback',
  GIVE_FEEDBACK: 'give_feedback',
  PURCHASE_HISTORY: 'purchase_history',
  SALE_POINT_LIST: 'sale_point_list',
  SALE_POINT_MAP: 'sale_point_map',
  INVITE_FRIEND_CODE: 'invite_friend_code',
  PRESENT_BONUS: 'present_bonus',
  PROMOCODE: 'promocode',
  SHOP: 'shop',
  PROFILE_CHANGE: 'profile_change',
  PROFILE: 'profile',
  SIGNUP: 'signup',
  MESSAGES: 'messages',
  KIOSK_RECIPES: 'kiosk_recipes',
  SOCIAL_LIST: 'social_list',
  SOCIAL_EARN_BONUS: 'social_earn_bonus',
  URL_INTERNAL: 'url_internal',
  URL_EXTERNAL: 'url_external',
  CONTENT_CATEGORY: 'content_category',
  CONTENT_ITEM: 'content_item',
  SHOP_GROUP: 'shop_group',
  SHOP_PRODUCT: 'shop_product',
  CROSS: 'cross',
  REGISTER_DESK: 'register_desk',
  REGISTER_DESK_FROM_DEEPLINK: 'register_desk_from_deeplink',
  CALL_WAITER: 'call_waiter',
  INDENT_CODE: 'ident_code',
  CART: 'cart',
} as const;

export type NavigationActionCode = (typeof NavigationActionCode)[keyof typeof NavigationActionCode];

/** The actions that lead into the shop, each into a showcase. */
export const INTO_THE_SHOP: readonly string[] = [
  NavigationActionCode.SHOP,
  NavigationActionCode.SHOP_GROUP,
  NavigationActionCode.SHOP_PRODUCT,
];
