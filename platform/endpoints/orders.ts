import { content } from '../brand/content';
import { addMinutes, dateText } from '../brand/dates';
import { productsHere } from '../brand/local-menu';
import { type ModifierRecord, type ProductRecord } from '../brand/products';
import { belongsTo, kitchenOf } from '../brand/sale-points';
import { shopSettings } from '../brand/settings';
import { flatQuantities, type CartLine, type PricedCart } from '../cart/price-cart';
import { buyer, pictures, Refusal, type Call, type Endpoints } from '../endpoint';
import { addPoints, spendPoints, type Guest, type Purchase, type PurchaseLine } from '../guests';
import { levelOf } from '../loyalty';
import type { Device } from '../memory';
import { pricedCart, type CartBody } from './cart';
import { salePoint } from './places';

interface OrderBody extends Omit<CartBody, 'writeOffBonus'> {
  write_off_bonus: number;
  payment_type: string;
  date: string | null;
  card_id?: string;
  allowCardBinding: boolean;
  brand_id?: string | null;
  physical_sale_point_id?: string | null;
}

const ORDER_TYPES: Record<string, number> = {
  delivery: 10,
  takeaway: 20,
  preorder: 30,
  booking: 40,
  in_institution: 50,
};
const DELIVERY_MINUTES = 45;
const COOKING_MINUTES = 15;
const ONLINE_PAYMENT = '200';

export const orders: Endpoints = {
  'shop-place-order': (call: Call<OrderBody>) => {
    const guest = buyer(call);
    const { body, memory, device, bankOrigin } = call;
    requirePlace(call);
    const cart = orderedCart(call);
    const purchase = newPurchase(call, cart);
    const place = () => {
      settle(call, cart);
      guest.purchases.unshift(purchase);
      if (device.table) delete device.table.unpaid;
    };
    // A table has its order from now on, paid or not.
    if (device.table) Object.assign(device.table, { orderId: purchase.orderId, unpaid: purchase });

    const reply = {
      order_id: purchase.orderId,
      order_code: purchase.orderCode,
      payment_amount: cart.toPay,
      discount_korvala: cart.discount,
      write_off_bonus: cart.writeOff,
      shipping_date: dateText(purchase.readyAt),
    };
    if (body.payment_type !== ONLINE_PAYMENT || body.card_id || isOnBill(call)) {
      place();
      return reply;
    }
    const payment_id = `payment-${memory.nextNumber()}`;
    memory.payments.set(payment_id, {
      status: 1,
      amount: cart.toPay,
      title: `Заказ ${purchase.orderCode}`,
      paid: (card) => {
        place();
        if (body.allowCardBinding) guest.cards.push(card);
      },
    });
    return { ...reply, continue_payment: true, payment_id, payment_url: `${bankOrigin}/pay/${payment_id}` };
  },

  'shop-edit-order': (call: Call<OrderBody & { order_id: string }>) => {
    const order = orderOf(call);
    if (order.orderId !== call.device.table?.orderId)
      throw new Refusal('Этот заказ не открыт за вашим столиком');
    const cart = orderedCart(call);
    order.earned += earnedFor(call, cart);
    settle(call, cart);
    order.lines.push(...cart.lines.map(purchaseLine));
    order.paid += cart.toPay;
    return { order_id: order.orderId };
  },

  'copy-order': (call: Call<{ order_id: string }>) => {
    const products = productsHere(call);
    const cart = [];
    const skippedProducts = [];
    for (const line of orderOf(call).lines) {
      const product = products.find(({ id }) => id === line.id);
      // What a set was made of is not part of an old order, so a guest has to choose it anew.
      if (!product?.active || product.kit) skippedProducts.push(line);
      else cart.push(repeatedLine(product, line));
    }
    return { cart, skippedProducts };
  },
};

/** The order that the app names, one of the guest's own. */
export function orderOf(call: Call<{ order_id: string }>): Purchase {
  buyer(call);
  const order = findOrder(call.device, call.body.order_id);
  if (!order) throw new Refusal('Заказ не найден');
  return order;
}

export function findOrder({ guest, table }: Device, id: string): Purchase | undefined {
  return [table?.unpaid, ...(guest?.purchases ?? [])].find((order) => order?.orderId === id);
}

/**
 * An order is brought to an address or to a table, or fetched from a sale point. A café cooks for its own brand and city
 * only, and brings orders only to the addresses around it.
 */
function requirePlace(call: Call<OrderBody>): void {
  const { order, table } = call.device;
  const { brand_id, physical_sale_point_id: salePointId } = call.body;
  if (order.type === 'delivery') {
    const address = buyer(call).addresses.find(({ id }) => id === order.address_id);
    if (!address) throw new Refusal('Укажите адрес доставки');
    if (salePointId && salePointId !== kitchenOf(address, brand_id))
      throw new Refusal('Это кафе не привозит сюда такие заказы');
  } else if (!table) {
    if (!salePointId) throw new Refusal('Выберите, где заберёте заказ');
    if (!belongsTo(salePoint(call, salePointId), { brand_id, city_id: order.city_id }))
      throw new Refusal('Это кафе не готовит такие заказы');
  }
}

