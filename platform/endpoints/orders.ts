import { content } from '../brand/content';
import { addMinutes, dateText } from '../brand/dates';
import { allProducts } from '../brand/products';
import { flatQuantities, type CartLine, type PricedCart } from '../cart/price-cart';
import { buyer, pictures, Refusal, type Call, type Endpoints } from '../endpoint';
import { addPoints, spendPoints, type Guest, type Purchase, type PurchaseLine } from '../guests';
import { levelOf } from '../loyalty';
import { pricedCart, type CartBody } from './cart';

interface OrderBody extends Omit<CartBody, 'writeOffBonus'> {
  write_off_bonus: number;
  payment_type: string;
  date: string | null;
  card_id?: string;
  allowCardBinding: boolean;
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
    const cart = pricedCart({ ...call, body: { ...body, writeOffBonus: body.write_off_bonus } });
    if (cart.errors.length) throw new Refusal(cart.errors.join('<br>'));
    const purchase = newPurchase(call, cart);
    const place = () => settle(guest, purchase, cart, body.promocodeText);

    const reply = {
      order_id: purchase.orderId,
      order_code: purchase.orderCode,
      payment_amount: cart.toPay,
      discount_korvala: cart.discount,
      write_off_bonus: cart.writeOff,
      shipping_date: dateText(purchase.readyAt),
    };
    const paysOnline = body.payment_type === ONLINE_PAYMENT && !body.card_id;
    if (device.table && !paysOnline) device.table.orderId = purchase.orderId;
    if (!paysOnline) {
      place();
      return reply;
    }
    const payment_id = `payment-${memory.nextNumber()}`;
    memory.payments.set(payment_id, {
      status: 0,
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
    const { body } = call;
    const guest = buyer(call);
    const open = guest.purchases.find(({ orderId }) => orderId === body.order_id);
    if (!open) throw new Refusal('Заказ не найден');
    const cart = pricedCart({ ...call, body: { ...body, writeOffBonus: body.write_off_bonus } });
    settle(guest, undefined, cart, body.promocodeText);
    open.lines.push(...cart.lines.map(purchaseLine));
    open.paid += cart.toPay;
    return { order_id: body.order_id };
  },

  'copy-order': (call: Call<{ order_id: string }>) => {
    const purchase = buyer(call).purchases.find(({ orderId }) => orderId === call.body.order_id);
    if (!purchase) throw new Refusal('Заказ не найден');
    const products = allProducts(pictures(call.origin));
    const lines = purchase.lines.map((line) => ({
      line,
      product: products.find(({ id }) => id === line.id),
    }));
    return {
      cart: lines
        .filter(({ product }) => product?.active)
        .map(({ line, product }) => ({
          product,
          feature_id: Object.values(product?.features ?? {}).find((f) => f.is_default)?.feature_id ?? '',
          count: line.count,
          modifiers: { single: {}, groups: line.modifiers },
        })),
      skippedProducts: lines.filter(({ product }) => !product?.active).map(({ line }) => line),
    };
  },
};

function newPurchase(call: Call<OrderBody>, cart: PricedCart): Purchase {
  const { memory, device, body } = call;
  const guest = buyer(call);
  const number = memory.nextNumber();
  const date = memory.now();
  const isDelivery = device.order.type === 'delivery';
  const soonest = addMinutes(date, isDelivery ? DELIVERY_MINUTES : COOKING_MINUTES);
  const goods = cart.toPay - (cart.delivery ?? 0);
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
    earned: Math.max(0, Math.round((goods * levelOf(guest).percent) / 100)),
    paid: cart.toPay,
    salePointId: body.physical_sale_point_id ?? content.cafe.salePoints[0].id,
    address: isDelivery ? guest.addresses.find(({ id }) => id === device.order.address_id) : undefined,
  };
}

/** What an order changes for its buyer: history, bonuses, stamps, presents and promo codes. */
function settle(guest: Guest, purchase: Purchase | undefined, cart: PricedCart, promoCode: string): void {
  const date = purchase?.date ?? new Date();
  if (purchase) guest.purchases.unshift(purchase);
  spendPoints(guest, date, cart.writeOff);
  addPoints(guest, date, purchase?.earned ?? 0, 'accumulated');
  if (cart.discount && promoCode) guest.usedPromoCodes.push(promoCode.trim().toUpperCase());
  for (const { product, presents } of cart.lines) {
    for (let taken = 0; taken < presents; taken++) {
      guest.presents.splice(
        guest.presents.findIndex(({ productId }) => productId === product.id),
        1,
      );
    }
  }
  collectStamps(guest, cart, date);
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
