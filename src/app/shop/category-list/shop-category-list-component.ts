import {
  type AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import type { ViewWillEnter } from '@ionic/angular';
import { MainPageUpdateStateService } from '../../core/main-page';
import { MenuTerms } from '../../core/menus';
import { ModalCtrlService } from '../../core/modals';
import { NavService, readFlag } from '../../core/navigation';
import { NavigationActionCode } from '../../core/platform';
import { AppSettingsStateService } from '../../core/store';
import { VarTextPipe } from '../../core/texts';
import { ChooseAddressService } from '../../order/addresses';
import { ShopCartButtonComponent } from '../../order/cart-button';
import { OrderDateTimeStateService } from '../../order/params';
import { OrderParamsButtonComponent } from '../../order/params-button';
import { OrderTelling } from '../../order/telling';
import { NavigationActionService } from '../../shell/actions';
import { EcomGoalCode, WexorService } from '../../shell/events';
import { CatalogSkeletonComponent } from '../../ui/catalog-skeletons';
import { EmptyNoteComponent } from '../../ui/empty-note';
import { PageComponent } from '../../ui/page';
import { CategoryListStateService } from '../catalogue/category-list-state-service';
import { ShopDeskButtonsComponent } from '../catalogue/shop-desk-buttons-component';
import { SHOP_PAGE_PROVIDERS, ShopPageService } from '../catalogue/shop-page-service';
import { CategorySliderComponent } from '../category-slider/category-slider-component';
import { CategoryTilesComponent } from '../category-tile/category-tiles-component';
import { SearchFieldComponent } from '../search/search-field-component';
import { SearchListComponent } from '../search/search-list-component';

/** The entry of the shop: its categories as tiles, or all its products under a strip of them. */
@Component({
  selector: 'app-shop-category-list',
  imports: [
    CatalogSkeletonComponent,
    CategorySliderComponent,
    CategoryTilesComponent,
    EmptyNoteComponent,
    OrderParamsButtonComponent,
    PageComponent,
    SearchFieldComponent,
    SearchListComponent,
    ShopCartButtonComponent,
    ShopDeskButtonsComponent,
    VarTextPipe,
  ],
  templateUrl: './shop-category-list-component.html',
  styles: `
    .balance {
      display: flex;
      align-items: center;
      gap: var(--s1);
      padding: 0 var(--s2);
      white-space: nowrap;
    }
  `,
  providers: [SHOP_PAGE_PROVIDERS, CategoryListStateService],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopCategoryListComponent implements AfterViewInit, ViewWillEnter {
  private readonly actions = inject(NavigationActionService);
  private readonly addresses = inject(ChooseAddressService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly events = inject(WexorService);
  private readonly nav = inject(NavService);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly slider = viewChild(CategorySliderComponent);
  private readonly telling = inject(OrderTelling);
  private readonly terms = inject(MenuTerms);
  protected readonly page = inject(ShopPageService);
  protected readonly state = inject(CategoryListStateService);

  protected readonly isSlider = inject(AppSettingsStateService).categoriesTypeSlider;
  /** A menu may name a category while this page is open already. */
  private readonly query = toSignal(this.route.queryParamMap, {
    initialValue: this.route.snapshot.queryParamMap,
  });
  protected readonly scrollToCategoryId = computed(() =>
    readFlag(this.query().get('isScrollToCategory')) ? this.query().get('categoryId') : null,
  );
  /** What is in sight stays, and the guest's place in it, until its successor is there. */
  protected readonly isLoading = computed(() => this.state.loading && !this.state.categoryList);
  /** There is nothing to keep in sight. */
  protected readonly hasFailed = signal(false);
  /** The terms of the menu in sight. Empty where the next visit has to ask again. */
  private loadedFor = '';

  constructor() {
    void this.fetchCatalog(false);
    inject(OrderDateTimeStateService)
      .changeOrderParamsEvent$.pipe(takeUntilDestroyed())
      .subscribe(() => void this.doRefresh(false, true));
    if (this.page.isMainPage) {
      inject(MainPageUpdateStateService)
        .updateMainPageEvent$.pipe(takeUntilDestroyed())
        .subscribe(() => void this.state.fetchMainPageData(true, this.destroyRef).catch(console.warn));
    }
    // This page stays open while a menu item leads into the shop of another brand.
    effect(() => {
      if (this.state.isOfAnotherShowCase) untracked(() => void this.fetchCatalog(false));
    });
    // A menu item leads to its category also when the guest has scrolled away since.
    effect(() => {
      const now = this.router.lastSuccessfulNavigation();
      const isRepeated = now?.finalUrl?.toString() === now?.previousNavigation?.finalUrl?.toString();
      if (now && isRepeated) untracked(() => this.slider()?.scrollToCategory(this.scrollToCategoryId()));
    });
    // The phone may sleep on this page until the next day.
    effect(() => {
      this.page.newDay();
      untracked(() => this.refreshOld());
    });
    void inject(ModalCtrlService).closeModal('isActionAndCloseModals');
  }

  ngAfterViewInit(): void {
    this.events.getEvents().goal(EcomGoalCode.VisitCatalogPage);
  }

  ionViewWillEnter(): void {
    const salePoint = this.page.desk()?.physicalSalePoint;
    if (salePoint) this.addresses.setSalePoint(salePoint).catch(console.error);
  }

  /** After a pull the slider's products are asked for anew, too; else only those of another time or place. */
  protected readonly doRefresh = async (isPulled: boolean, force = isPulled) => {
    await this.fetchCatalog(force);
    const hasAll = await this.slider()?.uploadAll(this.state.categoryList ?? [], isPulled);
    if (hasAll === false) this.loadedFor = '';
  };

  /** At a table "back" leads to the main page, not to where the table's code was scanned. */
  protected readonly goBackForRegisterDesk = () => void this.nav.main();

  protected openMenu(): void {
    this.actions.doAction({ action: NavigationActionCode.MENU });
  }

  private refreshOld(): void {
    if (this.loadedFor !== this.terms.now) void this.doRefresh(false, true);
  }

  private async fetchCatalog(force: boolean): Promise<void> {
    this.hasFailed.set(false);
    this.loadedFor = this.terms.now;
    try {
      await this.state.fetchCatalog(force, this.destroyRef);
      if (this.telling.isPlaceUntold) this.loadedFor = ''; // it may still be the menu of the old café
    } catch {
      this.loadedFor = '';
      this.hasFailed.set(!this.state.categoryList); // an alert has told why
    }
  }
}