/** At a table the waiter is paid for all orders at once, unless the café has each one paid by itself. */
function isOnBill({ device, origin }: Call<OrderBody>): boolean {
  const { is_add_order_allow } = shopSettings(pictures(origin)) as { is_add_order_allow: boolean };
  return !!device.table && is_add_order_allow;
}

function orderedCart(call: Call<OrderBody>): PricedCart {
  const cart = pricedCart({ ...call, body: { ...call.body, writeOffBonus: call.body.write_off_bonus } });
  if (!cart.lines.length) throw new Refusal('Корзина пуста');
  const errors = [...cart.errors, ...cart.soldOut];
  if (errors.length) throw new Refusal(errors.join('<br>'));
  return cart;
}

function repeatedLine(product: ProductRecord, { count, modifiers: chosen }: PurchaseLine): object {
  const ofThese = (modifiers: ModifierRecord[]) =>
    Object.fromEntries(modifiers.map(({ id }) => [id, chosen[id] ?? 0] as const));
  const { single = [], groups = [] } = product.modifiers ?? {};
  return {
    product,
    count,
    feature_id: Object.values(product.features).find((feature) => feature.is_default)?.feature_id ?? '',
    modifiers: {
      single: ofThese(single),
      groups: Object.fromEntries(groups.map((group) => [group.id, ofThese(group.modifiers)] as const)),
    },
  };
}

function newPurchase(call: Call<OrderBody>, cart: PricedCart): Purchase {
  const { memory, device, body } = call;
  const guest = buyer(call);
  const number = memory.nextNumber();
  const date = memory.now();
  const isDelivery = device.order.type === 'delivery';
  const soonest = addMinutes(date, isDelivery ? DELIVERY_MINUTES : COOKING_MINUTES);
  return {
    id: `purchase-${number}`,
    orderId: `order-${number}`,
    orderCode: `A-${number}`,
    orderType: ORDER_TYPES[device.order.type ?? ''] ?? ORDER_TYPES['takeaway'],
    date,
    readyAt: body.date ? new Date(body.date) : soonest,
    lines: cart.lines.map(purchaseLine),
    delivery: cart.delivery ?? 0,
    discount: cart.discount,
    writtenOff: cart.writeOff,
    earned: earnedFor(call, cart),
    paid: cart.toPay,
    salePointId: body.physical_sale_point_id ?? content.cafe.salePoints[0].id,
    address: isDelivery ? guest.addresses.find(({ id }) => id === device.order.address_id) : undefined,
  };
}

/** Goods earn bonuses by the guest's level; what they were paid with in bonuses does not. */
function earnedFor(call: Call<OrderBody>, { toPay, delivery = 0 }: PricedCart): number {
  return Math.max(0, Math.round(((toPay - delivery) * levelOf(buyer(call)).percent) / 100));
}

/** What an order changes for its buyer beside the history: bonuses, stamps, presents and promo codes. */
function settle(call: Call<OrderBody>, cart: PricedCart): void {
  const guest = buyer(call);
  const now = call.memory.now();
  const earned = earnedFor(call, cart);
  spendPoints(guest, now, cart.writeOff);
  addPoints(guest, now, earned, 'accumulated');
  if (cart.discount) guest.usedPromoCodes.push(call.body.promocodeText.trim().toUpperCase());
  for (const { product, presents } of cart.lines) {
    for (let taken = 0; taken < presents; taken++) {
      guest.presents.splice(
        guest.presents.findIndex(({ productId }) => productId === product.id),
        1,
      );
    }
  }
  collectStamps(guest, cart, now);
}

function collectStamps(guest: Guest, { lines }: PricedCart, date: Date): void {
  const card = content.loyalty.stampCard;
  const cups = lines.filter(({ product }) => product.category_id === card.category);
  guest.stamps += cups.reduce((total, { item, presents }) => total + item.count - presents, 0);
  for (; guest.stamps >= card.stamps; guest.stamps -= card.stamps) {
    guest.presents.push({
      id: `stamps-${guest.presents.length}`,
      productId: card.present,
      channel: 0,
      expiresAt: addMinutes(date, card.liveDays * 24 * 60),
    });
  }
}

function purchaseLine({ product, item, amount }: CartLine): PurchaseLine {
  const isWeighed = product.price_unit === 'г';
  const kilograms = (product.price_factor * item.count) / 1000;
  return {
    id: product.id,
    name: product.name,
    picture: product.image_url.split('/').pop() ?? '',
    count: item.count,
    modifiers: flatQuantities(item.modifiers),
    unit_type: isWeighed ? 'weight' : 'piece',
    quantity: isWeighed ? kilograms : item.count,
    price: Math.round(amount / (isWeighed ? kilograms : item.count)),
    amount,
  };
}
