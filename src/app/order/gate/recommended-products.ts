import { DestroyRef, inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { DOUBLE_TAP_MS } from '../../core/kit';
import { LibraryFunctionService, productsOf } from '../../core/product';
import type { ServerProduct } from '../../core/server';
import { VariablesStateService } from '../../core/texts';
import { firstStepOf, lineCost } from '../cart';
import { missingChoice, offeredModifiers, startKit, startModifiers } from '../choices';
import { CartStore } from '../params';
import { OrderService } from '../set-up';
import { ShopCartService } from '../shop-cart';
import { ProductGate } from './product-gate';

/** `lacksChoice`: the guest has to open the product, and choose what goes in with it. */
type Outcome = ServerProduct | 'lacksChoice' | undefined;

/** Products that the server recommends with another one or in the cart. It sends no more than their ids. */
@Injectable({ providedIn: 'root' })
export class RecommendedProducts {
  private readonly alerts = inject(AlertService);
  private readonly cart = inject(ShopCartService);
  private readonly cartStore = inject(CartStore);
  private readonly destroyRef = inject(DestroyRef);
  private readonly functions = inject(LibraryFunctionService);
  private readonly gate = inject(ProductGate);
  private readonly order = inject(OrderService);
  private readonly texts = inject(VariablesStateService);
  /** Ids of products that are on their way into the cart. A second tap on them means the same wish. */
  private readonly underWay = new Set<string>();

  /** Puts one step of the product into the cart, and answers with the product. */
  async put(productId: string, sliderId?: string): Promise<Outcome> {
    if (this.underWay.has(productId)) return undefined;
    this.underWay.add(productId);
    try {
      return await this.findAndPut(productId, sliderId);
    } finally {
      setTimeout(() => this.underWay.delete(productId), DOUBLE_TAP_MS);
    }
  }

  /** What the first tap on the price costs: the least quantity, with all modifiers that can't be left out. */
  costOf(found: ServerProduct): number {
    const { product } = this.functions.getProduct(found);
    const [count, modifiers, kit] = [firstStepOf(product), startModifiers(product), startKit(product)];
    return lineCost({ product, count, modifiers, kit });
  }

  /** All products of the chosen brand; nothing when the load has failed, which the guest is told unless it `isQuiet`. */
  async loadMenu(isQuiet = false): Promise<ServerProduct[] | undefined> {
    const { showCaseId } = this.cartStore;
    const params = { ...this.order.getOrderParams(), ...(showCaseId && { product_showcase_id: showCaseId }) };
    try {
      return productsOf(await this.functions.getProductsForSliderNoAuth(params, this.destroyRef, isQuiet));
    } catch {
      return undefined;
    }
  }

  private async findAndPut(productId: string, sliderId?: string): Promise<Outcome> {
    const menu = (await this.order.chooseBrand()) && (await this.loadMenu());
    if (!menu) return undefined;
    const found = menu.find(({ id }) => id === productId);
    if (!found) {
      await this.alerts.error(this.texts.getVariable('shop.product.notFoundError'));
      return undefined;
    }
    const { product } = this.functions.getProduct(found);
    const chosen = this.cart.getModifiersForProductId(productId) ?? startModifiers(product) ?? {};
    if (missingChoice(offeredModifiers(product), chosen)) return 'lacksChoice';
    const from =
      sliderId === undefined ? {} : { whereAdded: 'recommend_slider', recommendSliderId: sliderId };
    return (await this.gate.put({ product, ...from })) ? found : undefined;
  }
}
