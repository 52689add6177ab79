import { TestBed } from '@angular/core/testing';
import { BRANDS } from '../../../deployment/brands';
import { OPEN_SALE_POINT, OPEN_SHOP, startOrderEngine } from '../../../testing/start-order-engine';
import { GlobalWindow, OrderType } from '../../core/platform';
import {
  CartStateService,
  OrderCommentStateService,
  OrderParamsPaymentsStateService,
  OrderSalePointStateService,
  OrderTypeStateService,
} from '../params';
import { OrderParamsAndPageService } from '.';

beforeEach(() => localStorage.clear());
afterEach(() => void (TestBed.inject(GlobalWindow).ORGANIZATION_ID = undefined));

it.each<[string, number, string[]]>([
  ['delivery', 10, ['Выбрать адрес доставки', 'Не указан', 'Дата и время доставки', 'Данные для связи']],
  ['take-away', 20, ['Выбрать адрес самовывоза', 'На Баумана', 'Дата и время самовывоза', 'Ваши данные']],
  ['a booking', 40, ['', '', '', 'Ваши данные']],
])('names the rows of %s', async (_case, code, texts) => {
  const { get } = await startOrderEngine();
  get(OrderTypeStateService).setType(new OrderType(code));
  get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
  const rows = get(OrderParamsAndPageService);
  expect([
    rows.getAddressHeader(),
    rows.getAddressDescription([]),
    rows.getTimeHeader(),
    rows.getContactHeader(),
  ]).toEqual(texts);
});

it('chooses a payment type until the buyer does: the last used one, else the second on offer', async () => {
  const { get } = await startOrderEngine({ shop: { ...OPEN_SHOP, payment_types: { 100: {}, 200: {} } } });
  const takeAway = new OrderType(20);
  const rows = get(OrderParamsAndPageService);
  const choice = () => {
    rows.autoSetPaymentType();
    return get(CartStateService).paymentType;
  };
  get(OrderTypeStateService).setType(takeAway);
  expect(choice()).toBe('200');
  get(OrderParamsPaymentsStateService).setNewPaymentType(takeAway, '100');
  expect(choice()).toBe('100');
  get(OrderParamsPaymentsStateService).setNewPaymentType(takeAway, '300'); // no longer offered
  expect(choice()).toBe('200');
  get(CartStateService).setPaymentType('100', true);
  expect(choice()).toBe('100');
});

it('asks the pre-orders of one brand for the number of their table, and never mixes it with a comment', async () => {
  const { get } = await startOrderEngine();
  get(GlobalWindow).ORGANIZATION_ID = BRANDS.tavrin;
  const rows = get(OrderParamsAndPageService);
  const comment = get(OrderCommentStateService);
  get(OrderTypeStateService).setType(new OrderType(20));
  rows.updateRequiredComment();
  expect([comment.requiredComment, rows.getCommentAreaName('title')]).toEqual([
    false,
    'Комментарий к заказу',
  ]);

  comment.setComment('Без лука');
  rows.clearComments(10);
  expect(comment.comment).toBe('Без лука');
  rows.clearComments(30);
  get(OrderTypeStateService).setType(new OrderType(30));
  rows.updateRequiredComment();
  expect([comment.comment, comment.requiredComment, rows.getCommentAreaName('title')]).toEqual([
    '',
    true,
    'Укажите номер стола',
  ]);
});
