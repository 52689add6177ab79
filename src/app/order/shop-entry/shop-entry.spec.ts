/*
 * Checks where the handlers of the shop, the cart and the table send the guest. A test sets the
 * shared variables, then `run` builds the providers from them, calls the handler and returns
 * `went`, the log of screens opened and of new-order questions in the order they came. The
 * variables have to be set before `run`, since some are copied into the stubs at that moment. The
 * services for the order type and the cart state are not stubbed, so tests can read from them what
 * a handler stored.
 */
import { EnvironmentInjector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BRANDS } from '../../../deployment/brands';
import { AlertService, type Confirmation } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import { GlobalWindow, OrderType } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import type { ActionHandler } from '../../shell/actions';
import { ProductGate } from '../gate';
import { DeliveryOverrideService } from '../override';
import { CartStateService, CartStore, OrderCartStateService } from '../params';
import { OrderService } from '../set-up';
import { OrderTypeStateService } from '../type-and-place';
import { enterShop, leaveShowCase, openCart, openTable } from './shop-entry';

const DELIVERY = new OrderType(OrderType.TYPE_DELIVERY, '');
const TAKE_AWAY = new OrderType(OrderType.TYPE_TAKE_AWAY, '');

describe('entering the shop', () => {
  let went: unknown[][];
  let answer: 'new' | 'continue' | '';
  let units: number;
  let isOverride: boolean;
  let isAddressEmpty: boolean;
  let questions: Confirmation[];
  const clear = vi.fn();

  /** `changeTo`: the order type that the guest chooses on the way. */
  async function run(handler: ActionHandler, { param = '', changeTo = DELIVERY, mayGoOn = true } = {}) {
    // Makes a stub that logs its name and arguments. `shopCategoryList` and `shop` both log
    // 'catalogue', so only the arguments tell them apart: `shopCategoryList(undefined)` gives
    // ['catalogue', undefined], `shop()` gives ['catalogue'].
    const note =
      (name: string) =>
      async (...args: unknown[]) =>
        void went.push([name, ...args]);
    TestBed.configureTestingModule({
      providers: [
        {
          provide: NavService,
          useValue: {
            shopCategoryList: note('catalogue'),
            shop: note('catalogue'),
            shopCart: note('cart'),
            openModal: note('modal'),
          },
        },
        { provide: CartStore, useValue: { isAddressEmpty, clear } },
        {
          provide: OrderService,
          useValue: {
            checkEmptyCart: () => !units,
            isCartEmpty: () => !units,
            // One `answer` drives this stub, the new-order question and the alert. An empty string
            // means no in all three.
            setBrandIdByShowCaseId: async () => !!answer,
            suggestNewOrder: async () => (went.push(['question']), answer),
          },
        },
        { provide: ProductGate, useValue: { settled: async () => undefined } },
        { provide: OrderCartStateService, useValue: { count: units } },
        {
          provide: DeliveryOverrideService,
          useValue: {
            isNeedOverride: isOverride,
            // Changes the order type before it answers, as a guest's choice would. The handler
            // compares the type from before this call with the one after it.
            findDeliveryType: async () => (TestBed.inject(OrderTypeStateService).setType(changeTo), mayGoOn),
          },
        },
        {
          provide: AlertService,
          useValue: { confirm: async (question: Confirmation) => (questions.push(question), !!answer) },
        },
      ],
    });
    // This is the type the handler sees first. With the default `changeTo` it stays the same, so
    // no question about the cart arises.
    TestBed.inject(OrderTypeStateService).setType(DELIVERY);
    // The injection context lasts only for the synchronous part of the handler, so a handler has
    // to call `inject` before its first `await`.
    await runInInjectionContext(TestBed.inject(EnvironmentInjector), () => handler(param));
    return went;
  }

  beforeEach(() => {
    went = [];
    questions = [];
    answer = 'continue';
    units = 2;
    isOverride = false;
    isAddressEmpty = false;
    clear.mockReset();
  });

  it('opens the catalogue at the tapped showcase and remembers it', async () => {
    expect(await run(enterShop, { param: '7' })).toEqual([['catalogue', '7']]);
    expect(TestBed.inject(CartStateService).showCaseIdFromBtn).toBe('7');
    expect(TestBed.inject(CartStateService).actionFromBtn).toBe('shop');
  });

  it.each([
    ['shows the whole catalogue again', undefined, ''],
    ['stays where the brand tarrowin has no other', BRANDS.tarrowin, '7'],
  ])('from a showcase of a shop without brands the tab "Меню" %s', async (_, brand, expected) => {
    // Entering first stores '7', which gives `leaveShowCase` something to empty or to keep.
    await run(enterShop, { param: '7' });
    TestBed.inject(GlobalWindow).ORGANIZATION_ID = brand;
    TestBed.runInInjectionContext(leaveShowCase);
    expect(TestBed.inject(CartStateService).showCaseIdFromBtn).toBe(expected);
  });

  it('stays when the order type cannot be settled', async () => {
    // The handler returns before it stores the showcase or opens a screen.
    expect(await run(enterShop, { mayGoOn: false })).toEqual([]);
  });

  it('stays with the order of another brand that the guest keeps', async () => {
    // The brand is checked only when an override is needed and a showcase is given, hence both the
    // flag and the '7'.
    isOverride = true;
    answer = '';
    expect(await run(enterShop, { param: '7' })).toEqual([]);
  });

  it.each([
    ['is emptied for a new order', 'new', [['question'], ['catalogue', undefined]], 1],
    ['goes on as it is', 'continue', [['question'], ['catalogue', undefined]], 0],
    ['stays where it is', '', [['question']], 0],
  ] as const)('asks about a cart of another order type, which then %s', async (_, choice, way, clearings) => {
    answer = choice;
    // Delivery turns into take-away while the cart holds 2 units, so the question comes. 'new'
    // clears once and goes on, 'continue' goes on without clearing, and an empty answer ends after
    // the question.
    expect(await run(enterShop, { changeTo: TAKE_AWAY })).toEqual(way);
    expect(clear).toHaveBeenCalledTimes(clearings);
  });

  it.each([
    [2, 0],
    [0, 1],
  ])('with a cart of %i units that has no place yet starts %i orders anew', async (count, clearings) => {
    units = count;
    // Clearing at the start needs both a missing place and an empty cart: 2 units give no call, 0
    // units give one. The type does not change here, so the later clearing cannot add to the
    // count.
    isAddressEmpty = true;
    await run(enterShop);
    expect(clear).toHaveBeenCalledTimes(clearings);
  });

  it('asks nothing about an empty cart', async () => {
    units = 0;
    expect(await run(enterShop, { changeTo: TAKE_AWAY })).toEqual([['catalogue', undefined]]);
  });

  it.each([
    ['opens', false, 'Отмена', [['catalogue']]],
    ['does not open', true, 'Ok', []],
  ])('%s the catalogue in place of an empty cart', async (_, override, noText, way) => {
    units = 0;
    isOverride = override;
    // With an override the dialog has no accept button, so the stub answers no and the catalogue
    // stays closed.
    answer = override ? '' : 'continue';
    expect(await run(openCart)).toEqual(way);
    expect(questions[0].noText).toBe(noText);
    expect(!!questions[0].yesText).toBe(!override);
  });

  it.each([
    [
      'scans a table first',
      '',
      2,
      true,
      ['modal', 'RegistrationDeskModalComponent', { cssClass: 'large-height' }],
    ],
    ['finds the cart', 'qr', 2, true, ['cart']],
    ['finds the catalogue with an empty cart', 'qr', 0, true, ['catalogue']],
    ['finds the catalogue when nothing may be added', 'qr', 2, false, ['catalogue']],
  ])('a guest who orders at a table %s', async (_, qr, count, isAddOrderAllow, place) => {
    units = count;
    const table = { deskQrUrl: qr, isAddOrderAllow };
    // Has to come before `run`, because TestBed refuses overrides once its injector exists.
    TestBed.overrideProvider(OrderStateService, { useValue: { getOrderState: () => table } });
    expect(await run(openTable)).toEqual([place]);
  });
});
