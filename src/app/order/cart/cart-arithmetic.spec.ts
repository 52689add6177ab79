/*
 * Checks the arithmetic of the cart as a chain of pure functions, with no Angular services and no
 * server. Items go through addUnits or removeUnits, which change only units, choices and server
 * amounts. sumCart then works out the sums, and the results are read as cart lines, as page rows
 * or as request items. Replies of the server are imitated by items with fromCart set, or are
 * passed through itemsOfReply first. Most expected sums are small multiples of a product that
 * costs 100, so a wrong price, count or leftover amount shows up as a different total.
 */
import type { Cart, CartProductRecord } from '../../core/order-records';
import type { CalcedProduct } from '../../core/server';
import type { AddCartItem, CartProducts, RemoveCartItem } from './cart';
import { addUnits, removeUnits } from './cart-lines';
import {
  itemsOfReply,
  modifierPricesOf,
  prepareKitAfterRemote,
  prepareModifiersAfterRemote,
} from './cart-reply';
import { cartRows, requestItems, requestItemsOfRows } from './cart-request';
import { sumCart } from './cart-sums';

/**
 * One price is text and the other a number, so the sums below hold only if both are read as
 * numbers.
 */
const prices = { cheese: { price: '30' }, small: { price: 20 } };
const variant = (feature_id: string, price_diff = 0, is_default = false) => ({
  feature_id,
  price_diff,
  is_default,
});

/**
 * Needed before any sum is checked: addUnits writes a sum of 0 for the variant it touches, and
 * removeUnits leaves the old sums in place. The zeros passed in are only starting values, to be
 * replaced by the calculated ones.
 */
function sumOf(products: CartProducts): Cart {
  return sumCart({ products, count: 0, sum: 0 }, prices);
}
const cartOf = (...items: AddCartItem[]) => sumOf(addUnits({}, items));
/**
 * The defaults apply only to fields that are left out, so a test names just what matters to it.
 * All other fields, such as amount or features, go through unchanged.
 */
const tea = ({
  id = 'tea',
  name = 'Чай',
  price = 100,
  ...more
}: Partial<CartProductRecord> = {}): CartProductRecord => ({ id, name, price, ...more });

// Modifiers are charged per unit: 2 × (100 + 30 + 20) = 300. The modifier "unknown" has no price
// and adds nothing, and "big" is offered but has a count of 0. The modifiers' own sum stays at 50,
// that of a single unit.
it('prices a line of 2 units at 100 with modifiers of 30 and 20 at 300', () => {
  const modifiers = { single: { cheese: 1, unknown: 1 }, groups: { size: { small: 1, big: 0 } } };
  const cart = cartOf({ product: tea(), count: 2, modifiers });
  expect(cart).toMatchObject({ sum: 300, count: 2 });
  expect(cart.products['tea'].modifiers?.sum).toBe(50);
});

// The columns after the product are the counts added one after another, then the expected units of
// the line and the expected steps of the cart. An undefined count means one step. With a least
// quantity of 3 the first tap gives max(1, 3) = 3 and the second 3 + 1 = 4. Tenths need the
// rounding in addUnits, because 0.2 + 0.1 is not exactly 0.3 in floating point. An increment of
// '0' counts as a step of 1.
it.each<[string, Partial<CartProductRecord>, (number | undefined)[], number, number]>([
  ['tenths stay exact', { quantity_increment: '0.1' }, [0.1, 0.1, 0.1], 0.3, 3],
  ['a tap takes one step', { quantity_increment: '0.5' }, [undefined], 0.5, 1],
  ['the first units reach the least quantity', { quantity_min: 3 }, [undefined, undefined], 4, 4],
  ['a price text is a number', { price: '100.50', quantity_increment: '0' }, [undefined], 1, 1],
])('counts units: %s', (_case, product, adds, units, steps) => {
  const cart = cartOf(...adds.map((count) => ({ product: tea(product), count })));
  // The two counts differ in kind: a line counts units, while the cart counts steps, so 0.5 units
  // at a step of 0.5 are 1.
  expect([cart.products['tea'].count, cart.count]).toEqual([units, steps]);
});

