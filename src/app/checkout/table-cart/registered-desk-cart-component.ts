import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { CartItem } from '../../order/cart';
import { CartLinesComponent } from '../cart-lines/cart-lines-component';
import { RelliskRdCartComponent } from './rellisk-rd-cart-component';

/**
 * What is about to join the order at a table: the lines alone, as every cart has them, or in the plain form of rellisk.
 */
@Component({
  selector: 'app-registered-desk-cart',
  imports: [CartLinesComponent, RelliskRdCartComponent],
  template: `
    @if (isRellisk()) {
      <app-rellisk-rd-cart [productList]="productList()" />
    } @else {
      <app-cart-lines [items]="productList()" [isContainImageDisplay]="isContainImageDisplay()" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegisteredDeskCartComponent {
  readonly productList = input.required<CartItem[]>();
  readonly isRellisk = input(false);
  readonly isContainImageDisplay = input(false);
}
