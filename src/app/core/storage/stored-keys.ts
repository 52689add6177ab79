interface StoredKey {
  /** Whether the key stands behind the organisation's prefix. */
  prefixed: boolean;
  /** What logging out does to it: nothing of a buyer may meet the next one on this phone. */
  onLogout: 'keep' | 'remove';
}

/** Behind the prefix, loaded at the start, and read at once through the settings service. */
const setting = {
  stays: { prefixed: true, onLogout: 'keep' },
  goes: { prefixed: true, onLogout: 'remove' },
} as const;
const plain = {
  stays: { prefixed: false, onLogout: 'keep' },
  goes: { prefixed: false, onLogout: 'remove' },
} as const;

/** Every key that the app keeps on the device, beside the replies of the server (below). */
export const StoredKeys = {
  token: setting.stays,
  isClientBuyerLogin: setting.stays, // as "false"
  session: setting.stays, // another text with each login and logout
  previewToken: setting.stays, // tells whose replies are stored
  isFirstEnter: setting.stays,
  cart: setting.goes,
  cartTouchedAt: setting.goes, // in milliseconds
  lastOrder: setting.goes,
  isOrderUnanswered: setting.goes, // since when, in milliseconds; then "told" once the guest knows
  // the server may still have an earlier place for the order
  isOrderUntold: setting.goes,
  isGiftUnanswered: setting.goes,
  isRatingUnanswered: setting.goes,
  isSignUpUnanswered: setting.goes,
  unansweredForms: setting.goes, // of marketing widgets
  widgetHeights: setting.stays, // on the main page, by the widget's hash
  last_order_payment_type: setting.goes,
  lastDeliveryAddresses: setting.goes,
  lastSalePoints: setting.goes,

  // The store's own copies: logging out changes the states, and the store writes them again.
  AppState: plain.stays,
  OrderState: plain.stays,

  lastStart: plain.goes, // the hosting page reads it, too
  theme: plain.stays, // for the hosting page alone
  authRestriction: plain.goes,
  codeTemplateHtml: plain.goes,
  country: plain.goes, // of the buyer's phone number
  cityId: plain.stays,
  dayOfMonth: plain.stays,
  countingDaysReceipt: plain.stays,

  // Parameters of the page's address, for starts without a query.
  mobile_zelk_t: plain.goes,
  mobile_zelk_o: plain.stays,
  mobile_zelk_wexor_api_url: plain.stays,
  mobile_zelk_p: plain.stays,
  mobile_zelk_h: plain.stays,
  mobile_zelk_port: plain.stays,
  mobile_zelk_defp: plain.stays,
  mobile_zelk_defh: plain.stays,
  mobile_zelk_defport: plain.stays,
} as const satisfies Record<string, StoredKey>;

type Name = keyof typeof StoredKeys;
/**
 * A key without the prefix. Only listed keys compile: one that is not listed would stay on the device after a logout.
 */
export type PlainKey = {
  [Key in Name]: (typeof StoredKeys)[Key]['prefixed'] extends true ? never : Key;
}[Name];
export type SettingsKey = Exclude<Name, PlainKey>;
/** A key with the organisation's prefix. Only the services of this folder make such keys. */
export type PrefixedKey = string & { readonly isPrefixed: true };

export const behind = (prefix: string, key: string) => (prefix + key) as PrefixedKey;

/** The keys that the settings service holds in memory. */
export const AutoloadKeys = (Object.keys(StoredKeys) as Name[]).filter(
  (name): name is SettingsKey => StoredKeys[name].prefixed,
);

/**
 * Endpoints whose stored replies are the same for everybody. Replies are stored behind the prefix, under the endpoint's
 * name alone or followed by "_" and the request; logging out removes those of every endpoint that is not listed here.
 */
const PUBLIC_REPLIES: readonly string[] = [
  'app-start',
  'main-menu',
  'sale-point-list',
  'self-sale-point-list',
  'sale-point-info',
  'content-category',
  'signup-page',
  'social-list',
];

/** Whether a key of the device storage belongs to the buyer who logs out. */
export function isBuyerKey(key: string, prefix: string): boolean {
  return findKnown(key, prefix)?.onLogout === 'remove' || isBuyerReply(key, prefix);
}

/** Whether the key holds a reply about a buyer, or codes for the till that were drawn from one. */
export function isBuyerReply(key: string, prefix: string): boolean {
  if (findKnown(key, prefix)) return key === 'codeTemplateHtml';
  return key.startsWith(prefix) && !PUBLIC_REPLIES.includes(key.slice(prefix.length).split('_')[0]);
}

function findKnown(key: string, prefix: string): StoredKey | undefined {
  const prefixed = key.startsWith(prefix);
  const name = prefixed ? key.slice(prefix.length) : key;
  const known = Object.hasOwn(StoredKeys, name) ? StoredKeys[name as Name] : undefined;
  return known?.prefixed === prefixed ? known : undefined;
}
