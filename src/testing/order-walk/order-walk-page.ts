import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { NavService } from '../../app/core/navigation';
import { LibraryFunctionService, type ProductEntry } from '../../app/core/product';
import { AppLoadingStateService } from '../../app/core/store';
import { ShopCartService } from '../../app/order/cart';
import { ShopCartButtonComponent } from '../../app/order/cart-button';
import { OrderParamsButtonComponent } from '../../app/order/params-button';
import { OrderService } from '../../app/order/set-up';
import { AppStartService } from '../../app/shell/start';
import { PageComponent } from '../../app/ui/page';

/** Puts products into the cart and places the order as the catalogue and the order page will. */
@Component({
  selector: 'app-order-walk',
  imports: [OrderParamsButtonComponent, PageComponent, ShopCartButtonComponent],
  template: `
    <app-page title="Заказ" menu="shop">
      <order-params-button header />
      @for (entry of products(); track entry.product.id) {
        <button type="button" class="row" (click)="add(entry)">{{ entry.product.name }}</button>
      }
      <button type="button" class="button" (click)="cart.placeOrder()">Заказать</button>
      <button type="button" class="button" (click)="open('CutleryModal')">Приборы</button>
      <app-shop-cart-button footer />
    </app-page>
  `,
  styles: `
    .button {
      margin-top: var(--s3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderWalkPage {
  private readonly functions = inject(LibraryFunctionService);
  private readonly nav = inject(NavService);
  private readonly order = inject(OrderService);
  protected readonly cart = inject(ShopCartService);
  protected readonly products = signal<ProductEntry[]>([]);

  constructor() {
    const destroyRef = inject(DestroyRef);
    const loadingState = inject(AppLoadingStateService);
    inject(AppStartService).ready(async () => {
      loadingState.setSplashScreenState(false);
      const categories = await this.functions.getProductsForSliderNoAuth(undefined, destroyRef);
      const products = Object.values(categories ?? {}).flatMap((category) =>
        Object.values(category.products),
      );
      this.products.set(products.slice(0, 8).map((product) => this.functions.getProduct(product)));
    });
  }

  protected async add(entry: ProductEntry): Promise<void> {
    await this.order.prepareCartData(entry);
    if (this.order.isInvalidOrderParams()) return;
    this.cart.handleAddItem(entry);
    void this.cart.remoteCalcCart();
  }

  protected open(name: 'CutleryModal' | 'OrderParamsModal'): void {
    void this.nav.openModal(name, { cssClass: 'auto-height' });
  }
}