// Each line is divided by its own step before adding: 2 / 1 + 1.5 / 0.5 + 1 / 0.25 = 2 + 3 + 4 =
// 9.
it('counts the steps of the whole cart', () => {
  const items = [
    [1, 2],
    [0.5, 1.5],
    [0.25, 1],
  ].map(([quantity_increment, count], id) => ({
    product: tea({ id: `tea${id}`, quantity_increment }),
    count,
  }));
  expect(cartOf(...items).count).toBe(9);
});

it('replaces a charge by the next one, but keeps all that the server asks for, and a promotion beside the bought product with the latest quantity', () => {
  const service = (id: string) => ({ product: tea({ id, type: 3 }) });
  expect(Object.keys(cartOf(service('courier'), service('drone')).products)).toEqual(['drone']);
  const priced = ['courier', 'box'].map((id) => ({ ...service(id), fromCart: true }));
  // With fromCart, addUnits skips the removal of other charges, so both survive.
  expect(Object.keys(cartOf(...priced).products)).toEqual(['courier', 'box']);
  const promo = tea({ is_promotional: true });
  // A promotion has a key of its own, so the bought tea keeps its count of 1. Its second addition
  // starts from an empty line instead of adding to the first, which gives 1 and not 3.
  const { products } = cartOf({ product: tea() }, { product: promo, count: 2 }, { product: promo, count: 1 });
  expect([products['tea'].count, products['teapromo'].count]).toEqual([1, 1]);
});

// The columns are the product's fields, the units at the start, the removal and the units left.
// Taking 1 from 3 leaves 2, which is below a least quantity of 3, so the result is 0. Taking 5
// from 2, or 1 from 0.5, would go negative and also ends at 0.
it.each<[string, Partial<CartProductRecord>, number, Omit<RemoveCartItem, 'product'>, number]>([
  ['one step', {}, 3, {}, 2],
  ['no more than there is', {}, 2, { count: 5 }, 0],
  ['the whole line below the least quantity', { quantity_min: 3 }, 3, {}, 0],
  ['nothing below 0 for a line of less than a step', { quantity_increment: 1 }, 0.5, {}, 0],
])('removes %s', (_case, more, count, removal, left) => {
  const product = tea(more);
  const cart = sumOf(removeUnits(cartOf({ product, count }).products, { product, ...removal }));
  // removeUnits keeps an emptied variant with a count of 0, and the line may be gone once the sums
  // are made. A missing line therefore counts as 0 here.
  expect(cart.products['tea']?.count ?? 0).toBe(left);
  expect(cart.sum).toBe(left * 100);
});

// Without a feature the removal aims at the default "s", which is not in the cart, so the units
// come from the others in turn. One unit empties "m" and leaves "l" at 100 + 20 = 120. With 7, the
// first round takes both units and leaves 5 open; the second round takes nothing, which ends the
// loop.
it('takes one unit out of the variants in the cart when the default one is not among them', () => {
  const product = tea({ features: { s: variant('s', 0, true), m: variant('m', 10), l: variant('l', 20) } });
  const { products } = cartOf({ product, feature: variant('m', 10) }, { product, feature: variant('l', 20) });
  expect(sumOf(removeUnits(products, { product }))).toMatchObject({ count: 1, sum: 120 });
  expect(sumOf(removeUnits(products, { product, count: 7 })).products).toEqual({});
});

describe('what the server says that a line costs', () => {
  // The amount is what the server asks for all units of the item together, not for one: 150 for 2
  // units, where the price alone would give 200.
  const priced = (amount: number, count: number): AddCartItem => ({
    product: tea({ amount }),
    count,
    fromCart: true,
  });

  // Adding or removing without fromCart ignores the amount on the product and clears those of the
  // variants. The sums then follow from the price again: 3 × 100 = 300 after adding a unit, 1 ×
  // 100 = 100 after removing one.
  it('holds until the units change, also when the row of the cart page hands the old amount back', () => {
    const { products, sum } = cartOf(priced(150, 2));
    expect(sum).toBe(150);
    const [{ product }] = cartRows(products);
    expect(sumOf(addUnits(products, [{ product }])).sum).toBe(300);
    expect(sumOf(removeUnits(products, { product })).sum).toBe(100);
  });

  it('is the sum of both for a product that it lists twice', () => {
    // Both items fall on the same variant, so their units add up to 3 and their amounts to 150 +
    // 0.
    expect(cartOf(priced(150, 2), priced(0, 1))).toMatchObject({ sum: 150, count: 3 });
  });

  it('may be nothing: the line says so, but its cart is no empty one', () => {
    const { products, sum } = cartOf(priced(0, 2));
    // An amount of 0 is a real answer, not a missing one, so the row shows 0. The total of a cart
    // in which everything is free is expected to be that of the prices, 2 × 100.
    expect([cartRows(products)[0].sum, sum]).toEqual([0, 200]);
  });
});

