import { content } from '../brand/content';
import { productsHere } from '../brand/local-menu';
import {
  pricedModifiers,
  SERVICE_TYPE,
  type ModifiersRecord,
  type PictureAddress,
  type ProductRecord,
} from '../brand/products';
import { zoneOf } from '../brand/sale-points';
import {
  flatQuantities,
  priceCart,
  type CartItem,
  type CartLine,
  type PricedCart,
  type Quantities,
} from '../cart/price-cart';
import { buyer, pictures, type Call, type Endpoints } from '../endpoint';
import { balance } from '../guests';

export interface CartBody {
  items: CartItem[];
  writeOffType: 'fix' | 'max';
  writeOffBonus: number;
  promocodeText: string;
}

const SLIDER_OPTIONS = { slides_per_view: '2', slides_offset: '50', space_between: '8', free_mode: true };
const ADD_TO_ORDER = ['mors', 'pirozhki', 'doughnut', 'orange-juice', 'baguette'];
const TEASERS_FROM = 3000;

export const cart: Endpoints = {
  'shop-calc-cart': (call: Call<CartBody>) => {
    const guest = buyer(call);
    const priced = pricedCart(call);
    const lines = priced.lines.map(lineRecord);
    const errors = [...priced.errors, ...(call.today ? [] : priced.soldOut)];
    return {
      // The charge has no fixed place among the lines.
      items: [...lines.slice(0, 1), ...deliveryRecord(priced), ...lines.slice(1)],
      buyer_name: guest.profile.name,
      buyer_phone: guest.profile.phone,
      canOrder: priced.lines.length > 0 && !errors.length,
      purchaseAmount: priced.total,
      paymentAmount: priced.toPay,
      discountKorvala: priced.discount,
      maxWriteOffBonus: priced.maxWriteOff,
      writeOffBonus: priced.writeOff,
      errorMessages: errors,
      warningMessages: priced.warnings,
      blocks: [...addToOrder(priced, productsHere(call)), ...teasers(priced, pictures(call.origin))],
    };
  },
};

/** The guest's cart at today's terms, as the order values that the device has set ask for it. */
export function pricedCart(call: Call<CartBody>): PricedCart {
  const guest = buyer(call);
  const { body, device } = call;
  const address = guest.addresses.find(({ id }) => id === device.order.address_id);
  const code = body.promocodeText?.trim().toUpperCase();
  return priceCart(body.items, {
    products: productsHere(call),
    zone: device.order.type === 'delivery' && address ? zoneOf(address) : undefined,
    presents: guest.presents.filter(({ channel }) => channel !== 2).map(({ productId }) => productId),
    balance: balance(guest),
    maxShareOfOrderPercent: content.loyalty.maxShareOfOrderPercent,
    standingDiscount: call.today?.discount,
    writeOff: body.writeOffType === 'max' ? 'max' : Number(body.writeOffBonus ?? 0),
    promoCode: code
      ? {
          text: code,
          offer: content.loyalty.promoCodes.find((offer) => offer.code === code),
          timesUsed: guest.usedPromoCodes.filter((used) => used === code).length,
          isFirstOrder: !guest.purchases.some(({ orderId }) => orderId),
        }
      : undefined,
  });
}

function lineRecord({ product, item, amount }: CartLine): object {
  const chosen = flatQuantities(item.modifiers);
  return {
    count: item.count,
    amount,
    product: {
      ...product,
      is_active: product.active,
      has_error: !product.active,
      is_promotional: !!item.is_promotional,
      is_promocode_item: !!item.is_promotional,
      modifiers: pricedModifiers(product),
      modifiers_info: chosenInfo(chosen, product.modifiers),
      features: pricedVariant(product.features, item.feature_id),
      ...(item.kit ? { kit_info: kitInfo(item) } : {}),
    },
  };
}

/** The priced variant is marked as the default one. */
function pricedVariant(features: ProductRecord['features'], id = ''): ProductRecord['features'] {
  if (!features[id]) return features;
  const marked = Object.values(features).map((feature) => ({
    ...feature,
    is_default: feature.feature_id === id,
  }));
  return Object.fromEntries(marked.map((feature) => [feature.feature_id, feature]));
}

/** Cart lines carry what was chosen where catalogue products carry names and prices. */
function chosenInfo(
  chosen: Quantities,
  offered?: ModifiersRecord,
): { single: Quantities; groups: Quantities } {
  const singleIds = offered?.single.map(({ id }) => id) ?? [];
  const entries = Object.entries(chosen);
  return {
    single: Object.fromEntries(entries.filter(([id]) => singleIds.includes(id))),
    groups: Object.fromEntries(entries.filter(([id]) => !singleIds.includes(id))),
  };
}

function kitInfo({ kit }: CartItem): object {
  return {
    groups: Object.fromEntries(
      Object.entries(kit?.groups ?? {}).flatMap(([groupId, choice]) => {
        if (!choice?.id) return [];
        const { single = {}, groups } = choice.modifiers ?? {};
        return [
          [groupId, { id: choice.id, modifiers: { single, groups: flatQuantities({ groups }) } }] as const,
        ];
      }),
    ),
  };
}

function deliveryRecord({ delivery }: PricedCart): object[] {
  if (delivery === undefined) return [];
  const product = {
    id: 'delivery',
    external_id: 'sd-delivery',
    type: SERVICE_TYPE,
    name: 'Доставка',
    price: delivery,
    is_active: true,
    has_error: false,
    quantity_increment: 1,
    features: {},
  };
  return [{ count: 1, amount: delivery, product }];
}

function addToOrder({ lines }: PricedCart, menu: ProductRecord[]): object[] {
  const inCart = lines.map(({ product }) => product.id);
  return [
    {
      id: 'add-to-order',
      slider_options: SLIDER_OPTIONS,
      style: {},
      cashbox_products: menu
        .filter(({ id }) => ADD_TO_ORDER.includes(id) && !inCart.includes(id))
        .map(({ id, name, price, images_url }) => {
          return { id, name, price, images_url };
        }),
    },
  ];
}

/** A large cart also gets a block of bare pictures. */
function teasers({ total }: PricedCart, picture: PictureAddress): object[] {
  if (total < TEASERS_FROM) return [];
  const slider_content = ['medovik', 'tart', 'tiramisu'].map((id) => ({
    file: picture(`${id}.svg`),
    action_params: id,
    image_width: 200,
    image_height: 200,
  }));
  return [{ id: 'teasers', slider_options: SLIDER_OPTIONS, style: {}, slider_content }];
}
