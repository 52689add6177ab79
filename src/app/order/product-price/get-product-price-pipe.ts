import { inject, Pipe, type PipeTransform } from '@angular/core';
import { isPrice } from '../cart';
import { PresentService, presentsWorth } from '../presents';

export interface PricedCartLine {
  sum?: number;
  product?: { amount?: number | string; price?: number | string; external_id?: string };
}

/**
 * What a line of the cart costs without the units that are presents. The list of presents may come later than the line,
 * so the price is worked out at each drawing.
 */
@Pipe({ name: 'getProductPrice', pure: false })
export class GetProductPricePipe implements PipeTransform {
  private readonly presents = inject(PresentService);

  transform({ sum, product }: PricedCartLine): string | number {
    if (!product || !isPrice(product.amount)) return sum ?? 0;
    const given = presentsWorth(this.presents.presentsInCart, product);
    return Math.max(Number(product.amount) - given, 0).toFixed(2);
  }
}