describe('two sizes of one dish', () => {
  const small = variant('small', 0, true);
  const large = variant('large', 200);
  /** The server marks the size that it has priced. */
  const pizza = (own?: string, more: Partial<CartProductRecord> = {}) =>
    tea({
      price: '400.00',
      features: {
        small: { ...small, is_default: own !== 'large' },
        large: { ...large, is_default: own === 'large' },
      },
      ...more,
    });
  const ordered: AddCartItem[] = [
    { product: pizza(), feature: small },
    { product: pizza(), feature: large, count: 2 },
  ];
  // These items name no feature, as the size comes from the variant marked as default in each
  // product. The index gives the counts 1 and 2, matching the order above. An amount that is left
  // out is undefined, so the price decides.
  const answered = (...amounts: (number | undefined)[]): AddCartItem[] =>
    ['small', 'large'].map((size, index) => ({
      product: pizza(size, { amount: amounts[index] }),
      count: index + 1,
      fromCart: true,
    }));
  const oneMore = { product: pizza(), feature: small };
  const cheese = { single: { cheese: 1 } };
  const kit = { groups: { drink: { id: 'cola' } } };

  // By price, one small costs 400 and two large cost 2 × (400 + 200) = 1200; cheese adds 30 to
  // each unit. In the last case the further small pizza clears the amounts of both sizes, so 390
  // and 1100 give way to 2 × 400 = 800 and 1200.
  it.each<[string, AddCartItem[], number[]]>([
    ['before the server has priced them', ordered, [400, 1200]],
    ['with a modifier', ordered.map((item) => ({ ...item, modifiers: cheese })), [430, 1260]],
    ['in a set', ordered.map((item) => ({ ...item, kit })), [400, 1200]],
    ['as the server prices them', answered(400, 1200), [400, 1200]],
    ['with a discount for one of them', answered(400, 900), [400, 900]],
    ['with one of them for nothing', answered(0, 1200), [0, 1200]],
    ['where the server names no amounts', answered(), [400, 1200]],
    ['with one more since', [...answered(390, 1100), oneMore], [800, 1200]],
  ])('cost what each of them costs: %s', (_case, items, sums) => {
    const cart = cartOf(...items);
    const total = sums[0] + sums[1];
    expect(cartRows(cart.products).map(({ sum }) => sum)).toEqual(sums);
    expect([cart.products['tea'].sum, cart.sum]).toEqual([total, total]);
    // Both sizes share one line in the cart, but each must reach the server as an item of its own.
    expect(requestItems(cart.products)).toMatchObject([
      { feature_id: 'small' },
      { feature_id: 'large', count: 2 },
    ]);
  });

  it('do not each cost the amount of both, which carts of earlier versions have on the line', () => {
    const old = JSON.stringify({ ...cartOf(...ordered).products['tea'], amount: 1600 });
    // An amount on the line itself must be ignored. Applied to each size it would give 2 × 1600 =
    // 3200 instead of 400 + 1200.
    expect(sumOf({ tea: JSON.parse(old) }).sum).toBe(1600);
  });

  it('keep their size, although the server marks another one as the default', () => {
    const { products } = cartOf(ordered[1]);
    const reply = [{ product: pizza('small') as CalcedProduct, amount: 1200, count: 2 }];
    // The lines are built from nothing, so the large size can only come from the previous lines
    // that itemsOfReply is given.
    expect(requestItems(addUnits({}, itemsOfReply(reply, products)))).toMatchObject([
      { feature_id: 'large' },
    ]);
  });

  it('lose only the units that are taken out', () => {
    const { products } = cartOf(...answered(400, 1200));
    // One of two large pizzas goes, which leaves 1 × 600. The amount of the small one is cleared
    // too, and its price gives the same 400.
    const left = sumOf(removeUnits(products, { product: pizza(), feature: large }));
    expect([cartRows(left.products).map(({ sum }) => sum), left.sum]).toEqual([[400, 600], 1000]);
  });
});

