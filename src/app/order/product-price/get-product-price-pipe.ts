import { Pipe, type PipeTransform } from '@angular/core';
import { isPrice } from '../cart';

export interface PricedCartLine {
  sum?: number;
  product?: { amount?: number | string };
}

/** What a row of the cart costs: to the kopeck, once the server has priced it. */
@Pipe({ name: 'getProductPrice' })
export class GetProductPricePipe implements PipeTransform {
  transform({ sum = 0, product }: PricedCartLine): string | number {
    return isPrice(product?.amount) ? sum.toFixed(2) : sum;
  }
}
