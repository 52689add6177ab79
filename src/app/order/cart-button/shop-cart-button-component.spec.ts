import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { holdClock } from '../../../testing';
import {
  OPEN_SALE_POINT,
  OPEN_SHOP,
  product,
  settle,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { provideKit } from '../../core/kit';
import { NavService } from '../../core/navigation';
import { OrderType } from '../../core/platform';
import { AppSettingsStateService } from '../../core/store';
import { MetricaService } from '../../shell/analytics';
import { CartStateService, OrderCartStateService } from '../params';
import { PresentService } from '../presents';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';
import { ShopCartButtonComponent } from '.';

const withoutEngine = () =>
  void TestBed.configureTestingModule({
    providers: [provideKit(), provideRouter([]), { provide: MetricaService, useValue: {} }],
  });

const setSum = (sum: number) =>
  TestBed.inject(OrderCartStateService).setCart({ products: {}, count: 1, sum });

function draw() {
  const fixture = TestBed.createComponent(ShopCartButtonComponent);
  return () => {
    fixture.detectChanges();
    return fixture.nativeElement.querySelector('button > :last-child')?.textContent.replace(' ₽', '');
  };
}

it.each([
  ['a large step in ten ticks', 100, 350, ['100', '125', '150', '175', '200', '225']],
  ['a small one unit by unit', 100, 103, ['100', '101', '102', '103', '103']],
  ['down to an uneven sum', 100, 98.4, ['100', '99', '98.4', '98.4']],
  ['less than a unit at once', 100, 100.4, ['100.4', '100.4']],
  ['down to nothing, and goes', 3, 0, ['3', '2', '1', undefined, undefined]],
])('counts %s', async (_case, from, to, expected) => {
  withoutEngine();
  const clock = holdClock('2025-12-26T12:00');
  setSum(from);
  const sum = draw();
  expect(sum()).toBe(String(from));
  setSum(to);
  TestBed.tick();
  const shown = [sum()];
  while (shown.length < expected.length) {
    await clock.pass(100);
    shown.push(sum());
  }
  expect(shown).toEqual(expected);
  await clock.pass(1000);
  expect(sum()).toBe(to ? String(to) : undefined);
});

it.each([
  ['the sum of the server', { sum: 700 }, { purchaseAmount: 0, paymentAmount: 650 }, '650'],
  ['that a present alone costs nothing', { sum: 120, amount: 0 }, { purchaseAmount: 0 }, '0'],
  ['the price of a dish put in since the last pricing', { sum: 120 }, { purchaseAmount: 0 }, '120'],
])('shows %s', (_case, cart, calculated, expected) => {
  withoutEngine();
  TestBed.inject(OrderCartStateService).setCart({ products: {}, count: 1, ...cart });
  TestBed.inject(CartStateService).setCalcedCart({ success: true, ...calculated });
  expect(draw()()).toBe(expected);
});

it('leaves a present out of what a dish beside it costs, also while the server can’t price them', async () => {
  localStorage.clear();
  const bun = { external_id: 'till-bun', id: 'bun', name: 'Пончик', realization_channel: 1 };
  const { cart, get, server } = await startOrderEngine({
    shop: { ...OPEN_SHOP, showcases: [{ id: 'menu' }] },
    replies: { 'gift-list': { list: [bun] } },
  });
  await get(AppSettingsStateService).setData({ product_showcases_type: 100 });
  const present = product('bun', { external_id: 'till-bun', price: 170 });
  cart.add({ product: present });
  await get(PresentService).refresh(); // the profile looks what is left to take
  server.replies['shop-calc-cart'] = {
    items: [{ product: present, count: 1, amount: 170 }],
    purchaseAmount: 0,
  };
  await cart.remoteCalcCart();
  cart.add({ product: product('soup', { price: 390 }) });
  expect(draw()()).toBe('390');
});

it.each([
  ['leads on once the guest has chosen them', true, ['cart']],
  ['stays when the guest swipes the question away', undefined, []],
])('asks for type and place where a filled cart has none, and %s', async (_case, answer, expected) => {
  localStorage.clear();
  const choose = () => {
    if (!answer) return undefined;
    TestBed.inject(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_TAKE_AWAY));
    TestBed.inject(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
    return answer;
  };
  const { cart, get, opened, went } = await startOrderEngine({ sheets: { OrderParamsModal: choose } });
  Object.assign(get(NavService), { shopCart: async () => void went.push('cart') });
  cart.add({ product: product('tea') });
  const { nativeElement } = TestBed.createComponent(ShopCartButtonComponent);
  await settle();
  nativeElement.querySelector('button').click();
  await settle();
  expect([opened, went]).toEqual([['OrderParamsModal'], expected]);
});