it('keeps what a modifier costs with its product when a calculation does not say', () => {
  const modifiers = { single: [{ id: 'cheese' }] };
  // The price of 45 differs on purpose from the 30 in the shared price table, so the sums show
  // which of the two was used.
  const own = tea({ modifiers, modifiers_info: { cheese: { name: 'Сыр', price: 45 } } });
  const reply = (price?: number) =>
    [
      {
        product: {
          ...tea(),
          modifiers: { single: [{ id: 'cheese', price }] },
          modifiers_info: { single: { cheese: 1 } },
        },
        amount: 145,
        count: 1,
      },
    ] as Parameters<typeof itemsOfReply>[0];
  let { products } = cartOf({ product: own, modifiers: { single: { cheese: 1 } } });
  // Each round feeds the lines of the last one back in, so the second reply without a price shows
  // that 45 survives repeated calculations. The further unit clears the server's amount of 145 and
  // forces a sum from prices: 2 × (100 + 45) = 290, then 2 × (100 + 50) = 300 once the reply names
  // a price.
  const sumsAfterAnotherUnit = [undefined, undefined, 50].map((price) => {
    products = addUnits({}, itemsOfReply(reply(price), products));
    return sumOf(addUnits(products, [{ product: products['tea'].product }])).sum;
  });
  expect(sumsAfterAnotherUnit).toEqual([290, 290, 300]);
});

describe('a set meal', () => {
  const menu = {
    groups: [
      {
        id: 'drink',
        items: [
          {
            id: 'cola',
            name: 'Кола',
            price: 0,
            modifiers: { groups: [{ id: 'ice', modifiers: [{ id: 'less', name: 'Меньше льда' }] }] },
          },
        ],
      },
    ],
  };
  // The same choice in two shapes: here the modifier stands directly under groups, as requests
  // carry it, while the cart keeps it under the id of its group, "ice".
  const chosen = { groups: { drink: { id: 'cola', modifiers: { groups: { less: 1 } } } } };
  const kit = { groups: { drink: { id: 'cola', modifiers: { groups: { ice: { less: 1 } } } } } };
  const lunch = tea({ id: 'lunch', price: 400 });

  it('costs what the server says, and until then its price', () => {
    expect(cartOf({ product: lunch, kit, count: 2 }).sum).toBe(800);
    expect(cartOf({ product: { ...lunch, amount: 750 }, kit, count: 2, fromCart: true }).sum).toBe(750);
    // The kit has no groups and the choice is known only from kit_info. The server's amount for
    // both units must still hold.
    const unmatched = {
      product: { ...lunch, amount: 750, kit_info: chosen },
      kit: { groups: {} },
      count: 2,
      fromCart: true,
    };
    expect(cartOf(unmatched).sum).toBe(750);
  });

  it('brings the first item of each required group with what cannot be left out, from wherever it comes', () => {
    const bread = { id: 'bread', price: 50, minAmount: 1 };
    const items = [{ id: 'soup', name: 'Суп', price: 0, modifiers: { single: [bread] } }];
    const groups = [{ id: 'first', required: true, items }, ...menu.groups];
    // No kit is given, so addUnits lets startKit choose one. The required group brings the soup
    // with its obligatory bread, 400 + 0 + 50 = 450, and the drink group, which is not required,
    // stays out.
    const { products, sum } = cartOf({ product: { ...lunch, kit: { groups } } });
    const soup = { id: 'soup', modifiers: { single: { bread: 1 }, groups: {} } };
    expect([products['lunch'].kit, sum]).toEqual([{ groups: { first: soup } }, 450]);
  });

  it('is no kit without groups: a plain product keeps its price', () => {
    // The item lacks fromCart, so its amount of 70 is dropped and the sum is 2 × 100.
    expect(cartOf({ product: tea({ amount: 70 }), kit: { groups: {} }, count: 2 }).sum).toBe(200);
  });

  it('travels with merged modifier groups, and is told apart again by the menu', () => {
    const { products } = cartOf({ product: { ...lunch, kit: menu }, kit });
    expect(requestItems(products)[0].kit).toEqual(chosen);
    expect(requestItemsOfRows(cartRows(products))[0].kit).toEqual(chosen);
    // The group "ice" is found in the menu that the cart line's product carries. Without a line
    // there is nothing to look it up in, and the very same object comes back.
    expect(prepareKitAfterRemote(chosen, products['lunch'])).toEqual(kit);
    expect(prepareKitAfterRemote(chosen, undefined)).toBe(chosen);
  });

  it('is none when the server gives an empty one, also after a further unit from the menu', () => {
    const [calculated] = itemsOfReply(
      [{ product: { ...tea(), kit_info: {} } as CalcedProduct, amount: 100, count: 1 }],
      {},
    );
    const { products } = cartOf(calculated, { product: tea() });
    expect(requestItems(products)).toMatchObject([{ count: 2 }]);
    // A separate check, because toMatchObject does not complain about additional properties.
    expect(requestItems(products)[0]).not.toHaveProperty('kit');
  });

  it('sends a new choice, not the one of the last calculation', () => {
    const other = { groups: { drink: { id: 'tea' } } };
    // addUnits clears kit_info when the guest brings a kit; otherwise the old choice of cola could
    // be sent instead of tea.
    const { products } = cartOf({ product: { ...lunch, kit_info: chosen }, kit: other });
    expect(requestItems(products)[0].kit).toEqual(other);
  });
});

