import { inject, Injectable, type DestroyRef } from '@angular/core';
import { ApiService } from '../server/api-service';
import type { CatalogueRequest, ProductRecommendation } from '../server/records';
import { BaseStateService } from '../start/base-state-service';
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
export class ProductInfoStateService extends BaseStateService<ProductInfoState> {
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

  /** `placeAndTime` of the order: the prices depend on it. */
  fetchRecommendation(productId: string, destroyRef: DestroyRef, placeAndTime?: string): Promise<void> {
    const question = [productId, placeAndTime];
    const wanted = question.join();
    // The guest may open another product before the reply comes. What goes with the last one must not stand beside it.
    if (this.recommendedFor !== wanted) this.updateState('recommendations', []);
    this.recommendedFor = wanted;
    return this.runObservable({
      question,
      source$: () => this.api.relatedProductsRecommendation({ products_ids: [productId] }),
      next: ({ data }) => {
        if (this.recommendedFor === wanted) this.updateState('recommendations', data);
      },
      error: (failure) => void this.showError(failure),
      destroyRef,
      cacheId: CacheId.PRODUCT_RECOMMENDATION,
      isShowLoading: false,
      delayTime: 0,
    });
  }

  fetchProductListNoAuth(params: CatalogueRequest, destroyRef: DestroyRef): Promise<void> {
    return this.runObservable({
      question: params,
      source$: (question) => this.api.productList(question),
      next: ({ success: _success, md5: _md5, logger: _logger, ...categories }) =>
        this.updateState('productListNoAuth', categories as ProductListNoAuth),
      error: (failure) => void this.showError(failure),
      destroyRef,
      cacheId: CacheId.PRODUCT_LIST_NO_AUTH,
    });
  }
}
