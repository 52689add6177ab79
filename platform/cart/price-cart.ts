import type { DeliveryZone, PromoCode } from '../brand/content';
import { everyModifier, pricedModifiers, type ModifiersRecord, type ProductRecord } from '../brand/products';

export type Quantities = Record<string, number>;

export interface ChosenModifiers {
  single?: Quantities;
  /** by modifier, or by group and then by modifier */
  groups?: Record<string, number | Quantities>;
}

export interface CartItem {
  id: string;
  count: number;
  /** The variant. */
  feature_id?: string;
  is_promotional?: boolean;
  modifiers?: ChosenModifiers;
  kit?: { groups?: Record<string, { id: string; modifiers?: ChosenModifiers }> };
}

export interface CartTerms {
  products: ProductRecord[];
  /** absent when the guest fetches the order */
  zone?: DeliveryZone;
  /** products that the guest has as presents, once for each present */
  presents: string[];
  balance: number;
  maxShareOfOrderPercent: number;
  /** the bonuses that the guest wants to spend; "max" for as many as may be spent */
  writeOff: number | 'max';
  /** off every order, in percent */
  standingDiscount?: number;
  promoCode?: { text: string; offer?: PromoCode; timesUsed: number; isFirstOrder: boolean };
}

export interface CartLine {
  product: ProductRecord;
  item: CartItem;
  amount: number;
  /** units that are presents: their price is in the amount, but nobody pays it */
  presents: number;
}

export interface PricedCart {
  lines: CartLine[];
  delivery?: number;
  /** goods, presents of a promo code and delivery, before anything is taken off */
  total: number;
  discount: number;
  maxWriteOff: number;
  writeOff: number;
  toPay: number;
  errors: string[];
  soldOut: string[];
  warnings: string[];
}

const money = (value: number) => Math.round(value * 100) / 100;
const sum = (values: number[]) => money(values.reduce((total, value) => total + value, 0));

/** Works out what a cart costs: goods with what was added to them, the promo code, delivery, then bonuses. */
export function priceCart(items: CartItem[], terms: CartTerms): PricedCart {
  const bought = boughtLines(items, terms);
  const goods = payable(bought);
  const refusal = promoRefusal(terms.promoCode, goods);
  const offer = refusal ? undefined : terms.promoCode?.offer;
  const lines = [...bought, ...promoPresent(offer, terms.products)];
  const { zone } = terms;
  const delivery = zone && lines.length ? (goods >= zone.freeFrom ? 0 : zone.price) : undefined;

  const total = sum([payable(lines), delivery ?? 0]);
  const standing = money((payable(lines) * (terms.standingDiscount ?? 0)) / 100);
  const discount = Math.min(total, sum([discountOf(offer, lines, delivery), standing]));
  const shareable = offer?.effect.type === 'freeDelivery' ? goods : Math.max(0, payable(lines) - discount);
  const maxWriteOff = Math.min(terms.balance, Math.floor((shareable * terms.maxShareOfOrderPercent) / 100));
  const writeOff = terms.writeOff === 'max' ? maxWriteOff : Math.min(terms.writeOff, maxWriteOff);

  return {
    lines,
    delivery,
    total,
    discount,
    maxWriteOff,
    writeOff,
    toPay: money(total - discount - writeOff),
    errors: [
      ...(zone && goods < zone.minOrder ? [`Минимальная сумма доставки: ${zone.minOrder} ₽`] : []),
      ...(refusal?.isError ? [refusal.text] : []),
    ],
    soldOut: bought
      .filter(({ product }) => !product.active)
      .map(({ product }) => `${product.name}: ${product.error_message}`),
    warnings: refusal && !refusal.isError ? [refusal.text] : [],
  };
}

function boughtLines(items: CartItem[], { products, presents }: CartTerms): CartLine[] {
  const presentsLeft = [...presents];
  return items.flatMap((item) => {
    const product = products.find(({ id }) => id === item.id);
    // What a promo code had added comes back with the cart; it is decided anew each time.
    if (!product || item.is_promotional || item.count <= 0) return [];
    let free = 0;
    while (free + 1 <= item.count && presentsLeft.includes(item.id)) {
      presentsLeft.splice(presentsLeft.indexOf(item.id), 1);
      free++;
    }
    return [{ product, item, amount: lineAmount(product, item), presents: free }];
  });
}

function promoPresent(offer: PromoCode | undefined, products: ProductRecord[]): CartLine[] {
  const product = products.find(({ id }) => offer?.effect.type === 'present' && id === offer.effect.product);
  if (!product) return [];
  const item = { id: product.id, count: 1, is_promotional: true };
  return [{ product, item, amount: product.price, presents: 0 }];
}

function payable(lines: CartLine[]): number {
  return sum(lines.map(({ amount, presents, product }) => amount - presents * product.price));
}

function lineAmount(product: ProductRecord, item: CartItem): number {
  const variant = product.features[item.feature_id ?? '']?.price_diff ?? 0;
  const extras = modifiersPrice(pricedModifiers(product), item.modifiers) + kitPrice(product, item);
  return money((product.price + variant + extras) * item.count);
}

function modifiersPrice(offered?: ModifiersRecord, chosen?: ChosenModifiers): number {
  const quantities = flatQuantities(chosen);
  return sum(everyModifier(offered).map(({ id, price = 0 }) => price * (quantities[id] ?? 0)));
}

function kitPrice({ kit }: ProductRecord, item: CartItem): number {
  return sum(
    Object.entries(item.kit?.groups ?? {}).map(([groupId, choice]) => {
      const group = kit?.groups.find(({ id }) => id === groupId);
      const chosen = group?.items.find(({ id }) => id === choice?.id);
      return modifiersPrice(chosen?.modifiers, choice?.modifiers);
    }),
  );
}

/** Every chosen modifier with its quantity, however deep the app has put it. */
export function flatQuantities(chosen: ChosenModifiers = {}): Quantities {
  const groups = Object.entries(chosen.groups ?? {}).flatMap(([id, value]) =>
    typeof value === 'number' ? [[id, value] as const] : Object.entries(value ?? {}),
  );
  const all = [...groups, ...Object.entries(chosen.single ?? {})];
  return Object.fromEntries(all.filter(([, quantity]) => quantity > 0));
}

/** The app tells an unknown, used or ended code from unmet terms by these very words. */
function promoRefusal(
  code: CartTerms['promoCode'],
  goods: number,
): { text: string; isError: boolean } | undefined {
  if (!code) return undefined;
  const { offer } = code;
  if (!offer || offer.effect.type === 'points') return { text: 'Промокод не найден', isError: true };
  if (code.timesUsed >= offer.usesPerGuest)
    return { text: 'Вы уже использовали этот промокод', isError: true };
  if (offer.firstOrderOnly && !code.isFirstOrder) {
    return { text: 'Промокод действует только на первый заказ', isError: false };
  }
  if (goods < offer.minOrder) return { text: `Промокод действует от ${offer.minOrder} ₽`, isError: false };
  return undefined;
}

function discountOf(offer: PromoCode | undefined, lines: CartLine[], delivery = 0): number {
  switch (offer?.effect.type) {
    case 'present':
      return payable(lines.filter(({ item }) => item.is_promotional));
    case 'amount':
      return offer.effect.roubles ?? 0;
    case 'percent': {
      const discounted = lines.filter(({ product }) => product.category_id === offer.effect.category);
      return money((payable(discounted) * (offer.effect.percent ?? 0)) / 100);
    }
    case 'freeDelivery':
      return delivery;
    default:
      return 0;
  }
}
