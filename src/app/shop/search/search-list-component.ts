import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { AlertService } from '../../core/alerts';
import { ApiService } from '../../core/server';
import { Latest } from '../../core/start';
import { VarTextPipe } from '../../core/texts';
import { CartStore } from '../../order/params';
import { OrderService } from '../../order/set-up';
import { ProductSkeletonComponent } from '../../ui/catalog-skeletons';
import { ErrorPageComponent } from '../../ui/error-page';
import type { ProductRow } from '../catalogue/product-row';
import { ProductRowsService } from '../catalogue/product-rows-service';
import { type ShopCategory, toShopCategories } from '../catalogue/shop-category';
import { CategoryTilesComponent } from '../category-tile/category-tiles-component';
import { ProductGridComponent } from '../product-card/product-grid-component';

/** The categories and products of the whole catalogue that the server finds for a text. */
@Component({
  selector: 'app-search-list',
  imports: [
    CategoryTilesComponent,
    ErrorPageComponent,
    ProductGridComponent,
    ProductSkeletonComponent,
    VarTextPipe,
  ],
  template: `
    @if (categories().length || products().length) {
      <app-category-tiles customerType="list" [categories]="categories()" [isSearchFocus]="isSearchFocus()" />
      <app-product-grid viewType="column" [groups]="[products()]" [isSearchFocus]="isSearchFocus()" />
    } @else if (hasFailed()) {
      <app-error-page (repeatEvent)="doSearch()" />
    } @else if (found()?.text === search()) {
      <p class="second" role="status">{{ 'shop.categoryList.searchNoDataLabel' | var_text }}</p>
    } @else {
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

  private readonly latest = new Latest();

  /** For the text that was answered last. */
  protected readonly found = signal<{
    text: string;
    categories: ShopCategory[];
    products: ProductRow[];
  } | null>(null);
  protected readonly hasFailed = signal(false);
  protected readonly categories = computed(() => this.found()?.categories ?? []);
  /** The server also finds products by other fields than their name. */
  protected readonly products = computed(() => {
    const wanted = this.search().toLowerCase();
    return this.found()?.products.filter(({ name }) => `${name ?? ''}`.toLowerCase().includes(wanted)) ?? [];
  });

  constructor() {
    effect(() => {
      this.search();
      untracked(() => void this.doSearch());
    });
    inject(DestroyRef).onDestroy(() => this.latest.drop());
  }

  protected async doSearch(): Promise<void> {
    const isLatest = this.latest.begin();
    const text = this.search();
    this.hasFailed.set(false);
    try {
      const { category_list, product_list } = await this.api.shopProductSearchListPage({
        ...this.order.getOrderParams(),
        product_name: text,
        product_showcase_id: this.cartStore.showCaseId,
      });
      if (!isLatest()) return;
      this.found.set({
        text,
        categories: toShopCategories(category_list),
        products: this.rows.forSearch(product_list),
      });
    } catch (failure) {
      if (!isLatest()) return;
      this.hasFailed.set(true);
      await this.alerts.error(failure);
    }
  }
}
