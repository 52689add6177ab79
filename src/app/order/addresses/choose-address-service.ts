import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import type { OrderType } from '../../core/platform';
import {
  ApiService,
  type DeliveryAddress,
  isRefusal,
  type SalePoint,
  type WorkingTimeSchedule,
} from '../../core/server';
import { Latest } from '../../core/start';
import { SettingsService } from '../../core/storage';
import { AppStateService, OrderStateService, Store } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { EcomGoalCode, WexorService } from '../../shell/events';
import { CartStore } from '../params/cart-store';
import { OrderDateTimeStateService } from '../params/order-date-time-state-service';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { ShopSettingsUtilsService } from '../settings/shop-settings-utils-service';
import { readSchedule } from '../settings/working-time-schedule';
import { OrderTelling } from '../telling/order-telling';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { DeliveryAddressService } from './delivery-address-service';

/** The settings keys under which the last choices are kept, for each city or brand. */
export type StoragePointKey = 'lastDeliveryAddresses' | 'lastSalePoints';
type StoragePoint<Key extends StoragePointKey> = Key extends 'lastSalePoints' ? SalePoint : DeliveryAddress;

/** Where a delivery goes, and which sale point serves it, with its hours. */
interface Delivery {
  addressId: string | null;
  /** Null as long as it is not known; empty when nobody delivers there. */
  salePointId: string | null;
  hours: WorkingTimeSchedule | null;
}
const NO_DELIVERY: Delivery = { addressId: null, salePointId: null, hours: null };
const LONGEST_WAIT_MS = 3000;

