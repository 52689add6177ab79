import { inject, Injectable, signal } from '@angular/core';
import type { IntervalPeriod } from '../../core/order-records';
import { OrderType } from '../../core/platform';
import type { SalePoint, Weekday } from '../../core/server';
import { OrderStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { WeekdayNumbers } from '../moments/weekday-numbers';
import { offeredOrderTypes } from './offered-order-types';
import { recordFields } from './record-fields';
import type {
  Brand,
  City,
  DeliveryTimeMode,
  IntervalSettings,
  ShopSettings,
  ShowCase,
} from './shop-settings';

/** The settings that the app keeps in another form than the server sends. */
type Reworked =
  'sale_points' | 'showcases' | 'cities' | 'interval_periods' | 'interval_settings' | 'is_add_order_allow';

interface ShopFields extends Omit<ShopSettings, Reworked> {
  /** The last settings as received. */
  data: ShopSettings;
  /** An entry for every payment type that is enabled, by its code. */
  payment_types: Record<string, unknown>;
  orderSalePoints: SalePoint[];
  brands: Brand[];
  showCases: ShowCase[];
  cities: City[];
  interval_periods: IntervalPeriod[];
  interval_settings?: IntervalSettings;
  /** The order types that the shop offers. */
  orderTypes: OrderType[];
}

/** These values are used until the server has sent the settings. What the server leaves out then is absent. */
const DEFAULTS: { [Key in keyof Required<ShopFields>]: ShopFields[Key] } = {
  data: {},
  payment_types: {},
  order_and_payment_types_tree: undefined,
  payment_type_count: 0,
  order_types: {},
  order_type_count: 0,
  orderSalePoints: [],
  hide_mobile_app_shippinng_address: false,
  hide_mobile_app_cart: false,
  allow_change_write_off_bonus_amount: false,
  allow_set_change: false,
  hide_mobile_app_delivery_time: false,
  delivery_time_from: null,
  delivery_time_till: null,
  delivery_time_min_minutes: 60,
  creating_order_time_minutes: 30,
  min_order_time_from_outlet_work: -30,
  time_during_close_outlet: 30,
  delivery_time_step_minutes: 15,
  delivery_add_days: 366,
  is_delivery_enabled: false,
  is_take_away_enabled: false,
  is_preorder_enabled: false,
  is_booking_enabled: false,
  is_in_institution_enabled: false,
  is_address_on_first_step: false,
  is_persons_enabled: false,
  is_cutlery_enabled: false,
  is_brands_enabled: false,
  is_multi_cities_enabled: false,
  is_feedback_disabled: false,
  is_salepoint_autodetecting: false,
  is_send_city_name_if_street_is_missing: false,
  hide_inactive_products: false,
  is_inverted_materials_list: false,
  is_iiko_integration: false,
  allow_search_in_product_list: false,
  acquiring_id: '',
  acquiring_type: '',
  allow_promocode: false,
  delivery_type: '',
  interval_periods: [],
  interval_settings: undefined,
  customer_name_is_active: false,
  customer_surname_is_active: false,
  customer_middle_name_is_active: false,
  customer_name_is_required: false,
  customer_surname_is_required: false,
  customer_middle_name_is_required: false,
  is_individual_delivery_payment: false,
  delivery_payment_groups: [],
  brands: [],
  showCases: [],
  cities: [],
  show_institution_name_in_slider: false,
  orderTypes: [],
};

/** The shop settings of the start reply, and what follows from them. */
@Injectable({ providedIn: 'root' })
export class ShopSettingsStore extends recordFields<ShopFields>(DEFAULTS) {
  private readonly texts = inject(VariablesStateService);
  private readonly orderState = inject(OrderStateService);
  private readonly fields;

  constructor() {
    const fields = signal<ShopFields>(DEFAULTS);
    super(fields);
    this.fields = fields;
  }

  get isAcquiringSber(): boolean {
    return ['sber', 'sber_fiscal'].includes(this.acquiring_type ?? '');
  }

  setData(settings: ShopSettings): void {
    this.fields.set({
      ...settings,
      data: settings,
      payment_types: { ...settings.payment_types },
      orderSalePoints: settings.sale_points ?? [],
      brands: settings.brands ?? [],
      showCases: settings.showcases ?? [],
      cities: Object.entries(settings.cities ?? {}).map(([id, name]) => ({ id, name })),
      interval_periods: readPeriods(settings.interval_periods),
      interval_settings: readIntervalSettings(settings.interval_settings),
      orderTypes: this.enabledOrderTypes(settings),
    });
    if (typeof settings.is_add_order_allow === 'boolean') {
      this.orderState.setIsAddOrderAllow(settings.is_add_order_allow);
    }
  }

  /** Call it when the guest takes or leaves a table of the restaurant. */
  updateOrderTypes(): void {
    this.change({ orderTypes: this.addCurrentOrderTypes(this.orderState.getIsMobileOrderActive()) });
  }

  addCurrentOrderTypes(isAtTable = false): OrderType[] {
    return this.enabledOrderTypes(this, isAtTable);
  }

  /**
   * Code and name of the order type that belongs to a showcase. When there is none, this fails with the text for the
   * buyer.
   */
  getDeliveryOverrideTypeItems(showCaseId: string): [code: number, name: string] {
    for (const { delivery_override } of this.delivery_payment_groups ?? []) {
      const { delivery, takeaway, preorder } = delivery_override ?? {};
      if (delivery?.showcases?.includes(showCaseId)) throw new Error('Данный вид доставки недоступен');
      if (takeaway?.showcases?.includes(showCaseId)) {
        this.setDeliveryType(takeaway.type);
        return [OrderType.TYPE_TAKE_AWAY, 'Заказ в кафе'];
      }
      if (preorder?.showcases?.includes(showCaseId)) {
        this.setDeliveryType(preorder.type);
        return [OrderType.TYPE_PREORDER, 'Предзаказ'];
      }
    }
    throw new Error('Данная витрина не подключена ни к одному типу доставки');
  }

  setDeliveryType(delivery_type?: DeliveryTimeMode): void {
    this.change({ delivery_type });
  }

  /** The main showcase of a brand: the last one, if it has none of the `preferred`. */
  getShowCaseIdByBrandId(brandId: string, preferred: string[] = []): string | null {
    const own = this.showCases.filter(({ client_organization_brand_id: id }) => id === brandId);
    return (own.filter(({ id }) => preferred.includes(id)).at(-1) ?? own.at(-1))?.id ?? null;
  }

  getBrandIdByShowCaseId(showCaseId: string): string | null {
    const found = this.showCases.filter(({ id }) => id === showCaseId);
    return found.at(-1)?.client_organization_brand_id ?? null;
  }

  getCityName(cityId: string | null): string | null {
    return this.cities.filter(({ id }) => id === cityId).at(-1)?.name ?? null;
  }

  /** Without a city, all showcases. */
  getShowCaseListByCity(cityId: string | null): ShowCase[] {
    return cityId ? this.showCases.filter(({ city_ids }) => city_ids?.includes(cityId)) : this.showCases;
  }

  /** Without a city, all brands. */
  getBrandListByCity(cityId: string | null): Brand[] {
    if (!cityId) return this.brands;
    const inCity = this.getShowCaseListByCity(cityId);
    return this.brands.filter(({ id }) =>
      inCity.some((showCase) => showCase.client_organization_brand_id === id),
    );
  }

  private enabledOrderTypes(settings: Omit<ShopSettings, Reworked>, isAtTable = false): OrderType[] {
    const offers = {
      delivery: settings.is_delivery_enabled,
      takeaway: settings.is_take_away_enabled,
      preorder: settings.is_preorder_enabled,
      booking: settings.is_booking_enabled,
      in_institution: settings.is_in_institution_enabled,
    };
    return offeredOrderTypes(offers, isAtTable, (key) => this.texts.getVariable(key));
  }

  private change(fields: Partial<ShopFields>): void {
    this.fields.update((all) => ({ ...all, ...fields }));
  }
}

function readPeriods(text?: string | null): IntervalPeriod[] {
  try {
    return Object.values((JSON.parse(text || '[]') as IntervalPeriod[] | null) || []);
  } catch {
    return [];
  }
}

function readIntervalSettings(settings: ShopSettings['interval_settings']): IntervalSettings {
  const days = Object.entries(settings?.interval_days ?? {}).filter(([, day]) => day?.available);
  return {
    hide_time_interval: settings?.hide_time_interval,
    interval_days: days.map(([name]) => WeekdayNumbers[name.slice(0, 3) as Weekday]),
  };
}
