/*
 * Checks the texts of a product card against a table of sample products, card forms and cart
 * counts. Each case builds a real row from the product fields, asks the service for its labels and
 * compares only the labels that the case names.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { startOrderEngine } from '../../../testing/start-order-engine';
import type { ServerProduct } from '../../core/server';
import { loadAllTexts } from '../../core/texts';
import { ProductRowsService } from '../catalogue/product-rows-service';
import { type CardLabels, CardLabelsService } from './card-labels-service';

/**
 * Without a price_unit it counts as sold by the piece: no unit price, and a bare number as
 * quantity.
 */
const piece = { price: 150, old_price: 200, unit: 'шт' };
/**
 * The price is for 100 г and quantities count such portions. The first step is 3, so a row offers
 * 3 × 120 = 360 ₽ for 0.3 кг; with an increment of 5 it becomes 5 × 120 = 600 ₽ for 0.5 кг.
 */
const weighed = {
  price: 120,
  price_factor: 100,
  price_unit: 'г',
  unit: 'кг',
  quantity_min: 3,
  quantity_increment: 1,
};
/**
 * Without a price_factor the price is for one unit, so the first step of 50 г costs 50 × 1.4 = 70
 * ₽.
 */
const byGram = { price: 1.4, price_unit: 'г', unit: 'г', quantity_min: 50, quantity_increment: 50 };
/**
 * Numbers given as strings must work as well: 0.3 × 525 = 157.5 ₽.
 */
const byKilo = { price: '525', price_unit: 'кг', unit: 'кг', quantity_min: '0.3', quantity_increment: '0.1' };
/**
 * One portion is 2 л, so the minimum of 2 portions is 4 л for 280 ₽.
 */
const juice = { price: 140, price_factor: 2, price_unit: 'л', unit: 'л', quantity_min: 2 };
/** Sold by the piece, and priced by its weight. */
const bigFish = {
  price: 690,
  price_factor: 350,
  price_unit: 'г',
  unit: 'шт',
  quantity_min: 1,
  quantity_increment: 1,
};

// Each case holds the form, the product fields, the count in the cart and the expected labels.
// Three portions of the weighed product are its first step and so the last one to remove, which
// makes isLast true in a column; a slider compares the plain count with 1 and gets false.
it.each<[string, Partial<ServerProduct>, number, Partial<CardLabels>]>([
  ['row', piece, 0, { price: '150 ₽', oldPrice: '200₽', unitPrice: '' }],
  ['row', piece, 1, { price: '360.0 ₽', oldPrice: '200.0₽', quantity: '1', isLast: false }],
  ['column', piece, 1, { price: '150 ₽', oldPrice: '', isLast: true }],
  ['row', { ...piece, old_price: '150' }, 0, { price: '150 ₽', oldPrice: '' }],
  ['column', piece, 2, { quantity: '2', isLast: false }],
  ['row', weighed, 0, { price: '360 ₽ /0.3 кг', unitPrice: '120 ₽/0.1 кг' }],
  ['row', weighed, 3, { price: '360.0 ₽', amount: '0.3 кг', quantity: '0.3 кг' }],
  ['column', weighed, 3, { price: '120 ₽', unitPrice: '120 ₽/0.1 кг', isLast: true }],
  ['row', { ...weighed, quantity_min: 0 }, 0, { price: '120 ₽ /0.1 кг' }],
  ['row', { ...weighed, quantity_min: 0 }, 2, { amount: '0.2 кг', quantity: '0.2 кг' }],
  ['row', { ...weighed, quantity_increment: undefined }, 0, { price: '360 ₽ /0.3 кг' }],
  ['row', { ...weighed, quantity_increment: 5 }, 0, { price: '600 ₽ /0.5 кг' }],
  ['row', juice, 0, { price: '280 ₽ /4 л', unitPrice: '140 ₽/2 л' }],
  ['row', juice, 2, { amount: '4 л', quantity: '4 л' }],
  ['row', byKilo, 0, { price: '157.5 ₽ /0.3 кг', unitPrice: '525 ₽/1 кг' }],
  ['column', { ...byKilo, price_factor: 0.1, quantity_min: 1 }, 3, { quantity: '0.3 кг' }],
  ['row', bigFish, 0, { price: '690 ₽ /0.35 кг', unitPrice: '690 ₽/0.35 кг' }],
  ['row', bigFish, 1, { amount: '1', quantity: '1' }],
  ['column', bigFish, 1, { unitPrice: '690 ₽/0.35 кг', quantity: '1', isLast: true }],
  ['row', { ...bigFish, unit: 'порц' }, 2, { amount: '2 порц', quantity: '2 порц' }],
  ['row', byGram, 0, { price: '70 ₽ /50 г', unitPrice: '1.4 ₽/1 г' }],
  ['column', byGram, 150, { quantity: '150 г' }],
  ['row', { price: null as unknown as number }, 0, { price: '0 ₽' }],
  [
    'column',
    { price: 350, features: { jar: { feature_id: 'jar', is_default: true, price_diff: 40 } } },
    0,
    { price: '390 ₽' },
  ],
  ['slider column', weighed, 3, { unitPrice: '120 ₽ /0.1 кг', quantity: '0.3 кг', isLast: false }],
  ['slider row', weighed, 0, { price: '360 ₽ /0.3 кг', unitPrice: '' }],
  ['slider row', { ...piece, price: 49.9 }, 3, { price: '360 ₽', oldPrice: '600.0₽', quantity: '3' }],
])('a %s card of %j with %d in the cart reads %j', async (form, fields, count, labels) => {
  // The texts must be loaded before the labels are read, since the currency sign comes from them.
  await Promise.all([startOrderEngine(), loadAllTexts()]);
  // The fields are spread last, so a case can replace the price of 0, even with null.
  const [row] = TestBed.inject(ProductRowsService).forList({
    a: { id: 'a', name: 'a', price: 0, ...fields },
  });
  // The form is read from both ends: "slider row" gives a row from a slider, "column" a plain
  // column.
  const card = {
    row,
    viewType: form.endsWith('row') ? 'row' : 'column',
    fromSlider: form.startsWith('slider'),
  } as const;

  // The sum is 360 in every case, whatever the product costs. That is why one piece at 150 ₽ reads
  // "360.0 ₽" in a row: the label shows the sum passed in and does not work it out.
  expect(TestBed.inject(CardLabelsService).labelsOf(card, count, 360)).toMatchObject(labels);
});
