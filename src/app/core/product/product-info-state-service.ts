import { inject, Injectable, type DestroyRef } from '@angular/core';
import { MenuStateService } from '../menus/menu-state-service';
import { ApiService } from '../server/api-service';
import { isRefusal } from '../server/is-refusal';
import type { CatalogueRequest, ProductRecommendation } from '../server/records';
import { CacheId } from '../start/cache-id';
import type { ProductListNoAuth } from './product';

interface ProductInfoState {
  loading: boolean;
  isErrorResponse: boolean;
  /** An empty list while there are none. */
  recommendations: ProductRecommendation | never[];
  productListNoAuth: ProductListNoAuth | null;
}

/** What goes well with a product, and the product list that needs no login. */
@Injectable({ providedIn: 'root' })
export class ProductInfoStateService extends MenuStateService<ProductInfoState> {
  private readonly api = inject(ApiService);
  private recommendedFor = '';

  readonly loading$ = this.getComputedProp$('loading');
  readonly isErrorResponse$ = this.getComputedProp$('isErrorResponse');
  readonly recommendations$ = this.getComputedProp$('recommendations');

  constructor() {
    super({ loading: false, isErrorResponse: false, recommendations: [], productListNoAuth: null });
  }

  get productListNoAuth(): ProductListNoAuth | null {
    return this.getProp('productListNoAuth');
  }

  fetchRecommendation(productId: string, destroyRef: DestroyRef): Promise<void> {
    const wanted = productId + this.terms.now;
    // The guest may open another product before the reply comes. What goes with the last one must not stand beside it.
    if (this.recommendedFor !== wanted) this.updateState('recommendations', []);
    this.recommendedFor = wanted;
    return this.runObservable({
      question: { products_ids: [productId] },
      source$: (question) => this.api.relatedProductsRecommendation(question),
      next: ({ data }) => {
        if (this.recommendedFor === wanted) this.updateState('recommendations', data);
      },
      // nobody has asked for them, so a poor line is not told of over a complete dish
      error: (failure) => void (isRefusal(failure) && this.showError(failure)),
      destroyRef,
      cacheId: CacheId.PRODUCT_RECOMMENDATION,
      isShowLoading: false,
      delayTime: 0,
    });
  }

  /** `isQuiet`: the guest has not asked for it, and need not hear of a failure. */
  fetchProductListNoAuth(params: CatalogueRequest, destroyRef: DestroyRef, isQuiet = false): Promise<void> {
    return this.runObservable({
      question: params,
      source$: (question) => this.api.productList(question),
      next: ({ success: _success, md5: _md5, logger: _logger, ...categories }) =>
        this.updateState('productListNoAuth', categories as ProductListNoAuth),
      error: (failure) => void (isQuiet || this.showError(failure)),
      destroyRef,
      cacheId: CacheId.PRODUCT_LIST_NO_AUTH,
      delayTime: isQuiet ? 0 : undefined,
    });
  }
}