/** Applies a chosen delivery address or sale point to the order, and remembers it for the next one. */
@Injectable({ providedIn: 'root' })
export class ChooseAddressService {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly appState = inject(AppStateService);
  private readonly orderState = inject(OrderStateService);
  private readonly settings = inject(SettingsService);
  private readonly states = inject(Store);
  private readonly texts = inject(VariablesStateService);
  private readonly wexor = inject(WexorService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly utils = inject(ShopSettingsUtilsService);
  private readonly cartStore = inject(CartStore);
  private readonly dateTime = inject(OrderDateTimeStateService);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly printer = inject(DeliveryAddressService);
  private readonly telling = inject(OrderTelling);
  private readonly latest = new Latest();
  /** An address that is on its way into the order, while the server is still asked about it. */
  private choice?: Promise<void>;
  private completion?: Promise<void>;
  private patience?: Promise<unknown>;

  /**
   * Gives the order its brand, and with it the place. Each brand has cafés of its own: the order gets the one that was
   * last chosen for this brand, or none, and the server is asked who brings to the address for it. Without a brand the
   * order keeps its place, because the guest may go on with the same one. Ends when the menu can open.
   */
  async takeBrand(id: string | null, force = false): Promise<void> {
    const former = this.matcherOf('lastSalePoints');
    this.cartStore.setBrandId(id, force);
    if (!id || id === former) return;
    this.latest.begin(); // what is still asked about an address is asked for the other brand
    this.choice = undefined;
    this.delivery = { ...NO_DELIVERY, addressId: this.delivery.addressId };
    this.place.clearOrderSalePoint();
    this.setSalePoint().catch(console.warn);
    await this.waitForDelivery();
  }

  /**
   * Puts the address into the order; without one, the last that was used, but never over a choice of the buyer. The buyer
   * is told when nobody delivers there: an order that has this address loses it, and any other stays as it was. A failed
   * request is shown too, and says nothing about the address.
   */
  async setDeliveryAddress(address?: DeliveryAddress): Promise<void> {
    if (!address && this.choice) return this.choice;
    const chosen = address ?? this.getStoragePoint('lastDeliveryAddresses');
    const choice = this.applyAddress(chosen).finally(() => {
      if (this.choice === choice) this.choice = undefined;
    });
    return (this.choice = choice);
  }

  private async applyAddress(address: DeliveryAddress | null): Promise<void> {
    if (!address) return;
    const isLatest = this.latest.begin();
    try {
      const server = this.shop.is_salepoint_autodetecting && (await this.findSalePoint(address.id));
      if (!isLatest()) return; // the buyer has chosen another one since
      if (server && !this.cartStore.isDeliveryActualSalePoint(server.salePointId)) {
        this.leaveAddress(address.id);
        await this.alerts.error(this.texts.getVariable('salePointDelivery.notSupported'));
        return;
      }
      this.delivery = { ...this.delivery, ...server, addressId: address.id };
      this.setStoragePoint('lastDeliveryAddresses', address);
      this.reportChoice(address);
    } catch (error) {
      console.warn(error);
      if (!isLatest()) return;
      // Only the server's own "no" means that nobody delivers there, not a broken line.
      if (!isRefusal(error)) await this.alerts.error(error);
      else {
        this.leaveAddress(address.id);
        await this.alerts.alert('', this.texts.getVariable('order.noDelivery.text'));
      }
    }
  }

  private get delivery(): Delivery {
    const { deliveryAddressId: addressId, deliverySalePointId: salePointId } = this.place;
    return { addressId, salePointId, hours: this.dateTime.deliverySalePointOrderTime };
  }

  private set delivery({ addressId, salePointId, hours }: Delivery) {
    this.states.batch(() => {
      this.place.setDeliveryAddressId(addressId);
      this.place.setDeliverySalePointId(salePointId);
      this.dateTime.setDeliverySalePointOrderTime(hours);
    });
  }

  /**
   * True for a delivery while it is not known which sale point serves the address: the server has not answered yet, or
   * its answer was lost.
   */
  get isServerUnknown(): boolean {
    const { addressId, salePointId } = this.delivery;
    const isAsked = this.orderType.isDelivery && !!this.shop.is_salepoint_autodetecting;
    return isAsked && !!addressId && salePointId === null;
  }

  /**
   * After a start, and for another brand, it is not known who brings to the address, and until when. This asks, and
   * removes the address when nobody does. When the server does not say, this fails, the address stays, and the next call
   * asks again: the line may be broken, or the shop closed for the night.
   */
  async completeDelivery(): Promise<void> {
    await this.choice;
    // The guest may choose another brand or address during the request.
    while (this.isServerUnknown)
      await (this.completion ??= this.askWhoServes().finally(() => (this.completion = undefined)));
  }

  /**
   * The same for menus, dishes and sums, which are better with what all cafés have than late. Only the order itself needs
   * the answer. All who wait for the same answer have one limit.
   */
  async waitForDelivery(): Promise<void> {
    if (!this.choice && !this.isServerUnknown) return;
    const answer = this.completeDelivery()
      .catch(console.warn)
      .finally(() => (this.patience = undefined));
    this.patience ??= new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT_MS));
    await Promise.race([this.patience, answer]);
  }

  private async askWhoServes(): Promise<void> {
    const addressId = this.delivery.addressId!;
    const { brandId } = this.place;
    const server = await this.findSalePoint(addressId);
    if (this.delivery.addressId !== addressId || this.place.brandId !== brandId) return;
    const delivers = server.salePointId && this.cartStore.isDeliveryActualSalePoint(server.salePointId);
    this.delivery = delivers ? { ...server, addressId } : NO_DELIVERY;
  }

  private leaveAddress(id: string): void {
    if (this.delivery.addressId === id) this.delivery = NO_DELIVERY;
  }

  /**
   * How the guest gets the order if they choose a sale point for it: a delivery becomes a take-away. Where the shop has
   * none, it becomes the last type on offer.
   */
  get typeToCollect(): OrderType | null {
    const { type } = this.orderType;
    if (!type?.isDelivery) return type;
    const others = this.cartStore.correctOrderTypes.filter(({ isDelivery }) => !isDelivery);
    return others.find(({ isTakeAway }) => isTakeAway) ?? others.at(-1) ?? type;
  }

  /**
   * Puts the sale point into the order, which is no delivery any more if the guest has chosen one. Without a choice it
   * takes that of the guest's table, else the last that was used, or the only one. If that does not serve the order type,
   * the order has none.
   */
  async setSalePoint(salePoint?: SalePoint): Promise<void> {
    if (salePoint && this.orderType.isDelivery && !this.orderState.table)
      this.orderType.setType(this.typeToCollect!);
    const chosen = salePoint ?? this.orderState.table?.physicalSalePoint ?? this.lastSalePoint();
    if (!chosen) return this.place.clearOrderSalePoint();
    if (!salePoint && !this.orderType.type) return;
    if (!this.orderType.isServedAt(chosen)) return this.place.setOrderSalePoint(null);
    this.place.setOrderSalePoint({ ...chosen, order_time: readSchedule(chosen.order_time) });
    // The café of a table is no choice, and may be one of another brand than the menu on show.
    if (!this.orderState.table) this.setStoragePoint('lastSalePoints', chosen);
    await this.telling.settle();
  }

  /** Whether the buyer can collect the order at this sale point. If not, they are told. */
  canTake(salePoint: SalePoint): boolean {
    const isServed = this.orderType.isServedAt(salePoint, this.typeToCollect);
    if (!isServed) void this.alerts.alert('', 'Это кафе не принимает такие заказы');
    return isServed;
  }

  /** The buyer has deleted the address: neither this order nor a later one may go there. */
  forgetDeliveryAddress(id: string): void {
    const points = Object.entries(this.readPoints('lastDeliveryAddresses'));
    const others = points.map(([matcher, point]) => [matcher, readPoint(point)?.id === id ? null : point]);
    this.settings.set('lastDeliveryAddresses', JSON.stringify(Object.fromEntries(others)));
    this.leaveAddress(id);
  }

  /** For a guest who goes to another city, where each brand has other cafés. */
  forgetPlaces(): void {
    this.setStoragePoint('lastDeliveryAddresses', null);
    this.settings.remove('lastSalePoints');
  }

  /** Null forgets the choice. */
  setStoragePoint<Key extends StoragePointKey>(key: Key, point: StoragePoint<Key> | null): void {
    const points = { ...this.readPoints(key), [String(this.matcherOf(key))]: point };
    this.settings.set(key, JSON.stringify(points));
  }

  /** The last choice in this city, or for this brand. */
  getStoragePoint<Key extends StoragePointKey>(key: Key): StoragePoint<Key> | null {
    const points = this.readPoints(key);
    const matcher = this.matcherOf(key);
    // A choice from before there was a city or a brand counts for all of them, unless each brand has its own cafés.
    const isUniversal = Object.keys(points).join() === 'null' && this.shop.brands.length < 2;
    const point = (matcher !== null && points[matcher]) || (isUniversal && points['null']);
    return readPoint(point) as StoragePoint<Key> | null;
  }

  /**
   * The last sale point that was used, or the only one, as the shop lists it now: its hours may have changed, or it may
   * have closed for good.
   */
  private lastSalePoint(): SalePoint | null {
    const remembered = this.getStoragePoint('lastSalePoints');
    const { brands, orderSalePoints } = this.shop;
    if (!orderSalePoints.length) return remembered;
    const isOnly = orderSalePoints.length === 1 && brands.length < 2;
    return this.utils.findSalePoint(isOnly ? orderSalePoints[0].id : remembered?.id);
  }

  /**
   * Asks the server which sale point delivers to the address. If the answer has a message for the buyer, it is shown.
   */
  private async findSalePoint(address_id: string): Promise<Omit<Delivery, 'addressId'>> {
    const { brandId } = this.place;
    const { result, error_description } = await this.api.getNearestSalePoint({
      address_id,
      ...(this.shop.is_brands_enabled && brandId && { brand_id: brandId }),
    });
    if (error_description) void this.alerts.error(error_description);
    const hours = this.utils.mergeOrderTimes(result?.order_time, result?.order_time_additional);
    return { salePointId: result?.id ?? '', hours };
  }

  private reportChoice(address: DeliveryAddress): void {
    const { city = '', street = '', building = '', bld = '', str = '', apartment = '' } = address;
    this.wexor.getEvents().goal(EcomGoalCode.SelectDeliveryAddress, {
      item_id: address.id,
      address: this.printer.prettyPrint(address),
      city,
      street,
      house: this.printer.houseOf(address),
      building,
      bld,
      str,
      apartment,
    });
  }

  private matcherOf(key: StoragePointKey): string | null {
    if (key === 'lastDeliveryAddresses') return this.cartStore.cityName ?? this.appState.getOrganizationId();
    const { brands } = this.cartStore;
    // The order gets the only brand not before the guest enters the shop.
    return this.place.brandId ?? (brands.length === 1 ? brands[0].id : null);
  }

  private readPoints(key: StoragePointKey): Record<string, unknown> {
    try {
      return (JSON.parse(this.settings.get(key) || '{}') as Record<string, unknown> | null) ?? {};
    } catch {
      return {};
    }
  }
}

/** A record, or the text of one. */
function readPoint(point: unknown): { id: string } | null {
  return (typeof point === 'string' ? JSON.parse(point) : point) || null;
}
