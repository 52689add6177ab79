interface StoredKey {
  /** Whether the key stands behind the organisation's prefix. */
  prefixed: boolean;
  /** What logging out does to it: nothing of a buyer may meet the next one on this phone. */
  onLogout: 'keep' | 'remove';
}

/** Every key that the app keeps on the device, beside the replies of the server (below). */
export const StoredKeys = {
  // Loaded at start and read at once through the settings service.
  token: { prefixed: true, onLogout: 'keep' },
  isClientBuyerLogin: { prefixed: true, onLogout: 'keep' }, // as "false"
  session: { prefixed: true, onLogout: 'keep' }, // another text with each login and logout
  previewToken: { prefixed: true, onLogout: 'keep' }, // tells whose replies are stored
  isFirstEnter: { prefixed: true, onLogout: 'keep' },
  cart: { prefixed: true, onLogout: 'remove' },
  lastOrder: { prefixed: true, onLogout: 'remove' },
  isOrderUnanswered: { prefixed: true, onLogout: 'remove' }, // "told" once the guest knows
  // the server may still have an earlier place for the order
  isOrderUntold: { prefixed: true, onLogout: 'remove' },
  isGiftUnanswered: { prefixed: true, onLogout: 'remove' },
  isRatingUnanswered: { prefixed: true, onLogout: 'remove' },
  isSignUpUnanswered: { prefixed: true, onLogout: 'remove' },
  last_order_payment_type: { prefixed: true, onLogout: 'remove' },
  lastDeliveryAddresses: { prefixed: true, onLogout: 'remove' },
  lastSalePoints: { prefixed: true, onLogout: 'remove' },

  // The store's own copies: logging out changes the states, and the store writes them again.
  AppState: { prefixed: false, onLogout: 'keep' },
  OrderState: { prefixed: false, onLogout: 'keep' },

  lastStart: { prefixed: false, onLogout: 'remove' }, // the hosting page reads it, too
  theme: { prefixed: false, onLogout: 'keep' }, // for the hosting page alone
  authRestriction: { prefixed: false, onLogout: 'remove' },
  codeTemplateHtml: { prefixed: false, onLogout: 'remove' },
  country: { prefixed: false, onLogout: 'keep' },
  cityId: { prefixed: false, onLogout: 'keep' },
  dayOfMonth: { prefixed: false, onLogout: 'keep' },
  countingDaysReceipt: { prefixed: false, onLogout: 'keep' },

  // Parameters of the page's address, for starts without a query.
  mobile_zelk_t: { prefixed: false, onLogout: 'remove' },
  mobile_zelk_o: { prefixed: false, onLogout: 'keep' },
  mobile_zelk_wexor_api_url: { prefixed: false, onLogout: 'keep' },
  mobile_zelk_p: { prefixed: false, onLogout: 'keep' },
  mobile_zelk_h: { prefixed: false, onLogout: 'keep' },
  mobile_zelk_port: { prefixed: false, onLogout: 'keep' },
  mobile_zelk_defp: { prefixed: false, onLogout: 'keep' },
  mobile_zelk_defh: { prefixed: false, onLogout: 'keep' },
  mobile_zelk_defport: { prefixed: false, onLogout: 'keep' },
} as const satisfies Record<string, StoredKey>;

type Name = keyof typeof StoredKeys;
/**
 * A key without the prefix. Only listed keys compile: one that is not listed would stay on the device after a logout.
 */
export type PlainKey = {
  [Key in Name]: (typeof StoredKeys)[Key]['prefixed'] extends true ? never : Key;
}[Name];
export type SettingsKey = (typeof AutoloadKeys)[number];
/** A key with the organisation's prefix. Only the services of this folder make such keys. */
export type PrefixedKey = string & { readonly isPrefixed: true };

export const behind = (prefix: string, key: string) => (prefix + key) as PrefixedKey;

/** The keys that the settings service holds in memory. */
export const AutoloadKeys = [
  'cart',
  'lastOrder',
  'isOrderUnanswered',
  'isOrderUntold',
  'isGiftUnanswered',
  'isRatingUnanswered',
  'isSignUpUnanswered',
  'last_order_payment_type',
  'token',
  'isClientBuyerLogin',
  'session',
  'previewToken',
  'isFirstEnter',
  'lastDeliveryAddresses',
  'lastSalePoints',
] as const;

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
