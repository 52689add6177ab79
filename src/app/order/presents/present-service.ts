import { inject, Injectable, signal } from '@angular/core';
import type { CartProduct } from '../../core/order-records';
import { ApiService } from '../../core/server';
import { AppSettingsStateService } from '../../core/store';
import { CartStore } from '../params/cart-store';
import { OrderCartStateService } from '../params/order-cart-state-service';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { AT_THE_TILL_ONLY, type Present, toPresent } from './present';

type PresentSalePoints = { [Key in 'id' | 'external_id']: string | null } & {
  physical_sale_point_ids: string[] | null;
};
type ProductOfPresent = Pick<CartProduct['product'], 'external_id'>;

interface Units {
  product: ProductOfPresent;
  /** One when not given. */
  count?: number;
}

interface Presents {
  all: Present[];
  /** All loaded presents, without those that `filterCartProducts` last found in the cart. */
  full: Present[];
  /** Not in the cart. */
  available: Present[];
  inCart: Present[];
}

const NO_SALE_POINTS: PresentSalePoints = { id: null, external_id: null, physical_sale_point_ids: null };

/** The buyer's presents, and which of them are in the cart. */
@Injectable({ providedIn: 'root' })
export class PresentService {
  private readonly api = inject(ApiService);
  private readonly appSettings = inject(AppSettingsStateService);
  private readonly cartStore = inject(CartStore);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly shop = inject(ShopSettingsStore);

  private readonly presents = signal<Presents>({ all: [], full: [], available: [], inCart: [] });
  private salePointsForPresent = NO_SALE_POINTS;

  get fullPresentList(): Present[] {
    return this.presents().full;
  }

  get localPresentList(): Present[] {
    return this.presents().available;
  }

  get presentsInCart(): Present[] {
    return this.presents().inCart;
  }

  /** Those that cost nothing in this order. */
  get presentsOfOrder(): Present[] {
    return this.presentsInCart.filter((present) => present.realization_channel !== AT_THE_TILL_ONLY);
  }

  /** Loads the presents that can be had with the current menu. When the load fails, this fails. */
  async loadAndPreparePresentList(): Promise<Present[]> {
    const showCaseId = this.findShowCaseId();
    if (!showCaseId) return [];
    const { list } = await this.api.giftList({ product_showcase_id: showCaseId });
    const presents = [...list].sort((a, b) => a.realization_channel - b.realization_channel).map(toPresent);
    this.presents.update(({ inCart }) => ({ all: presents, full: presents, available: presents, inCart }));
    return presents;
  }

  /** Finds out which units of the cart are presents. It is priced without them too, so a failure is only logged. */
  async loadForCart(): Promise<void> {
    await this.loadAndPreparePresentList().catch(console.warn);
    // A calculation matches the presents with the lines too, but it may have come before the presents.
    this.matchCalculatedCart(Object.values(this.orderCart.products));
  }

  /** Loads the presents that are not in the cart. After a failure they stay as they were. */
  async refresh(): Promise<void> {
    try {
      await this.loadAndPreparePresentList();
      this.filterCartProducts();
    } catch (error) {
      console.error(error);
    }
  }

  /** Finds out which of the loaded presents are in the cart. */
  filterCartProducts(): void {
    const { all, full } = this.presents();
    const { available, inCart } = match(
      { all, full, available: full, inCart: [] },
      Object.values(this.orderCart.products),
    );
    this.presents.set({ all, full: available, available, inCart });
  }

  /** Makes all presents available again, and then takes one for each whole unit of these lines. */
  matchCalculatedCart(lines: Units[]): void {
    this.presents.update(({ all, full }) => match({ all, full, available: all, inCart: [] }, lines));
  }

  /** The present goes into the cart. */
  deleteFromLocalPresentList(product: ProductOfPresent): void {
    this.presents.update((presents) => moveToCart(presents, product));
  }

  /** A present for each whole unit goes into the cart. */
  takeUnits(units: Units): void {
    this.presents.update((presents) => match(presents, [units]));
  }

  /** The present is out of the cart again. */
  addToLocalPresentList({ external_id }: ProductOfPresent): void {
    this.presents.update((presents) => {
      const isOne = (present: Present) => present.external_id === external_id;
      const { full, available, inCart } = presents;
      const own = full.filter(isOne);
      if (own.length <= available.filter(isOne).length) return presents;
      return {
        ...presents,
        available: [...available, own.at(-1)!],
        inCart: without(inCart, inCart.findIndex(isOne)),
      };
    });
  }

  /** With `onlineOnly`, presents are not counted that are given only at a sale point. */
  getCountPresentInFullList(productId: string, onlineOnly = false): number {
    return this.fullPresentList.filter(
      ({ id, realization_channel }) =>
        id === productId && !(onlineOnly && realization_channel === AT_THE_TILL_ONLY),
    ).length;
  }

  /** Sets the present whose sale points the list shows next. */
  setSalePointsForPresent({ id, external_id, physical_sale_point_ids }: PresentSalePoints): void {
    this.salePointsForPresent = { id, external_id, physical_sale_point_ids };
  }

  getSalePointsForPresent(): PresentSalePoints {
    return this.salePointsForPresent;
  }

  cancelSalePointsForPresent(): void {
    this.salePointsForPresent = NO_SALE_POINTS;
  }

  private findShowCaseId(): string | null {
    if (this.appSettings.isMonoShowCase) {
      const showCaseId = this.shop.showCases[0]?.id;
      if (!showCaseId) console.warn('не установлена витрина при активной мультивитрине моновитрине');
      return showCaseId ?? null;
    }
    if (!this.appSettings.isMultiShowCase) return null;
    const { showCaseId } = this.cartStore;
    if (!showCaseId) console.warn('не установлена витрина при активной мультивитрине');
    return showCaseId;
  }
}

function without(presents: Present[], index: number): Present[] {
  return presents.filter((_present, place) => place !== index);
}

function moveToCart(presents: Presents, { external_id }: ProductOfPresent): Presents {
  const { available, inCart } = presents;
  const index = available.findIndex((present) => !!external_id && present.external_id === external_id);
  if (index < 0) return presents;
  return {
    ...presents,
    available: without(available, index),
    inCart: [...inCart, { ...available[index] }],
  };
}

/** One present for each whole unit. */
function match(presents: Presents, lines: Units[]): Presents {
  return lines.reduce((rest, { product, count = 1 }) => {
    for (let unit = 1; unit <= count; unit++) rest = moveToCart(rest, product);
    return rest;
  }, presents);
}
