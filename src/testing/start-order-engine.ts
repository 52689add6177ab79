import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { vi } from 'vitest';
import { AlertService } from '../app/core/alerts';
import { AREAS } from '../app/core/areas';
import { AuthService } from '../app/core/identity';
import { provideKit } from '../app/core/kit';
import { ModalCtrlService } from '../app/core/modals';
import { NavService } from '../app/core/navigation';
import type { CartProductRecord } from '../app/core/order-records';
import type { SalePoint } from '../app/core/server';
import { SettingsService } from '../app/core/storage';
import { OrderService } from '../app/order/set-up';
import { type ShopSettings, ShopSettingsStore } from '../app/order/settings';
import { ShopCartService } from '../app/order/shop-cart';
import { settlePlace } from '../app/order/telling';
import { MetricaService } from '../app/shell/analytics';
import { fakeServer } from './fake-server';

type Opener = (properties: Record<string, unknown>) => unknown;

export interface OrderEngineOptions {
  shop?: ShopSettings;
  replies?: Parameters<typeof fakeServer>[0];
  /** What each sheet closes with; one that is not given is swiped away. */
  sheets?: Record<string, Opener>;
  /** Every question is answered with this. */
  answer?: unknown;
  isLogged?: boolean;
}

const everyDay = <Value>(value: Value) =>
  Object.fromEntries(['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'].map((day) => [day, value]));

/** Open all day and every day: a time that is not set counts as open. */
export const OPEN_SALE_POINT: SalePoint = {
  id: 'centre',
  name: 'На Баумана',
  order_time: { in_work: everyDay(true), time_start_hours: everyDay('--') },
};

/** A shop that is open all day and every day, for delivery and take-away. */
export const OPEN_SHOP: ShopSettings = {
  is_delivery_enabled: true,
  is_take_away_enabled: true,
  delivery_type: 'time',
  delivery_time_from: '00:00:00',
  delivery_time_till: '23:59:59',
  delivery_time_min_minutes: 60,
  creating_order_time_minutes: 30,
  min_order_time_from_outlet_work: -30,
  time_during_close_outlet: 0,
  delivery_time_step_minutes: 15,
  delivery_add_days: 30,
  payment_types: { 100: {}, 200: {} },
  sale_points: [OPEN_SALE_POINT],
};

export const product = (id: string, more: Partial<CartProductRecord> = {}): CartProductRecord => ({
  id,
  name: id,
  price: 100,
  ...more,
});

/** Starts cart and order set-up as the app does, over a pretended server, with pretended sheets and questions. */
export async function startOrderEngine(options: OrderEngineOptions = {}) {
  const { shop = OPEN_SHOP, replies, sheets = {}, answer = true, isLogged = true } = options;
  const server = fakeServer(replies);
  const opened: string[] = [];
  const said: unknown[] = [];
  const ask = vi.fn(async () => answer);
  const say = vi.fn(async (...texts: unknown[]) => !!said.push(texts.at(-1)));
  const went: string[] = [];
  const go = (place: string) => async () => void went.push(place);
  const openModal = vi.fn(async (name: string, _options?: object, properties = {}) => {
    opened.push(name);
    return sheets[name]?.(properties);
  });
  const closed: unknown[] = [];
  const closeSheetOf = async (_element: Element, result?: unknown) => void closed.push(result);
  const metrica = {
    map: {},
    event: vi.fn(),
    buyItems: vi.fn(),
    openProductCard: vi.fn(),
    addCartItem: vi.fn(),
    removeCartItem: vi.fn(),
  };
  TestBed.configureTestingModule({
    providers: [
      provideKit(),
      provideRouter([]),
      { provide: AREAS, useValue: [{ hooks: { settlePlace: async () => settlePlace } }] },
      { provide: AlertService, useValue: { alert: say, error: say, confirm: ask, askUser: ask } },
      {
        provide: NavService,
        useValue: {
          openModal,
          main: go('main'),
          shop: go('shop'),
          brandsList: go('brands'),
          purchaseList: go('orders'),
        },
      },
      { provide: MetricaService, useValue: metrica },
    ],
  });
  Object.assign(TestBed.inject(ModalCtrlService), { openModal, closeSheetOf });
  await TestBed.inject(SettingsService).ready();
  const auth = TestBed.inject(AuthService);
  await auth.ready();
  if (isLogged) auth.login();
  TestBed.inject(ShopSettingsStore).setData(shop);
  const cart = TestBed.inject(ShopCartService);
  await cart.init();
  const order = TestBed.inject(OrderService);
  order.init();
  await settle();
  return {
    server,
    cart,
    order,
    opened,
    openModal,
    closed,
    said,
    ask,
    went,
    metrica,
    get: TestBed.inject.bind(TestBed),
  };
}

/** Lets reactions run, and the saving that follows them. */
export async function settle(): Promise<void> {
  for (let round = 0; round < 3; round++) {
    TestBed.tick();
    await new Promise((resolve) => setTimeout(resolve));
  }
}

/** The buyer turns to another app, or closes this one: what waits to be saved is saved. */
export async function leaveApp(): Promise<void> {
  await settle();
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  hidden.mockRestore();
  await settle();
}

/** Closes the app and starts it again on the same device. */
export async function restart(options?: OrderEngineOptions, providers: Provider[] = []) {
  await leaveApp();
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({ providers });
  return startOrderEngine(options);
}

/** The cart as it stands on the device. */
export function savedCart(): string {
  return localStorage.getItem(Object.keys(localStorage).find((key) => key.endsWith('_cart')) ?? '') ?? '';
}
