import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewDidLeave, ViewWillEnter } from '@ionic/angular';
import { filter } from 'rxjs';
import { LateBlockComponent } from '../../core/areas';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import { AppSettingsStateService } from '../../core/store';
import { VarTextPipe } from '../../core/texts';
import { ShopCartButtonComponent } from '../../order/cart-button';
import { OrderCartStateService, OrderDateTimeStateService } from '../../order/params';
import { OrderParamsButtonComponent } from '../../order/params-button';
import { EcomGoalCode, WexorService } from '../../shell/events';
import { ProductSkeletonComponent } from '../../ui/catalog-skeletons';
import { EmptyNoteComponent } from '../../ui/empty-note';
import { PageComponent } from '../../ui/page';
import { ProductListStateService } from '../catalogue/product-list-state-service';
import type { ProductRow } from '../catalogue/product-row';
import { ShopDeskButtonsComponent } from '../catalogue/shop-desk-buttons-component';
import { SHOP_PAGE_PROVIDERS, ShopPageService } from '../catalogue/shop-page-service';
import { CategoryTilesComponent } from '../category-tile/category-tiles-component';
import { ProductCardTaps } from '../product-card/product-card-taps';
import { ProductGridComponent } from '../product-card/product-grid-component';
import { SearchFieldComponent } from '../search/search-field-component';
import { SearchListComponent } from '../search/search-list-component';

/** One category: its sub-categories and its products. */
@Component({
  selector: 'app-shop-product-list',
  imports: [
    CategoryTilesComponent,
    EmptyNoteComponent,
    LateBlockComponent,
    OrderParamsButtonComponent,
    PageComponent,
    ProductGridComponent,
    ProductSkeletonComponent,
    SearchFieldComponent,
    SearchListComponent,
    ShopCartButtonComponent,
    ShopDeskButtonsComponent,
    VarTextPipe,
  ],
  templateUrl: './shop-product-list-component.html',
  styles: `
    .title-bone {
      width: 140px;
      height: 20px;
    }
  `,
  providers: [SHOP_PAGE_PROVIDERS, ProductListStateService],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopProductListComponent implements ViewWillEnter, ViewDidLeave {
  private readonly categoryId = inject(ActivatedRoute).snapshot.paramMap.get('categoryId') ?? '';
  private readonly destroyRef = inject(DestroyRef);
  private readonly events = inject(WexorService);
  private readonly org = inject(OrgService);
  private readonly taps = inject(ProductCardTaps);
  private readonly texts = inject(VarTextPipe);
  protected readonly nav = inject(NavService);
  protected readonly orderCart = inject(OrderCartStateService);
  protected readonly page = inject(ShopPageService);
  protected readonly state = inject(ProductListStateService);

  protected readonly customerType = inject(AppSettingsStateService).categoriesTypeRetail ? 'retail' : 'list';
  /** The brand rellisk has a plain list of its own for guests at a table. */
  protected readonly isTableMenu = computed(() => this.org.isRellisk && !!this.page.desk()?.isAddOrderAllow);
  /** What is in sight stays, and the guest's place in it, until its successor is there. */
  protected readonly isLoading = computed(() => this.state.loading && !this.state.category);
  /** There is nothing to keep in sight. */
  protected readonly hasFailed = signal(false);
  protected readonly heading = computed(() => {
    const item = this.isLoading() ? null : this.state.category;
    return this.page.heading(item ? this.texts.transform('shop.product-list.header.title', { item }) : '');
  });
  protected readonly tableMenu = () =>
    import('../../order/table-menu').then((m) => m.RegisteredDeskProductListComponent);
  /** It hands back one of the rows that it was given. */
  protected readonly choose = (row: object) =>
    this.taps.onProductPriceClick({ row: row as ProductRow, viewType: 'row', fromSlider: false });
  private isShown = true;

  constructor() {
    // Again with each new day: the phone may sleep on this page.
    effect(() => {
      this.page.newDay();
      untracked(() => this.state.loading || void this.initFetchProducts(false));
    });
    inject(OrderDateTimeStateService)
      .changeOrderParamsEvent$.pipe(
        filter(() => this.isShown),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this.initFetchProducts(true));
  }

  ionViewWillEnter(): void {
    if (!this.isShown) this.reportVisit();
    this.isShown = true;
  }

  ionViewDidLeave(): void {
    this.isShown = false;
  }

  protected readonly doRefresh = (isPulled: boolean) => this.fetchProducts({ isForceCache: isPulled });

  /** `force`: the order has another time or place, for which no remembered product holds. */
  private async initFetchProducts(force: boolean): Promise<void> {
    if (await this.fetchProducts({ isForceCache: force, isForceGroupCache: force })) this.reportVisit();
  }

  private reportVisit(): void {
    const { id = '', name = '' } = this.state.category ?? {};
    this.events.getEvents().goal(EcomGoalCode.VisitCatalogPage, { item_id: id, item_name: name });
  }

  /** False when it has failed; an alert has told why. */
  private async fetchProducts(force: {
    isForceCache: boolean;
    isForceGroupCache?: boolean;
  }): Promise<boolean> {
    const { categoryId, destroyRef, state } = this;
    this.hasFailed.set(false);
    try {
      await state.fetchProductList({ ...force, categoryId, destroyRef });
      return true;
    } catch {
      this.hasFailed.set(!state.category);
      return false;
    }
  }
}
