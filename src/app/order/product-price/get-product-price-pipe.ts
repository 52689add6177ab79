import { inject, Pipe, type PipeTransform } from '@angular/core';
import { isPrice } from '../cart';
import { AT_THE_TILL_ONLY, PresentService } from '../presents';

export interface PricedCartLine {
  sum?: number;
  product?: { amount?: number | string; price?: number | string; external_id?: string };
}

/** What a line of the cart costs, without the pieces that are presents. Their list may come later than the line. */
@Pipe({ name: 'getProductPrice', pure: false })
export class GetProductPricePipe implements PipeTransform {
  private readonly presents = inject(PresentService);

  transform({ sum, product }: PricedCartLine): string | number {
    if (!product || !isPrice(product.amount)) return sum ?? 0;
    const { amount, price, external_id } = product;
    const given = this.presents.presentsInCart.filter(
      (present) => present.external_id === external_id && present.realization_channel !== AT_THE_TILL_ONLY,
    );
    return Math.max(Number(amount) - given.length * (Number(price) || 0), 0).toFixed(2);
  }
}
