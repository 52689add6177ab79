import type { DeliveryZone, PromoCode } from '../brand/content';
import { everyModifier, type ModifiersRecord, type ProductRecord } from '../brand/products';

export type Quantities = Record<string, number>;

export interface ChosenModifiers {
  single?: Quantities;
  /** by modifier, or by group and then by modifier */
  groups?: Record<string, number | Quantities>;
}

export interface CartItem {
  id: string;
  count: number;
  is_promotional?: boolean;
  modifiers?: ChosenModifiers;
  kit?: { groups?: Record<string, { id: string; modifiers?: ChosenModifiers }> };
}

export interface CartTerms {
  products: ProductRecord[];
  /** absent when the guest fetches the order */
  zone?: DeliveryZone;
  balance: number;
  maxShareOfOrderPercent: number;
  /** the bonuses that the guest wants to spend; "max" for as many as may be spent */
  writeOff: number | 'max';
  promoCode?: { text: string; offer?: PromoCode; timesUsed: number; isFirstOrder: boolean };
}

export interface CartLine {
  product: ProductRecord;
  item: CartItem;
  amount: number;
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
  warnings: string[];
}

const money = (value: number) => Math.round(value * 100) / 100;
const sum = (values: number[]) => money(values.reduce((total, value) => total + value, 0));

/** Works out what a cart costs: goods with what was added to them, the promo code, delivery, then bonuses. */
export function priceCart(items: CartItem[], terms: CartTerms): PricedCart {
  const errors: string[] = [];
  const warnings: string[] = [];
  const lines = items
    .filter((item) => !item.is_promotional)
    .flatMap((item) => {
      const product = terms.products.find(({ id }) => id === item.id);
      return product && item.count > 0 ? [{ product, item, amount: lineAmount(product, item) }] : [];
    });
  const goods = sum(lines.map(({ amount }) => amount));

  const { zone } = terms;
  const delivery = zone && goods > 0 ? (goods >= zone.freeFrom ? 0 : zone.price) : undefined;
  if (zone && goods < zone.minOrder) errors.push(`Минимальная сумма доставки: ${zone.minOrder} ₽`);
  for (const { product } of lines.filter((line) => !line.product.active)) {
    errors.push(`${product.name}: ${product.error_message}`);
  }

  const refusal = promoRefusal(terms.promoCode, goods);
  if (refusal?.isError) errors.push(refusal.text);
  else if (refusal) warnings.push(refusal.text);
  const offer = refusal ? undefined : terms.promoCode?.offer;
  const present = terms.products.find(
    ({ id }) => offer?.effect.type === 'present' && id === offer.effect.product,
  );
  if (present) {
    lines.push({
      product: present,
      item: { id: present.id, count: 1, is_promotional: true },
      amount: present.price,
    });
  }
  const discount = Math.min(
    goods + (present?.price ?? 0) + (delivery ?? 0),
    discountOf(offer, lines, present, delivery),
  );

  const payableGoods = Math.max(0, money(goods + (present?.price ?? 0) - discount));
  const maxWriteOff = Math.min(
    terms.balance,
    Math.floor((payableGoods * terms.maxShareOfOrderPercent) / 100),
  );
  const writeOff = terms.writeOff === 'max' ? maxWriteOff : Math.min(terms.writeOff, maxWriteOff);
  const total = sum([goods, present?.price ?? 0, delivery ?? 0]);
  return {
    lines,
    delivery,
    total,
    discount,
    maxWriteOff,
    writeOff,
    toPay: money(total - discount - writeOff),
    errors,
    warnings,
  };
}

function lineAmount(product: ProductRecord, item: CartItem): number {
  return money(
    (product.price + modifiersPrice(product.modifiers, item.modifiers) + kitPrice(product, item)) *
      item.count,
  );
}

function modifiersPrice(offered?: ModifiersRecord, chosen?: ChosenModifiers): number {
  const quantities = flatQuantities(chosen);
  return sum(everyModifier(offered).map(({ id, price }) => price * (quantities[id] ?? 0)));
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

function discountOf(
  offer: PromoCode | undefined,
  lines: CartLine[],
  present: ProductRecord | undefined,
  delivery = 0,
): number {
  switch (offer?.effect.type) {
    case 'present':
      return present?.price ?? 0;
    case 'amount':
      return offer.effect.roubles ?? 0;
    case 'percent': {
      const discounted = lines.filter(({ product }) => product.category_id === offer.effect.category);
      return money((sum(discounted.map(({ amount }) => amount)) * (offer.effect.percent ?? 0)) / 100);
    }
    case 'freeDelivery':
      return delivery;
    default:
      return 0;
  }
}
