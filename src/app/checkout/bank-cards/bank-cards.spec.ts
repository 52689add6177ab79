import type { Type } from '@angular/core';
import { drawSheet } from '../../../testing/draw-sheet';
import { OPEN_SHOP, settle, startOrderEngine } from '../../../testing/start-order-engine';
import { PaymentCard } from '../../order/cards';
import { CartStateService } from '../../order/params';
import { ShopPaymentModal } from '../payment/shop-payment-modal';
import { AcquiringCardAddModal } from './acquiring-card-add-modal';
import { AcquiringCardListModal } from './acquiring-card-list-modal';

const url = 'https://bank.example/pay';
const REGISTRATION = 'acquiring-card-registration-url';
const CARDS = 'acquiring-client-buyer-card-list';

beforeEach(() => localStorage.clear());

describe('what the page of the provider posts', () => {
  async function post(sheet: Type<unknown>, inputs: object, data: string) {
    const { closed, said } = await startOrderEngine({ replies: { [REGISTRATION]: { url } } });
    const { element } = await drawSheet(sheet, inputs);
    const frame = await vi.waitUntil(() => element.querySelector('iframe'));
    const source = frame.contentWindow;
    window.dispatchEvent(new MessageEvent('message', { data: '{"success":true}', source: window }));
    window.dispatchEvent(new MessageEvent('message', { data, source }));
    window.dispatchEvent(new MessageEvent('message', { data, source }));
    await settle();
    return { closed, said };
  }

  it.each([
    ['{"success":true}', [true], []],
    ['{"success":"true"}', [false], [undefined]],
    ['{"error_description":"Нет денег"}', [false], ['Нет денег']],
    ['5', [], []],
    ['null', [], []],
    ['resize', [], []],
  ])('%s ends the registration of a card with %j', async (data, closed, said) => {
    expect(await post(AcquiringCardAddModal, { acquiringId: 'bank' }, data)).toEqual({ closed, said });
  });

  it.each([
    ['{"success":false}', 1],
    ['{"height":400}', 0],
    ['true', 0],
  ])('%s ends a payment %i times, without a word', async (data, times) => {
    const { closed, said } = await post(ShopPaymentModal, { url }, data);
    expect([closed.length, said]).toEqual([times, []]);
  });
});

it('closes a registration for which the server has no page', async () => {
  const { closed, said } = await startOrderEngine({ replies: { [REGISTRATION]: { url: null } } });
  await drawSheet(AcquiringCardAddModal, { acquiringId: 'bank' });
  expect([said.length, closed]).toEqual([1, [false]]);
});

describe('the list of cards', () => {
  it.each([
    ['another provider', 'demo', {}, ['AcquiringCardAddModal'], []],
    ['the provider that saves it while paying', 'sber_fiscal', {}, [], [true]],
    ['the code at the till', 'demo', { fromOrderPage: true }, ['AcquiringCardAddModal'], [undefined]],
  ])(
    'offers a new card, also when it fails to load, for %s',
    async (_case, acquiring_type, inputs, sheets, answers) => {
      const shop = { ...OPEN_SHOP, acquiring_type };
      const { opened, closed } = await startOrderEngine({ shop, replies: { [CARDS]: { success: false } } });
      await (await drawSheet(AcquiringCardListModal, inputs)).tap('Применить');
      expect([opened, closed]).toEqual([sheets, answers]);
    },
  );

  it.each([
    [true, 'c1'],
    [false, null],
  ])('with select mode %s a tap on a card chooses %s at once', async (selectMode, chosen) => {
    const data = [{ id: 'c1', card_type: 'Visa', card_number: '4111111111111111222' }];
    const { get } = await startOrderEngine({ replies: { [CARDS]: { data } } });
    const list = await drawSheet(AcquiringCardListModal, { selectMode });
    await settle();
    await list.tap('VISA 4111 1111 1111 1111222');
    expect(get(CartStateService).acquiringCardId).toBe(chosen);
  });

  it('has no saved card pay in place of a new one that it cannot tell from them', async () => {
    const cards = ['old', 'new'].map((id) => ({ id, is_recurrent: true }));
    const { get, server } = await startOrderEngine({
      shop: { ...OPEN_SHOP, acquiring_type: 'demo' },
      replies: { [CARDS]: { success: false } },
      sheets: {
        AcquiringCardAddModal: () => {
          server.replies[CARDS] = { data: cards };
          return true;
        },
      },
    });
    await (await drawSheet(AcquiringCardListModal, { onlyRecurrent: true })).tap('Применить');
    await settle();
    const { saved, idAtTill } = get(PaymentCard);
    expect([saved().length, idAtTill()]).toEqual([2, null]);
  });
});