it('sends the chosen modifiers only, and reads the reply back with a 0 for every other', () => {
  const offered = {
    single: [
      { id: 'cheese', name: 'Сыр', price: 30 },
      { id: 'bacon', name: 'Бекон' },
    ],
    groups: [{ id: 'size', modifiers: [{ id: 'small', name: 'S', price: 20 }] }],
  };
  const modifiers = prepareModifiersAfterRemote(offered, { single: { cheese: 2 } });
  expect(modifiers).toEqual({ single: { cheese: 2, bacon: 0 }, groups: { size: { small: 0 } } });
  // Counts of 0 are left out of the request, and the group "size" vanishes with its only modifier.
  expect(requestItems(cartOf({ product: tea(), modifiers }).products)[0].modifiers).toEqual({
    single: { cheese: 2 },
    groups: {},
  });
  // Bacon has no price and so gets no entry, rather than one of 0.
  expect(Object.keys(modifierPricesOf(tea({ modifiers: offered })))).toEqual(['cheese', 'small']);
  expect(modifierPricesOf(tea({ modifiers_info: { cheese: { price: 30 } } }))).toEqual({
    cheese: { price: 30 },
  });
});

it('sends a modifier that is chosen in one of the groups that offer it', () => {
  // Merging the groups must not let a 0 overwrite a chosen 1. Garlic is chosen in the first group
  // and tomato in the second, so both orders are covered.
  const modifiers = { groups: { first: { garlic: 1, tomato: 0 }, second: { garlic: 0, tomato: 1 } } };
  expect(requestItems(cartOf({ product: tea(), modifiers }).products)[0].modifiers).toEqual({
    groups: { garlic: 1, tomato: 1 },
  });
});

it('shows a row for every variant, with the key under which a promotion stands', () => {
  const { products } = cartOf(
    { product: tea(), feature: variant('s'), count: 2 },
    { product: tea(), feature: variant('m', 10) },
    { product: tea({ is_promotional: true }) },
  );
  const rows = cartRows(products).map(({ feature, count, sum, product }) => [
    feature.feature_id,
    count,
    sum,
    product.promo_id,
  ]);
  // The variants "s" and "m" are rows of one line, at 2 × 100 and 1 × (100 + 10). Only the
  // promotion's row carries a cart key in promo_id, since its key differs from the product's id.
  expect(rows).toEqual([
    ['s', 2, 200, ''],
    ['m', 1, 110, ''],
    ['', 1, 100, 'teapromo'],
  ]);
});
