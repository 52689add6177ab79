import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { AlertService } from '../../core/alerts';
import { ApiService } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { CartStore } from '../../order/params';
import { OrderService } from '../../order/set-up';
import { ProductSkeletonComponent } from '../../ui/catalog-skeletons';
import type { ProductRow } from '../catalogue/product-row';
import { ProductRowsService } from '../catalogue/product-rows-service';
import { type ShopCategory, toShopCategories } from '../catalogue/shop-category';
import { CategoryTilesComponent } from '../category-tile/category-tiles-component';
import { ProductGridComponent } from '../product-card/product-grid-component';

/** The categories and products of the whole catalogue that the server finds for a text. */
@Component({
  selector: 'app-search-list',
  imports: [CategoryTilesComponent, ProductGridComponent, ProductSkeletonComponent, VarTextPipe],
  template: `
    @if (found(); as found) {
      @if (!found.categories.length && !found.products.length) {
        <p class="second" role="status">{{ 'shop.categoryList.searchNoDataLabel' | var_text }}</p>
      }
      <app-category-tiles
        customerType="list"
        [categories]="found.categories"
        [isSearchFocus]="isSearchFocus()"
      />
      <app-product-grid viewType="column" [groups]="[products()]" [isSearchFocus]="isSearchFocus()" />
    } @else if (!hasFailed()) {
      <app-product-skeleton viewType="column" />
    }
  `,
  styles: `
    p {
      padding: var(--s12) var(--s6);
      text-align: center;
      text-wrap: balance;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchListComponent {
  readonly search = input.required<string>();
  readonly isSearchFocus = input(false);

  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly cartStore = inject(CartStore);
  private readonly order = inject(OrderService);
  private readonly rows = inject(ProductRowsService);

  protected readonly found = signal<{ categories: ShopCategory[]; products: ProductRow[] } | null>(null);
  protected readonly hasFailed = signal(false);
  /** The server also finds products by other fields than their name. */
  protected readonly products = computed(() => {
    const wanted = this.search().toLowerCase();
    return this.found()?.products.filter(({ name }) => `${name ?? ''}`.toLowerCase().includes(wanted)) ?? [];
  });

  constructor() {
    effect((onCleanup) => {
      const text = this.search();
      let isWanted = true;
      onCleanup(() => (isWanted = false)); // by a newer text, or with the list
      untracked(() => void this.doSearch(text, () => isWanted));
    });
  }

  private async doSearch(text: string, isWanted: () => boolean): Promise<void> {
    this.hasFailed.set(false);
    try {
      const { category_list, product_list } = await this.api.shopProductSearchListPage({
        ...this.order.getOrderParams(),
        product_name: text,
        product_showcase_id: this.cartStore.showCaseId,
      });
      if (!isWanted()) return;
      this.found.set({
        categories: toShopCategories(category_list),
        products: this.rows.forSearch(product_list),
      });
    } catch (failure) {
      if (!isWanted()) return;
      this.hasFailed.set(true);
      await this.alerts.error(failure);
    }
  }
}
