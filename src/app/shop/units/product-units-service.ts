import { inject, Injectable } from '@angular/core';
import type { ServerProduct } from '../../core/server';
import { VariablesStateService } from '../../core/texts';
import { lineCost } from '../../order/cart';
import { WeightConverterService } from './weight-converter-service';

type Measured = Pick<
  ServerProduct,
  'features' | 'price' | 'price_factor' | 'price_unit' | 'quantity_increment' | 'quantity_min' | 'unit'
>;

const GRAMS = 'г';
const PIECES = 'шт';
/** What is sold in another unit, such as "порц", is counted, though its price may be for a weight. */
const MEASURES = [GRAMS, 'кг', 'т', 'мл', 'л'];

const rounded = (value: number, decimals: number): number => Number(value.toFixed(decimals));

/**
 * Prices and quantities in words, for cards, sheets and the cart. A price is for one unit of the cart, which for weighed
 * goods is `price_factor` of `price_unit`: 120 for 100 "г". A count is in these units, too.
 */
@Injectable({ providedIn: 'root' })
export class ProductUnitsService {
  private readonly texts = inject(VariablesStateService);
  private readonly weights = inject(WeightConverterService);

  /** "120 ₽" */
  priceOf(product: Measured, count = 1): string {
    return `${lineCost({ product, count })} ${this.texts.getVariable('global.currencySign')}`;
  }

  /** What a count of weighed goods weighs: "0.3 кг", or "150 г" where they are sold in grams. */
  measureOf(product: Measured, count = 1): string {
    const { price_unit, unit } = product;
    const weight = (Number(product.price_factor) || 1) * count;
    const isInKilograms = price_unit === GRAMS && unit !== GRAMS;
    const value = isInKilograms ? this.weights.toKilogram(GRAMS, weight) : weight;
    // Drops what binary fractions add to 3 × 0.1, and keeps every milligram.
    return `${rounded(value, 6)} ${isInKilograms ? this.texts.getVariable('global.kilogram') : price_unit}`;
  }

  /** How much a count is, as the guest buys it: "0.3 кг" or "2 порц", but pieces go without saying. */
  amountOf(product: Measured, count: number): string {
    const { price_unit, unit } = product;
    if (price_unit && (!unit || MEASURES.includes(unit))) return this.measureOf(product, count);
    return unit && unit !== PIECES ? `${count} ${unit}` : String(count);
  }

  /** How many least portions a count of weighed goods is; 0 for goods that are not sold so. */
  countPortions({ price_unit, quantity_min }: Measured, count: number): number {
    return price_unit && Number(quantity_min) ? rounded(count / Number(quantity_min), 2) : 0;
  }
}
