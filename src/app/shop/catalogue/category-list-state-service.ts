import { type DestroyRef, inject, Injectable, signal } from '@angular/core';
import { MenuStateService } from '../../core/menus';
import { ApiService, type ProductListPage } from '../../core/server';
import { CacheId, Latest } from '../../core/start';
import { AppSettingsStateService } from '../../core/store';
import { CartStore } from '../../order/params';
import { OrderService } from '../../order/set-up';
import { OrderSalePointStateService } from '../../order/type-and-place';
import { type ShopCategory, toShopCategories } from './shop-category';

interface CatalogState {
  loading: boolean;
  /** Null until the first load. */
  categoryList: ShopCategory[] | null;
  balance: number;
}

/** The first level of the catalogue, and the buyer's bonuses for its header. The page provides it. */
@Injectable()
export class CategoryListStateService extends MenuStateService<CatalogState> {
  private readonly api = inject(ApiService);
  private readonly cartStore = inject(CartStore);
  private readonly order = inject(OrderService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly settings = inject(AppSettingsStateService);
  private readonly latest = new Latest();
  /** The showcase that was asked for last. */
  readonly ownShowCaseId = signal<string | null>(null);

  constructor() {
    super({ loading: false, categoryList: null, balance: 0 });
  }

  /** The guest has entered another menu since the last load. Without brands that may be the whole catalogue. */
  get isOfAnotherShowCase(): boolean {
    const showCaseId = this.order.getProdctShowCaseId();
    const isSettled = !!showCaseId || !this.cartStore.brands.length;
    return isSettled && showCaseId !== this.ownShowCaseId();
  }

  get loading(): boolean {
    return this.getProp('loading');
  }

  get categoryList(): ShopCategory[] | null {
    return this.getProp('categoryList');
  }

  get balance(): number {
    return this.getProp('balance');
  }

  /** `force` passes over every stored reply. A failure has been shown when this fails. */
  fetchCatalog(force: boolean, destroyRef: DestroyRef): Promise<void> {
    const { order_time = null } = this.order.getOrderParams(false);
    if (this.isOfAnotherShowCase) this.updateState('categoryList', null); // also when the new one cannot be had
    const showCaseId = this.order.getProdctShowCaseId();
    this.ownShowCaseId.set(showCaseId);
    return this.runObservable({
      question: { order_time, ...(showCaseId && { product_showcase_id: showCaseId }) },
      source$: (question) => this.api.shopRootCategoryListPage(question),
      next: ({ category_list }) => {
        const categories = this.withBorrowedPictures(numbersFirst(toShopCategories(category_list)));
        this.updateState('categoryList', categories);
        const isAgain = this.holds && !force;
        this.noteTerms();
        if (!this.settings.categoriesTypeSlider)
          this.prepareImages(categories, destroyRef).catch(console.error);
        this.fetchMainPageData(false, destroyRef, isAgain).catch(console.warn);
      },
      error: (failure) => void ((this.holds && !force) || this.showError(failure)),
      cacheId: CacheId.CATEGORY_LIST,
      isForceCache: force,
      latest: this.latest,
      destroyRef,
    });
  }

  /** `isUpdate`: the bonuses have changed meanwhile. An alert would stand before the order that has just changed them. */
  fetchMainPageData(isUpdate: boolean, destroyRef: DestroyRef, isQuiet = isUpdate): Promise<void> {
    const { cityId } = this.place;
    return this.runObservable({
      question: cityId ? { city_id: cityId } : {},
      source$: (question) => this.api.mainPage(question, true),
      next: ({ card }) => this.updateState('balance', card?.balance_total ?? card?.balanceTotal ?? 0),
      error: (failure) => void (isQuiet || this.showError(failure)),
      cacheId: CacheId.MAIN_PAGE,
      isForceCache: isUpdate,
      isShowLoading: false,
      delayTime: 0,
      destroyRef,
    });
  }

  /** A category without a picture keeps the one that it had: else it would be grey until it has borrowed one anew. */
  private withBorrowedPictures(categories: ShopCategory[]): ShopCategory[] {
    const pictures = new Map(this.categoryList?.map(({ id, raw_image_url }) => [id, raw_image_url]));
    return categories.map((category) => ({
      ...category,
      raw_image_url: category.raw_image_url || pictures.get(category.id),
    }));
  }

  /** A category without a picture borrows one from its page: all of them do, or none. */
  private async prepareImages(categories: ShopCategory[], destroyRef: DestroyRef): Promise<void> {
    const { showCaseId } = this.cartStore;
    const withPicture = async (category: ShopCategory): Promise<ShopCategory> => {
      if (category.raw_image_url) return category;
      let raw_image_url = '';
      await this.runObservable({
        question: { category_id: category.id, ...(showCaseId && { product_showcase_id: showCaseId }) },
        source$: (question) => this.api.shopProductListPage(question),
        next: (page) => (raw_image_url = firstPictureOf(page)),
        cacheId: CacheId.PRODUCT_LIST,
        isShowLoading: false,
        delayTime: 0,
        destroyRef,
      });
      return { ...category, raw_image_url };
    };
    const completed = await Promise.all(categories.map(withPicture));
    if (this.categoryList !== categories) return; // a newer catalogue has come meanwhile
    this.updateState('categoryList', completed);
  }
}

/** Whole-number ids rising, then the others as sent: the order of every record of the language. */
function numbersFirst(categories: ShopCategory[]): ShopCategory[] {
  return Object.values(Object.fromEntries(categories.map((category) => [category.id, category])));
}

function firstPictureOf({ product_list, category_list }: ProductListPage): string {
  const product = Object.values(product_list ?? {}).at(0);
  return (product ? product.full_image_url : category_list?.[0]?.raw_image_url) ?? '';
}
