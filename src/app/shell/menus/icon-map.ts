/**
 * Icon keys that were renamed in the icon fonts, or that share a picture. "icon-…" is the second font. The icon build step
 * draws these, too.
 * @public
 */
export const RENAMED: Record<string, string> = {
  info: 'app-icon-information',
  'info-2': 'app-icon-information-2',
  'info-3': 'app-icon-information-3',
  'info-4': 'app-icon-information-4',
  koshelek: 'app-icon-bag',
  cart_ok: 'app-icon-bag',
  write_note: 'app-icon-writing',
  write: 'app-icon-writing',
  'write-2': 'app-icon-writing-2',
  map: 'app-icon-placeholder',
  friend: 'app-icon-user-plus',
  'friend-2': 'app-icon-user-plus-2',
  new: 'app-icon-newspaper',
  percent: 'app-icon-promo',
  'percent-icon': 'app-icon-percent',
  cart: 'app-icon-shop-cart',
  profile: 'app-icon-user',
  update: 'app-icon-sync',
  message: 'app-icon-comment',
  'message-2': 'app-icon-comment-2',
  'message-3': 'app-icon-comment-3',
  'message-4': 'app-icon-comment-4',
  'message-5': 'app-icon-comment-5',
  peoples: 'app-icon-share',
  'app-icon-user-5': 'app-icon-user-5',
  'app-icon-dinner-7': 'app-icon-dinner-7',
  'chat-': 'icon-chat',
  'delivery-': 'icon-delivery',
  'info-circle-': 'icon-info-circle',
  'location-1-': 'icon-location',
  'orders-': 'icon-orders',
  'restaurant-': 'icon-restaurant',
  'sale-': 'icon-sale',
  'send-': 'icon-send',
  'social-': 'icon-social',
  'star-': 'icon-star',
  'user-1-': 'icon-user',
};

/** Classes whose pictures come with the app's first styles; the others follow after the first screen. */
export const IN_MOST_MENUS: ReadonlySet<string> = new Set(
  `home home_new catalogue dinner qr_2 promo profile user bag shop-cart placeholder gift coins comment information
add-user promokod`
    .split(/\s+/)
    .map((name) => `app-icon-${name}`),
);

/** The class that draws the icon which the server names for a menu item. The icon build step calls this too. */
export function menuIcon(key: string): string {
  return Object.hasOwn(RENAMED, key) ? RENAMED[key] : `app-icon-${key}`;
}
