import { TestBed } from '@angular/core/testing';
import { drawSheet } from '../../../testing/draw-sheet';
import { settle, startOrderEngine } from '../../../testing/start-order-engine';
import type { AcquiringCard } from '../../core/server';
import { ApiRequestDelay } from '../../core/start';
import { CartStore } from '../../order/params';
import { OrderCodePage } from './order-code-page';

const CODE = 'order-code-generate';
const card = (id: string, is_recurrent = true): AcquiringCard => ({
  id,
  card_type: 'МИР',
  card_number: id,
  is_recurrent,
});

beforeEach(() => {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [{ provide: ApiRequestDelay, useValue: 0 }] });
});

/** In the list of cards the guest taps `tap`; null is another card. Without it they close the list. */
async function start(cards = [card('A', false), card('X'), card('Z')]) {
  const list = { tap: undefined as string | null | undefined, answer: undefined as true | undefined };
  const engine = await startOrderEngine({
    replies: {
      'acquiring-client-buyer-card-list': { data: cards },
      [CODE]: ({ body }) => ({ order_code: `code ${(body as { card_id: string }).card_id}` }),
    },
    sheets: {
      AcquiringCardListModal: () => {
        if (list.tap !== undefined) engine.get(CartStore).setAcquiringCardId(list.tap);
        return list.answer;
      },
    },
  });
  const choose = (id: string | null) => engine.get(CartStore).setAcquiringCardId(id);
  const open = async (inputs: object = { cardPaymentSelected: true, cardPaymentEnabled: true }) => {
    const sheet = await drawSheet(OrderCodePage, { codeTypeCommon: '3', codeTypePayment: 1, ...inputs });
    const codes = () =>
      [...sheet.element.querySelectorAll('.code-modal__code')].map(({ textContent }) => textContent.trim());
    const cardButton = () => sheet.element.querySelector<HTMLElement>('#order-code-card')!;
    await settle();
    return { ...sheet, codes, cardButton };
  };
  return { ...engine, list, choose, open };
}

it('shows the characters of a text code, whatever they look like', async () => {
  const { open, server } = await start();
  const list = ['482916', '<img src=x>'].map((order_code) => ({ order_code, type: 1 }));
  server.replies[CODE] = { list };
  expect((await open({})).codes()).toEqual(['482916', '<img src=x>']);
});

it.each([
  ['nothing', undefined, ['code X'], 0],
  ['a card', 'Z', ['code Z'], 0],
  ['a card that cannot pay at the till', 'A', [], 1],
  ['another card', null, [], 1],
])('who has chosen %s sees its code, or is asked once', async (_case, chosen, codes, questions) => {
  const { open, choose, opened } = await start();
  if (chosen !== undefined) choose(chosen);
  const page = await open();
  await vi.waitFor(() =>
    expect([page.codes(), opened]).toEqual([codes, Array(questions).fill('AcquiringCardListModal')]),
  );
  expect(page.cardButton().textContent).toContain(codes.length ? `МИР ${chosen ?? 'X'}` : 'Не выбрана');
});

it.each([true, undefined])(
  'no code outlives the choice of its card, though the list answers %s and the next code is late or lost',
  async (answer) => {
    const { open, list, server } = await start();
    const page = await open();
    const replies: Record<string, (reply: object) => void> = {};
    server.replies[CODE] = ({ body }) =>
      new Promise((reply) => (replies[(body as { card_id: string }).card_id] = reply));
    const tap = async (id: string | null) => {
      Object.assign(list, { tap: id, answer });
      page.cardButton().click();
      await settle();
      return page.codes();
    };
    expect(await tap('Z')).toEqual([]);
    expect(await tap('X')).toEqual([]);
    replies['X']({ order_code: '111' });
    await settle();
    replies['Z']({ order_code: '222' });
    await settle();
    expect(page.codes()).toEqual(['111']);

    expect(await tap('Z')).toEqual([]);
    replies['Z']({ success: false });
    await settle();
    expect(page.codes()).toEqual([]);
    expect(page.element.textContent).not.toContain('Выберите банковскую карту');
    server.replies[CODE] = { order_code: '333' };
    expect(await tap(null)).toEqual(['333']); // no other card has been added, so theirs goes on
    expect(page.cardButton().textContent).toContain('МИР Z');
  },
);
