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
type Told = Pick<ServerState, (typeof NAMES)[number]>;
/** A city that the app does not know is no news: the server may know it. */
const NOTHING: Told = { city_id: null };

/**
 * Tells the server the type, the place, the brand, the showcase and the city of the order as the screen shows them. It
 * alone does: whoever changes one of them changes the order's state, and nothing else. The server prices and places an
 * order by what it was last told, so both wait for `settle`.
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
  /** A value is missing from the moment its post begins until the answer is in: a lost answer is no "no". */
  private confirmed = NOTHING;
  private readonly busy = signal(false);
  private start?: Promise<void>;
  private telling?: Promise<void>;
  private orderOnItsWay?: Promise<unknown>;

  /** The server is being told. */
  get isBusy(): boolean {
    return this.busy();
  }

  /**
   * Asks the server what it keeps, has that taken over, and follows the order from then on. Never fails: when the server
   * can't be asked, it hears of the order with the first change or with whoever waits for `settle`.
   */
  begin(takeOver: (kept: ServerState) => void): Promise<void> {
    return (this.start ??= this.askAndFollow(takeOver));
  }

  /** Ends when the server has said what it keeps, or could not. */
  get hasAsked(): Promise<void> {
    return this.start ?? Promise.resolve();
  }

  /** Ends when the server has confirmed what the screen shows; fails when it can't be told. */
  settle(): Promise<void> {
    return (this.telling ??= this.tell());
  }

  /** The server books an order as it was last told: no change is told until the order has its answer. */
  holdFor<Reply>(order: Promise<Reply>): Promise<Reply> {
    this.orderOnItsWay = order.catch(() => undefined);
    return order;
  }

  /** The guest has changed the order, perhaps before the app was last closed, and the server has not answered to that. */
  get isUntold(): boolean {
    return !!this.settings.get('isOrderUntold');
  }

  /** Somebody else may have told the server of another order. */
  forget(): void {
    this.confirmed = NOTHING;
  }

  /** A tapped showcase of another brand does not belong to the order, nor one that was tapped before a table was taken. */
  private get showCaseId(): string | null {
    const tapped = this.states.field(CartState, 'showCaseIdFromBtn');
    const { brandId } = this.place;
    if (brandId && this.shop.getBrandIdByShowCaseId(tapped) === brandId) return tapped;
    const ofBrand = brandId && this.shop.getShowCaseIdByBrandId(brandId);
    return ofBrand || this.orderState.getShowCaseId() || tapped || null;
  }

  private async askAndFollow(takeOver: (kept: ServerState) => void): Promise<void> {
    const kept = await this.serverState.getOnce().catch(() => null);
    if (kept) {
      this.confirmed = Object.fromEntries(NAMES.map((name) => [name, kept[name] || null]));
      takeOver(kept);
    }
    const unchanged = kept ? null : untracked(this.shown);
    effect(
      () => {
        if (this.shown() !== unchanged) untracked(() => void this.settle().catch(console.warn));
      },
      { injector: this.injector },
    );
  }

  /** One post at a time, until nothing differs. A post without an answer is repeated once. */
  private async tell(): Promise<void> {
    try {
      await this.start;
      if (this.news()) {
        this.settings.set('isOrderUntold', true); // on a poor line the guest may load the page anew
        await this.orderOnItsWay;
      }
      let isRepeated = false;
      for (let news = this.news(); news; news = this.news()) {
        this.busy.set(true);
        try {
          await this.post(news);
          isRepeated = false;
        } catch (failure) {
          const isLost = !!(failure as Partial<ConnectionWarning>).url;
          if (!isLost) this.settings.remove('isOrderUntold'); // the server has heard of it
          if (isRepeated || !isLost) throw failure;
          isRepeated = true;
        }
      }
      if (this.isUntold) this.settings.remove('isOrderUntold');
    } finally {
      this.busy.set(false);
      this.telling = undefined;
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

/** The values of one record that the other lacks or has otherwise. */
function difference(one: Told, other: Told): Told {
  return Object.fromEntries(
    NAMES.filter((name) => one[name] !== other[name]).map((name) => [name, one[name]]),
  );
}
