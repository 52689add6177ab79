import { TestBed } from '@angular/core/testing';
import { BRANDS } from '../../../deployment/brands';
import { OPEN_SALE_POINT, startOrderEngine } from '../../../testing/start-order-engine';
import { GlobalWindow, OrderType } from '../../core/platform';
import { OrderCommentStateService } from '../params';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';
import { OrderParamsAndPageService } from '.';

beforeEach(() => localStorage.clear());
afterEach(() => void (TestBed.inject(GlobalWindow).ORGANIZATION_ID = undefined));

it.each<[string, number, string[]]>([
  ['delivery', 10, ['Выбрать адрес доставки', 'Не указан', 'Дата и время доставки', 'Данные для связи']],
  ['take-away', 20, ['Выбрать адрес самовывоза', 'На Баумана', 'Дата и время самовывоза', 'Ваши данные']],
  ['a booking', 40, ['Выбрать адрес бронирования', 'На Баумана', 'Дата и время заказа', 'Ваши данные']],
  [
    'a booking without a café',
    40,
    ['Выбрать адрес бронирования', 'адрес не заполнен', 'Дата и время заказа', 'Ваши данные'],
  ],
])('names the rows of %s', async (name, code, texts) => {
  const { get } = await startOrderEngine();
  get(OrderTypeStateService).setType(new OrderType(code));
  if (!name.includes('without')) get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
  const rows = get(OrderParamsAndPageService);
  expect([
    rows.getAddressHeader(),
    rows.getAddressDescription([]),
    rows.getTimeHeader(),
    rows.getContactHeader(),
  ]).toEqual(texts);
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
