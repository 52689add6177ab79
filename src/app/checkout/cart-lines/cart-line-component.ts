import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { VarTextPipe } from '../../core/texts';
import type { CartItem } from '../../order/cart';
import { GetProductPricePipe } from '../../order/product-price';
import { ProductUnitsService } from '../../shop/units';
import { GetImageUrlPipe } from '../../ui/pictures';
import { MoneyPipe } from '../sums/money-pipe';
import { LinesInSight } from './lines-in-sight';
import { ShopCartUtilsService } from './shop-cart-utils-service';

/** One product in the cart, at a table too: what it costs, how many, and what was chosen for it. */
@Component({
  selector: 'app-cart-line',
  imports: [GetImageUrlPipe, GetProductPricePipe, MoneyPipe, VarTextPipe],
  templateUrl: './cart-line-component.html',
  styleUrls: ['./cart-line.css', './cart-line-component.css', '../sums/pending.css'],
  host: { role: 'listitem', '[class.inactive]': '!utils.isActive(item()) || !isSoldHere()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartLineComponent {
  readonly item = input.required<CartItem>();
  readonly isContainImageDisplay = input(false);

  private readonly units = inject(ProductUnitsService);
  protected readonly utils = inject(ShopCartUtilsService);

  private readonly isInSight = inject(LinesInSight).injectIsInSight();
  /** Each spinner is a layer that a tap has to wait for: only those that can be seen are made. */
  protected readonly isPending = computed(() => this.isInSight() && !this.utils.showCount);
  protected readonly modifiers = computed(() => this.utils.getModifiers(this.item()));
  protected readonly isSoldHere = computed(() => this.utils.isSoldHere(this.item()));
  protected readonly error = computed(() => {
    const item = this.item();
    if (this.utils.hasError(item) && !this.utils.isActive(item)) return this.utils.getErrorMessage(item);
    return this.isSoldHere() ? '' : 'Недоступно по выбранному адресу';
  });
  protected readonly quantity = computed(() => this.units.amountOf(this.item().product, this.item().count));
}
