import { inject, Injectable } from '@angular/core';
import { VariablesStateService } from '../../core/texts';
import { firstStepOf, lineCost } from '../../order/cart';
import { ProductUnitsService } from '../units/product-units-service';
import type { ProductCard } from './product-card-taps';

/** An empty text is not shown. */
export interface CardLabels {
  /** In a row whose product is in the cart, the sum. */
  price: string;
  oldPrice: string;
  /** What a weight costs: "120 ₽/0.1 кг". */
  unitPrice: string;
  /** How much the sum of a row is for. */
  amount: string;
  /** Between minus and plus. */
  quantity: string;
  /** The minus shows a bin. */
  isLast: boolean;
}

/** The prices and quantities on a card, which differ by its form and by whether the product is in the cart. */
@Injectable({ providedIn: 'root' })
export class CardLabelsService {
  private readonly texts = inject(VariablesStateService);
  private readonly units = inject(ProductUnitsService);

  labelsOf({ row: { product }, viewType, fromSlider }: ProductCard, count: number, sum: number): CardLabels {
    const { units } = this;
    const sign = this.texts.getVariable('global.currencySign');
    const price = units.priceOf(product);
    const oldPrice = Number(product.old_price) > lineCost({ product }) ? Number(product.old_price) : 0;
    const isWeighed = !!product.price_unit;
    const portions = fromSlider ? 0 : units.countPortions(product, count);
    const amount = units.amountOf(product, count);
    const labels: CardLabels = {
      price,
      oldPrice: oldPrice && !count ? `${product.old_price}${sign}` : '',
      unitPrice: isWeighed ? `${price}${fromSlider ? ' ' : ''}/${units.measureOf(product)}` : '',
      amount: '',
      quantity: isWeighed || fromSlider ? amount : String(count),
      isLast: viewType === 'column' && (portions || count) === 1,
    };
    if (viewType === 'column') return labels;

    if (oldPrice && count) labels.oldPrice = `${(oldPrice * count).toFixed(1)}${sign}`;
    if (count) labels.price = `${fromSlider ? sum : sum.toFixed(1)} ${sign}`;
    else if (isWeighed) {
      const first = firstStepOf(product); // what a tap on the price adds
      labels.price = `${units.priceOf(product, first)} /${units.measureOf(product, first)}`;
      labels.oldPrice = '';
    }
    if (fromSlider) return { ...labels, unitPrice: '' };
    return isWeighed && count ? { ...labels, oldPrice: '', amount } : labels;
  }
}
