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
import { MenuTerms } from '../../core/menus';
import { isFound } from '../../core/search';
import { ApiService, type ProductSearchRequest } from '../../core/server';
import { Latest } from '../../core/start';
import { VarTextPipe } from '../../core/texts';
import { CartStore } from '../../order/params';
import { OrderService } from '../../order/set-up';
import { ProductSkeletonComponent } from '../../ui/catalog-skeletons';
import { ErrorPageComponent } from '../../ui/error-page';
import type { ProductRow } from '../catalogue/product-row';
import { ProductRowsService } from '../catalogue/product-rows-service';
import { type ShopCategory, toShopCategories } from '../catalogue/shop-category';
import { ShopPageService } from '../catalogue/shop-page-service';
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
    } @else if (found()?.question === question()) {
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
  private readonly menuTerms = inject(MenuTerms);
  private readonly order = inject(OrderService);
  private readonly page = inject(ShopPageService);
  private readonly rows = inject(ProductRowsService);

  private readonly latest = new Latest();

  /** Not only a new text asks anew: at another place or time, or on the next day, the products have other prices. */
  private readonly terms = computed(() => `${this.menuTerms.chosen}${this.page.newDay()}`);
  protected readonly question = computed<ProductSearchRequest>(() => ({
    ...this.order.getOrderParams(),
    product_name: this.search(),
    product_showcase_id: this.cartStore.showCaseId,
  }));
  private readonly answer = signal<{
    question: ProductSearchRequest;
    categories: ShopCategory[];
    products: ProductRow[];
  } | null>(null);
  /** The last answer stays until the next one is there, but never in the menu of another brand. */
  protected readonly found = computed(() => {
    const answer = this.answer();
    return answer?.question.product_showcase_id === this.question().product_showcase_id ? answer : null;
  });
  protected readonly hasFailed = signal(false);
  /** Those of an older text stay only if they fit the new one, too. */
  protected readonly categories = computed(() => {
    const { question, categories = [] } = this.found() ?? {};
    return question === this.question()
      ? categories
      : categories.filter((category) => this.isNamed(category));
  });
  /** The server also finds products by other fields than their name. */
  protected readonly products = computed(
    () => this.found()?.products.filter((product) => this.isNamed(product)) ?? [],
  );

  constructor() {
    effect(() => {
      this.question();
      this.terms();
      untracked(() => void this.doSearch());
    });
    inject(DestroyRef).onDestroy(() => this.latest.drop());
  }

  protected async doSearch(): Promise<void> {
    const isLatest = this.latest.begin();
    const question = this.question();
    this.hasFailed.set(false);
    try {
      const { category_list, product_list } = await this.api.shopProductSearchListPage(question);
      if (!isLatest()) return;
      this.answer.set({
        question,
        categories: toShopCategories(category_list),
        products: this.rows.forSearch(product_list),
      });
    } catch (failure) {
      if (!isLatest()) return;
      this.hasFailed.set(true);
      await this.alerts.error(failure);
    }
  }

  private isNamed({ name }: { name?: string }): boolean {
    return isFound(name, this.search());
  }
}
