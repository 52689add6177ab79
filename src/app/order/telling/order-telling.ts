import { computed, effect, inject, Injectable, Injector, signal, untracked } from '@angular/core';
import { type ConnectionWarning, type ServerState, StatefullService } from '../../core/server';
import { SettingsService } from '../../core/storage';
import { CartState, OrderStateService, Store } from '../../core/store';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';

const NAMES = [
  'type',
  'address_id',
  'takeaway_physical_sale_point_id',
  'brand_id',
  'showcase_id',
  'city_id',
] as const;
/** For all menus that wait for the same telling: later than this they are better with old prices than not at all. */
const LONGEST_WAIT_MS = 10_000;
type Told = Pick<ServerState, (typeof NAMES)[number]>;
/** When the app knows no city, it does not tell the server so: the server may know one. */
const NOTHING: Told = { city_id: null };

/**
 * Tells the server the type, the place, the brand, the showcase and the city of the order as the screen shows them.
 * Whoever changes one of them changes only the order's state. (Only the sheet for the country clears the city there
 * itself, and `OrderDateTimeStateService` tells the time.) The server prices and books an order by what it was last
 * told, so both wait for `settle`.
 */
@Injectable({ providedIn: 'root' })
export class OrderTelling {
  private readonly injector = inject(Injector);
  private readonly serverState = inject(StatefullService);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly orderState = inject(OrderStateService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly states = inject(Store);
  private readonly settings = inject(SettingsService);

  private readonly shown = computed<Told>(
    () => ({
      type: (this.orderType.type?.value ?? null) as Told['type'],
      address_id: this.place.deliveryAddressId || null,
      takeaway_physical_sale_point_id: this.place.orderSalePoint?.id ?? null,
      brand_id: this.place.brandId || null,
      showcase_id: this.showCaseId,
      city_id: this.place.cityId || null,
    }),
    { equal: (one, other) => !Object.keys(difference(one, other)).length },
  );
  /**
   * What the server has confirmed. While a value is being sent, it is missing here: if the answer is lost, nobody knows
   * what the server has.
   */
  private confirmed = NOTHING;
  /**
   * What the server was last told, here or by another tab. A menu tells it anything else: what has changed in this very
   * moment, and what had no answer. Before the app has asked what the server keeps, a menu tells nothing.
   */
  private told?: Told;
  private readonly busy = signal(false);
  private start?: Promise<void>;
  private telling?: Promise<void>;
  private menusWait?: Promise<unknown>;
  private orderOnItsWay?: Promise<unknown>;

  /** Something is being sent to the server. */
  get isBusy(): boolean {
    return this.busy();
  }

  /**
   * Asks the server what it keeps, hands that to `takeOver`, and tells the server each later change of the order. Never
   * fails: when the server can't be asked, it is told with the first change, or when somebody calls `settle`.
   */
  begin(takeOver: (kept: ServerState) => void): Promise<void> {
    return (this.start ??= this.askAndFollow(takeOver));
  }

  /** Ends when the server has said what it keeps, or could not be asked. */
  get hasAsked(): Promise<void> {
    return this.start ?? Promise.resolve();
  }

  /** Ends when the server has confirmed what the screen shows. Fails when it can't be told. */
  settle(): Promise<void> {
    return (this.telling ??= this.tell());
  }

  /**
   * The server books an order with the values that it was last told. So no change is sent until the order has its
   * answer.
   */
  holdFor<Reply>(order: Promise<Reply>): Promise<Reply> {
    this.orderOnItsWay = order.catch(() => undefined);
    return order;
  }

  /** The guest has changed something, now or before the app was last closed, and the server has not confirmed it. */
  get isUntold(): boolean {
    return !!this.settings.get('isOrderUntold');
  }

  /** The server may still give the menu of another place. Brand and showcase are named by the request itself. */
  get isPlaceUntold(): boolean {
    return Object.keys(this.news() ?? {}).some((name) => name !== 'brand_id' && name !== 'showcase_id');
  }

  /**
   * Ends when the server gives the menu of the order's place. False when it could not be told of it soon, or if another
   * tab has told it another place. That stays: whoever only looks at a menu changes no order.
   */
  async settlePlace(): Promise<boolean> {
    if (!this.isPlaceUntold) return true;
    const hasNews = this.told && this.told !== untracked(this.shown);
    if (!this.telling && !hasNews) return false;
    this.menusWait ??= new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT_MS));
    await Promise.race([this.menusWait, this.settle().catch(console.warn)]);
    return !this.isPlaceUntold;
  }

  /** Call it when another tab may have told the server other values: all of them are sent again. */
  forget(): void {
    this.confirmed = NOTHING;
    this.told = untracked(this.shown);
  }

  /** The showcase of the order. One that was tapped, or that of a table, goes before the others of its brand. */
  get showCaseId(): string | null {
    const tapped = this.states.field(CartState, 'showCaseIdFromBtn');
    const { brandId } = this.place;
    const atTable = this.orderState.getShowCaseId();
    const isOfBrand = (id: string) => this.shop.getBrandIdByShowCaseId(id) === brandId;
    const ofType = this.orderType.type ? this.orderType.showCaseIds : []; // without a type, the main one may decide it
    const ofBrand =
      brandId && ([tapped, atTable].find(isOfBrand) ?? this.shop.getShowCaseIdByBrandId(brandId, ofType));
    return ofBrand || atTable || tapped || null;
  }

  private async askAndFollow(takeOver: (kept: ServerState) => void): Promise<void> {
    const kept = await this.serverState.getOnce().catch(() => null);
    if (kept) {
      this.confirmed = Object.fromEntries(NAMES.map((name) => [name, kept[name] || null]));
      takeOver(kept);
    }
    this.told = NOTHING;
    const unchanged = kept ? null : untracked(this.shown);
    effect(
      () => {
        if (this.shown() !== unchanged) untracked(() => void this.settle().catch(console.warn));
      },
      { injector: this.injector },
    );
  }

  /**
   * Sends the differences, one post after the other, until there are none. A post without an answer is sent once more.
   */
  private async tell(): Promise<void> {
    try {
      await this.start;
      if (this.news()) {
        this.settings.set('isOrderUntold', true); // on a poor line the guest may reload the page before the server answers
        await this.orderOnItsWay;
      }
      let isRepeated = false;
      for (let news = this.news(); news; news = this.news()) {
        this.busy.set(true);
        this.told = untracked(this.shown);
        try {
          await this.post(news);
          isRepeated = false;
        } catch (failure) {
          const isLost = !!(failure as Partial<ConnectionWarning>).url;
          if (!isLost) this.settings.remove('isOrderUntold'); // the server has heard of it
          if (isLost) this.told = NOTHING;
          if (isRepeated || !isLost) throw failure;
          isRepeated = true;
        }
      }
      if (this.isUntold) this.settings.remove('isOrderUntold');
    } finally {
      this.busy.set(false);
      this.telling = undefined;
      this.menusWait = undefined;
    }
  }

  private news(): Told | null {
    const news = difference(untracked(this.shown), this.confirmed);
    return Object.keys(news).length ? news : null;
  }

  private async post(news: Told): Promise<void> {
    this.confirmed = Object.fromEntries(Object.entries(this.confirmed).filter(([name]) => !(name in news)));
    await this.serverState.set(news);
    this.confirmed = { ...this.confirmed, ...news };
  }
}

/** Before the shop is asked for a menu. */
export function settlePlace(): Promise<boolean> {
  return inject(OrderTelling).settlePlace();
}

/** The values of `one` that are missing in `other`, or different there. */
function difference(one: Told, other: Told): Told {
  return Object.fromEntries(
    NAMES.filter((name) => one[name] !== other[name]).map((name) => [name, one[name]]),
  );
}
