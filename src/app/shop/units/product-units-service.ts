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
const KILOGRAMS = 'кг';
const PIECES = 'шт';

const rounded = (value: number, decimals: number): number => Number(value.toFixed(decimals));
/** Drops what binary fractions add to 3 × 0.1, and keeps every milligram. */
const exact = (weight: number) => rounded(weight, 6);
const factorOf = ({ price_factor }: Measured) => Number(price_factor) || 1;

/**
 * Prices and quantities in words. A price is for one unit of the cart, which for weighed goods is `price_factor` of
 * `price_unit`: 120 for 100 "г". `forMinimum` asks for the least quantity that is sold instead.
 */
@Injectable({ providedIn: 'root' })
export class ProductUnitsService {
  private readonly texts = inject(VariablesStateService);
  private readonly weights = inject(WeightConverterService);

  priceUnit(product: Measured, forMinimum = false): number {
    const { price_unit, quantity_increment, quantity_min } = product;
    const showUnit = !!price_unit && Number(quantity_increment) > 0 && Number(quantity_min) > 0;
    return lineCost({ product, count: forMinimum && showUnit ? Number(quantity_min) : 1 });
  }

  /** "0.1 кг" */
  unitOfTheProduct(product: Measured, forMinimum = false): string {
    const { price_unit, quantity_min } = product;
    const weight = factorOf(product) * ((forMinimum && Number(quantity_min)) || 1);
    if (price_unit === KILOGRAMS) return `${exact(weight)} ${KILOGRAMS}`;
    if (price_unit !== GRAMS) return `${factorOf(product)} ${price_unit}`;
    return `${exact(this.weights.toKilogram(GRAMS, weight))} ${this.texts.getVariable('global.kilogram')}`;
  }

  /** How many least portions a count of weighed goods is; 0 for goods that are not sold so, or are sold by the piece. */
  countPortions({ price_unit, quantity_min, unit }: Measured, count: number): number {
    return price_unit && unit !== PIECES && Number(quantity_min)
      ? rounded(count / Number(quantity_min), 2)
      : 0;
  }

  /** What a count weighs: "0.3 кг", or "150 г" where the product is counted in grams. */
  getWeightCount(product: Measured, count: number): string {
    const weight = count * factorOf(product);
    const isInKilograms = product.price_unit === GRAMS && product.unit !== GRAMS;
    const value = isInKilograms ? this.weights.toKilogram(GRAMS, weight) : weight;
    return `${exact(value)} ${product.unit ?? ''}`.trim();
  }

  /** "2 порц", but pieces go without saying. */
  getUnitCount({ unit }: Measured, count: number): string {
    return unit && unit !== PIECES ? `${count} ${unit}` : String(count);
  }
}
