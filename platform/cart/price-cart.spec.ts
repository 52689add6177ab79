import { describe, expect, it } from 'vitest';
import { content } from '../brand/content';
import { allProducts } from '../brand/products';
import { priceCart, type CartItem, type CartTerms } from './price-cart';

const [centre] = content.cafe.deliveryZones; // from 500 ₽, 99 ₽, free from 1500 ₽

function price(items: CartItem[], terms: Partial<CartTerms> = {}) {
  return priceCart(items, {
    products: allProducts((file) => file),
    presents: [],
    balance: 0,
    maxShareOfOrderPercent: 30,
    writeOff: 0,
    ...terms,
  });
}

function promo(text: string, used = 0, isFirstOrder = false): Pick<CartTerms, 'promoCode'> {
  const offer = content.loyalty.promoCodes.find(({ code }) => code === text);
  return { promoCode: { text, offer, timesUsed: used, isFirstOrder } };
}

const syrniki = (count: number): CartItem => ({ id: 'syrniki', count }); // 390 ₽

describe('a line costs', () => {
  it.each<[string, CartItem, number]>([
    ['its price by the count', syrniki(2), 780],
    ['its weight in steps of 100 g', { id: 'loaf', count: 5 }, 240],
    [
      'what was added to each unit, grouped or not',
      { id: 'cappuccino', count: 2, modifiers: { groups: { 'milk-oat': 1 }, single: { 'extras-shot': 2 } } },
      (290 + 60 + 2 * 70) * 2,
    ],
    [
      'the set and the surcharges of the chosen dishes, however deep the app puts them',
      {
        id: 'morning-set',
        count: 1,
        kit: {
          groups: {
            'morning-set-dish': { id: 'shakshuka', modifiers: { single: { 'surcharge-50': 1 } } },
            'morning-set-drink': { id: 'cappuccino', modifiers: { groups: { milk: { 'milk-oat': 1 } } } },
          },
        },
      },
      540 + 50 + 60,
    ],
  ])('%s', (_, item, amount) => {
    expect(price([item]).lines[0].amount).toBe(amount);
  });
});

describe('delivery', () => {
  it.each([
    [1, 390 + 99, ['Минимальная сумма доставки: 500 ₽']],
    [2, 780 + 99, []],
    [4, 1560, []],
  ])('for %i portions comes to %i', (count, total, errors) => {
    expect(price([syrniki(count)], { zone: centre })).toMatchObject({ total, errors });
  });
});

describe('bonuses', () => {
  it.each<[string, number, CartTerms['writeOff'], number]>([
    ['as many as the guest wants', 1000, 100, 100],
    ['at most the share that the café allows', 1000, 500, 234],
    ['at most what the guest has', 120, 500, 120],
    ['as many as possible when asked so', 1000, 'max', 234],
  ])('are written off %s', (_, balance, writeOff, expected) => {
    expect(price([syrniki(2)], { balance, writeOff })).toMatchObject({
      writeOff: expected,
      toPay: 780 - expected,
    });
  });
});

describe('a promo code', () => {
  it.each<[string, CartItem[], Partial<CartTerms>, object]>([
    ['unknown', [syrniki(3)], promo('НЕТ'), { discount: 0, errors: ['Промокод не найден'] }],
    [
      'used up',
      [syrniki(3)],
      promo('МЯТА', 1),
      { discount: 0, errors: ['Вы уже использовали этот промокод'] },
    ],
    [
      'below its minimum',
      [syrniki(1)],
      promo('МЯТА'),
      { discount: 0, warnings: ['Промокод действует от 900 ₽'] },
    ],
    ['for first orders only', [syrniki(4)], promo('ПЕРВЫЙ'), { discount: 0, toPay: 1560 }],
    ['for an amount', [syrniki(4)], promo('ПЕРВЫЙ', 0, true), { discount: 300, toPay: 1260 }],
    [
      'for one category',
      [syrniki(1), { id: 'roll', count: 2 }],
      promo('СДОБА15'),
      { discount: 57, toPay: 713 },
    ],
    ['with a present', [syrniki(3)], promo('МЯТА'), { total: 1430, discount: 260, toPay: 1170 }],
    ['for delivery', [syrniki(2)], { ...promo('ДОВЕЗЁМ'), zone: centre }, { discount: 99, toPay: 780 }],
  ])('%s', (_, items, terms, expected) => {
    expect(price(items, terms)).toMatchObject(expected);
  });

  it('does not add its present a second time when the cart comes back with it', () => {
    const again = [syrniki(3), { id: 'lemonade', count: 1, is_promotional: true }];
    expect(price(again, promo('МЯТА')).lines).toHaveLength(2);
  });
});

it('takes a present off for one unit only, and leaves its extras to pay', () => {
  const items = [{ id: 'cappuccino', count: 2, modifiers: { groups: { 'milk-oat': 1 } } }];
  expect(price(items, { presents: ['cappuccino'] })).toMatchObject({ total: 290 + 2 * 60 });
});
