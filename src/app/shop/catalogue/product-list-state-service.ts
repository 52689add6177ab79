/*
 * Loads one category in two ways that share the `PRODUCT_LIST` cache. `fetchProductList` writes
 * the reply into the state that the getters read, while `fetchSliderProductList` hands its rows
 * straight to the caller. Both build a question from the order's parameters, send it through the
 * inherited `runObservable` and leave the making of rows to `ProductRowsService`.
 */
import { type DestroyRef, inject, Injectable } from '@angular/core';
import { MenuStateService } from '../../core/menus';
import { ApiService, type ProductListPage, type ServerCategory } from '../../core/server';
import { CacheId, Latest } from '../../core/start';
import { CartStore } from '../../order/params';
import { OrderService } from '../../order/set-up';
import type { ProductRow } from './product-row';
import { ProductRowsService } from './product-rows-service';
import { type ShopCategory, toShopCategories } from './shop-category';

interface ProductListState {
  loading: boolean;
  /**
   * Null before the first load, after a change of showcase until the reply comes, and when the
   * reply names no category.
   */
  category: ServerCategory | null;
  categoryList: ShopCategory[];
  productList: ProductRow[];
}

interface CategoryLoad {
  categoryId: string;
  /**
   * Passes over the stored reply for this one load; other remembered categories stay.
   */
  isForceCache?: boolean;
  destroyRef: DestroyRef;
}

/** One category with its sub-categories and products. Each screen that shows products provides its own. */
@Injectable()
export class ProductListStateService extends MenuStateService<ProductListState> {
  private readonly api = inject(ApiService);
  private readonly cartStore = inject(CartStore);
  private readonly order = inject(OrderService);
  private readonly rows = inject(ProductRowsService);
  /**
   * Only `fetchProductList` passes it on; slider loads take no part in it.
   */
  private readonly latest = new Latest();
  /** The showcase that was asked for last. */
  private ownShowCaseId?: string | null;

  constructor() {
    super({ loading: false, category: null, categoryList: [], productList: [] });
  }

  get loading(): boolean {
    return this.getProp('loading');
  }

  get category(): ServerCategory | null {
    return this.getProp('category');
  }

  get categoryList(): ShopCategory[] {
    return this.getProp('categoryList');
  }

  get productList(): ProductRow[] {
    return this.getProp('productList');
  }

  /** `isForceGroupCache` forgets all remembered products. A failure has been shown when this fails. */
  fetchProductList(load: CategoryLoad & { isForceGroupCache?: boolean }): Promise<void> {
    const { categoryId, isForceCache, isForceGroupCache, destroyRef } = load;
    const showCaseId = this.order.getProdctShowCaseId();
    // Only the category is cleared; both lists stay until the reply replaces them. `ownShowCaseId`
    // starts undefined, so the first load counts as a change even when the showcase is null.
    if (showCaseId !== this.ownShowCaseId) this.updateState('category', null); // two menus may share a category
    this.ownShowCaseId = showCaseId;
    // Has to precede the request, which could otherwise be answered from what is being forgotten.
    // Recommendations go too.
    if (isForceGroupCache) {
      this.cacheStateService.clearCacheByType(CacheId.PRODUCT_LIST);
      this.cacheStateService.clearCacheByType(CacheId.PRODUCT_RECOMMENDATION);
    }
    // Later keys win: the category and, if there is one, the showcase override what the order's
    // parameters may hold. A null showcase adds no key.
    return this.runObservable({
      question: {
        ...this.order.getOrderParams(false),
        category_id: categoryId,
        ...(showCaseId && { product_showcase_id: showCaseId }),
      },
      source$: (question) => this.api.shopProductListPage(question),
      next: ({ category, category_list, product_list }) => {
        this.updateState('category', category ?? null);
        this.updateState('categoryList', toShopCategories(category_list));
        // A missing product list gives no rows. Making the rows also tells the cart the prices of
        // modifiers.
        this.updateState('productList', this.rows.forList(product_list));
        this.noteTerms();
      },
      // Quiet only while `holds` is true and the load is not forced; a forced load shows its
      // failure in either case.
      error: (failure) => void ((this.holds && !isForceCache) || this.showError(failure)),
      cacheId: CacheId.PRODUCT_LIST,
      latest: this.latest,
      isForceCache,
      destroyRef,
    });
  }

  /** The products of a category at the order's sale point. It leaves the state alone and shows no failure. */
  async fetchSliderProductList({
    categoryId,
    isForceCache,
    destroyRef,
  }: CategoryLoad): Promise<ProductRow[]> {
    const { showCaseId } = this.cartStore;
    // Filled by `next` before the await below ends. If the reply has no products, the result is an
    // empty array; a failed request rejects instead.
    let products: ProductListPage['product_list'] | undefined;
    await this.runObservable({
      question: {
        ...this.order.getOrderParams(),
        category_id: categoryId,
        product_showcase_id: showCaseId,
      },
      source$: (question) => this.api.shopProductListPage(question),
      next: ({ product_list }) => (products = product_list),
      cacheId: CacheId.PRODUCT_LIST,
      isShowLoading: false,
      isForceCache,
      destroyRef,
    });
    return this.rows.forSlider(products);
  }
}
