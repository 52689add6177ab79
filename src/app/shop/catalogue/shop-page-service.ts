import { computed, inject, Injectable, type Provider, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { map, skip, switchMap, timer } from 'rxjs';
import { ConnectionSigns } from '../../core/network';
import { ApiRequestDelay } from '../../core/start';
import { AppLoadingStateService, AppSettingsStateService, OrderStateService } from '../../core/store';
import { ShopSettingsStore } from '../../order/settings';
import { MinuteClock } from '../../order/times';
import type { ViewType } from './product-row';

/** A phone that wakes knows by then whether it has a connection. */
const WAKES_MS = 1000;

/** What both pages of the catalogue have in common: the way they show it, the search, the guest's table. */
@Injectable()
export class ShopPageService {
  private readonly settings = inject(AppSettingsStateService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly orderState = inject(OrderStateService);
  private readonly signs = inject(ConnectionSigns);

  readonly isMainPage = this.settings.mainPageTypeCatalog;
  readonly viewType: ViewType = this.settings.menuViewRow ? 'row' : 'column';
  /** The categories have pages of their own, other than in the slider; also where the shop has not chosen its menu yet. */
  readonly hasTiles = !this.settings.categoriesTypeSlider;
  readonly allowSearch = this.hasTiles && !!this.shop.allow_search_in_product_list;

  readonly search = signal('');
  /** While the keyboard is up, a tap on the page only closes it. */
  readonly isSearchFocus = signal(false);

  /**
   * Changes when a new day has begun while the page was open, and its menu can be asked for: a phone that has slept on
   * the page wakes before its connection does.
   */
  readonly newDay = toSignal(
    toObservable(inject(MinuteClock).today).pipe(
      skip(1),
      switchMap((day) =>
        timer(WAKES_MS).pipe(
          switchMap(() => this.signs.network()),
          map(() => day),
        ),
      ),
    ),
  );

  /** The table at which the guest has registered. */
  readonly desk = computed(() => this.orderState.table);

  /** At a table the place stands above; the table begins the second line, where no long name can push it out. */
  heading(title: string): { title: string; subtitle: string } {
    const desk = this.desk();
    const place = desk?.physicalSalePoint?.name;
    const page = [desk?.deskTitle, title].filter(Boolean).join(' · ');
    return place ? { title: place, subtitle: page } : { title: page, subtitle: '' };
  }
}

export const SHOP_PAGE_PROVIDERS: Provider[] = [
  ShopPageService,
  {
    provide: ApiRequestDelay,
    // When the app starts into the catalogue, the guest has waited already: no skeleton need last for its own sake.
    useFactory: () =>
      inject(AppLoadingStateService).isCovered ? 0 : inject(ApiRequestDelay, { skipSelf: true }),
  },
];
