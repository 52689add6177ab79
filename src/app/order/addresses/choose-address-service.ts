import { inject, Injectable, signal } from '@angular/core';
import { AlertService } from '../../core/alerts';
import {
  ApiService,
  type DeliveryAddress,
  isRefusal,
  type SalePoint,
  type WorkingTimeSchedule,
} from '../../core/server';
import { Latest } from '../../core/start';
import { SettingsService } from '../../core/storage';
import { AppStateService, Store } from '../../core/store';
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
  salePointId: string | null;
  hours: WorkingTimeSchedule | null;
}

/** Applies a chosen delivery address or sale point to the order, and remembers it for the next one. */
@Injectable({ providedIn: 'root' })
export class ChooseAddressService {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly appState = inject(AppStateService);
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
  /** The address that the buyer has chosen, while the server is still asked about it. */
  private ownChoice?: Promise<boolean>;
  /** The last address for which the server has answered which sale point serves it, or that none does. */
  private readonly answeredFor = signal<string | null>(null);
  private completion?: Promise<void>;

  /**
   * Puts the address into the order; without one, the last that was used, but never over a choice of the buyer. Answers
   * false when there is no address, or when nobody delivers there, which the buyer is told. A failed request is shown
   * too, and answers true: it says nothing about the address.
   */
  async setDeliveryAddress(address?: DeliveryAddress): Promise<boolean> {
    if (!address) return this.ownChoice ?? this.applyAddress(this.getStoragePoint('lastDeliveryAddresses'));
    const choice = this.applyAddress(address).finally(() => {
      if (this.ownChoice === choice) this.ownChoice = undefined;
    });
    return (this.ownChoice = choice);
  }

  private async applyAddress(address: DeliveryAddress | null): Promise<boolean> {
    if (!address) return false;
    const isLatest = this.latest.begin();
    try {
      const server = this.shop.is_salepoint_autodetecting && (await this.findSalePoint(address.id));
      if (!isLatest()) return true; // the buyer has chosen another one since, which is no refusal
      if (server && !this.cartStore.isDeliveryActualSalePoint(server.salePointId)) {
        // If the order has this address already, it takes the new sale point. If it has another one, that one stays as
        // it was.
        if (this.delivery.addressId === address.id) this.place.setDeliverySalePointId(server.salePointId);
        await this.alerts.error(this.texts.getVariable('salePointDelivery.notSupported'));
        return false;
      }
      await this.deliver({ ...this.delivery, ...server, addressId: address.id });
      if (!isLatest()) return true;
      this.setStoragePoint('lastDeliveryAddresses', address);
      this.reportChoice(address);
    } catch (error) {
      console.warn(error);
      if (!isLatest()) return true;
      // Only the server's own "no" means that nobody delivers there, not a broken line.
      if (isRefusal(error)) await this.alerts.alert('', this.texts.getVariable('order.noDelivery.text'));
      else await this.alerts.error(error);
    }
    return true;
  }

  /**
   * Changes the delivery and tells the server. When that fails, the order goes back to the address, sale point and
   * hours before.
   */
  private async deliver(delivery: Delivery): Promise<void> {
    const former = this.delivery;
    this.delivery = delivery;
    try {
      await this.telling.settle();
    } catch (error) {
      if (this.delivery.addressId === delivery.addressId) this.delivery = former;
      throw error;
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
    return isAsked && !!addressId && !salePointId && this.answeredFor() !== addressId;
  }

  /**
   * At the start the server may bring back another address than the device had. This asks which sale point serves it,
   * and removes the address when none does. When the server can't be asked, this fails, the address stays, and the next
   * call asks again.
   */
  async completeDelivery(): Promise<void> {
    if (!this.isServerUnknown) return;
    await (this.completion ??= this.askWhoServes().finally(() => (this.completion = undefined)));
  }

  private async askWhoServes(): Promise<void> {
    const addressId = this.delivery.addressId!;
    const server = await this.findSalePoint(addressId).catch((failure: unknown) => {
      if (!isRefusal(failure)) throw failure;
      return null;
    });
    if (this.delivery.addressId !== addressId) return; // the buyer has chosen another one meanwhile
    const delivers = server?.salePointId && this.cartStore.isDeliveryActualSalePoint(server.salePointId);
    this.delivery = delivers ? { ...server, addressId } : { addressId: null, salePointId: null, hours: null };
  }

  /**
   * Puts the sale point into the order, for all types but delivery. Without one it takes the last that was used. If
   * that does not serve the order type, the order has none.
   */
  async setSalePoint(salePoint?: SalePoint): Promise<void> {
    const chosen = salePoint ?? this.lastSalePoint();
    if (!chosen) return this.place.clearOrderSalePoint();
    if (!salePoint && !this.orderType.type) return;
    if (!this.servesOrderType(chosen)) return this.place.setOrderSalePoint(null);
    this.place.setOrderSalePoint({ ...chosen, order_time: readSchedule(chosen.order_time) });
    this.setStoragePoint('lastSalePoints', chosen);
    await this.telling.settle();
  }

  /** Whether a sale point that the buyer has chosen serves the order type. If not, the buyer is told. */
  canTake(salePoint: SalePoint): boolean {
    const isServed = this.servesOrderType(salePoint);
    if (!isServed) void this.alerts.alert('', 'Это кафе не принимает такие заказы');
    return isServed;
  }

  /** The buyer has deleted the address: neither this order nor a later one may go there. */
  forgetDeliveryAddress(id: string): void {
    const points = Object.entries(this.readPoints('lastDeliveryAddresses'));
    const others = points.map(([matcher, point]) => [matcher, readPoint(point)?.id === id ? null : point]);
    this.settings.set('lastDeliveryAddresses', JSON.stringify(Object.fromEntries(others)));
    if (id === this.place.deliveryAddressId) this.place.setDeliveryAddressId(null);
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
    // A choice from before there was a city or a brand counts for all of them.
    const isUniversal = Object.keys(points).join() === 'null';
    const point = (matcher !== null && points[matcher]) || (isUniversal && points['null']);
    return readPoint(point) as StoragePoint<Key> | null;
  }

  /**
   * The last sale point that was used, as the shop lists it now: its hours may have changed, or it may have closed for
   * good.
   */
  private lastSalePoint(): SalePoint | null {
    const remembered = this.getStoragePoint('lastSalePoints');
    return this.shop.orderSalePoints.length ? this.shop.findSalePoint(remembered?.id) : remembered;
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
    this.answeredFor.set(address_id);
    if (error_description) void this.alerts.error(error_description);
    const hours = this.utils.mergeOrderTimes(result?.order_time, result?.order_time_additional);
    return { salePointId: result?.id ?? null, hours };
  }

  private servesOrderType({ order_types_payment }: SalePoint): boolean {
    const { type } = this.orderType;
    if (!this.shop.is_individual_delivery_payment) return true;
    return !!(
      (type?.isTakeAway && order_types_payment?.takeaway) ||
      (type?.isPreorder && order_types_payment?.preorder)
    );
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
    if (key === 'lastSalePoints') return this.place.brandId;
    return this.cartStore.cityName ?? this.appState.getOrganizationId();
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
