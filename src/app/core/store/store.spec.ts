import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LoadingStatus } from '../platform/status';
import { AppActions, AppState } from './app/app-state';
import { AppSettingsActions, AppSettingsState } from './app/app-settings-state';
import { OrderActions, OrderState } from './app/order-state';
import { StyleActions, StyleState } from './app/style-state';
import { VariablesActions, VariablesState } from './app/variables-state';
import { CartActions, CartState } from './order/cart-state';
import { OrderCartActions, OrderCartState } from './order/order-cart-state';
import { OrderCommentActions, OrderCommentState } from './order/order-comment-state';
import { OrderParamsPaymentsActions, OrderParamsPaymentsState } from './order/order-params-payments-state';
import { OrderSalePointActions, OrderSalePointState } from './order/order-sale-point-state';
import { Store } from './store';

describe('Store', () => {
  let store: Store;
  const run = (...actions: object[]) => actions.forEach((action) => void store.dispatch(action));

  beforeEach(() => {
    store = TestBed.inject(Store);
  });

  it('has done an action when dispatch returns, also one that the reader of a stream sends', () => {
    const seen: unknown[] = [];
    store
      .select(OrderState, ({ deskNumber }) => deskNumber)
      .subscribe((deskNumber) => {
        if (deskNumber !== 'table 1') return;
        run(new OrderActions.SetDeskNumber('table 2'));
        seen.push(store.field(OrderState, 'deskNumber'));
      });
    const later: string[] = [];
    store.select(OrderState, ({ deskNumber }) => deskNumber).subscribe((value) => later.push(value));

    run(new OrderActions.SetDeskNumber('table 1'));

    expect(seen).toEqual(['table 2']);
    expect(later).toEqual(['', 'table 2']); // never an overtaken value after a newer one
  });

  it('tells readers of a field about that field only', () => {
    const changes: unknown[] = [];
    store.select(OrderState, ({ deskNumber }) => deskNumber).subscribe((value) => changes.push(value));
    let computations = 0;
    const title = computed(() => (computations++, store.field(OrderState, 'deskTitle')));
    title();

    run(
      new OrderActions.SetOrderId('7'),
      new OrderActions.SetDeskNumber('3'),
      new OrderActions.SetDeskNumber('3'),
    );

    expect(changes).toEqual(['', '3']);
    expect([title(), computations]).toEqual(['', 1]);
  });

  it('tells readers of a batch once, when every state has its end value', () => {
    const seen: unknown[] = [];
    const look = () => [store.record(CartState).promocode, store.record(OrderCommentState).comment];
    store.select(CartState, ({ promocode }) => promocode).subscribe(() => seen.push(look()));

    store.batch(() => {
      run(new CartActions.SetPromocode('half'));
      store.batch(() => run(new CartActions.SetPromocode('SUMMER')));
      run(new OrderCommentActions.SetComment('no onions'));
    });
    expect(seen).toEqual([
      ['', ''],
      ['SUMMER', 'no onions'],
    ]);
  });

  it('refuses a change of a stored record in place', () => {
    const cart = { products: {}, count: 0, sum: 0 };
    run(new OrderCartActions.SetCart(cart));
    expect(() => (cart.count = 1)).toThrow(TypeError);
  });

  it.each([
    ['starts loading', [], LoadingStatus.ReadyToLoad],
    ['does not go back', [new AppActions.SetLoadingState()], LoadingStatus.Loading],
    [
      'stays at its end',
      [new AppActions.SetReadyToDisplayState(), new AppActions.SetLoadingErrorState()],
      LoadingStatus.ReadyToDisplay,
    ],
    [
      'begins again after a reset',
      [new AppActions.SetLoadingErrorState(), new AppActions.ResetState()],
      LoadingStatus.ReadyToLoad,
    ],
  ])('loading status %s', (_, before, status) => {
    run(...before, new AppActions.SetReadyToLoadState());
    expect(store.field(AppState, 'loadingStatus')).toBe(status);
  });

  it('begins a run at the splash screen with what the last run chose', () => {
    const stored = { organizationId: 'kz', loadingStatus: LoadingStatus.ReadyToDisplay, splashScreen: false };
    run(new AppActions.LoadState({ ...stored, hasMainPageLoaded: true }));
    expect(store.record(AppState)).toMatchObject({
      organizationId: 'kz',
      loadingStatus: LoadingStatus.NotReady,
      splashScreen: true,
      hasMainPageLoaded: false,
    });
  });

  it('keeps only the permission to add when the guest leaves the table', () => {
    run(
      new OrderActions.SetDeskNumber('3'),
      new OrderActions.SetPhysicalSalePoint({ id: '1', name: 'Кафе' }),
      new OrderActions.SetIsAddOrderAllow(true),
      new OrderActions.ClearRegisteredDesk(),
    );
    expect(store.record(OrderState)).toEqual({ ...OrderState.defaults, isAddOrderAllow: true });
  });

  it('takes the app settings under its own names', () => {
    run(
      new AppSettingsActions.SetData({
        app_store_id: 'id1',
        apple_store_id: 'other',
        form_children_default_display: true,
        form_children_enabled: false,
        cache_ttl: 0,
      }),
    );
    expect(store.record(AppSettingsState)).toMatchObject({
      apple_store_id: 'id1',
      form_children_enabled: true,
      cache_ttl: 3600,
      menu_type: 0,
    });
  });

  it('merges texts and styles by their top-level keys', () => {
    run(new VariablesActions.SetVariables({ a: { old: '1' }, b: { kept: '2' } }));
    run(new VariablesActions.SetVariables({ a: { sent: '3' } }), new VariablesActions.SetVariables());
    expect(store.record(VariablesState)).toEqual({ a: { sent: '3' }, b: { kept: '2' } });

    run(
      new StyleActions.SetStyle({ customCss: 'a' }),
      new StyleActions.SetStyle({ navBackgroundColor: '#111' }),
    );
    expect(store.record(StyleState)).toMatchObject({
      customCss: 'a',
      navBackgroundColor: '#111',
      mainColor: '#000',
    });
  });

  it('remembers one payment type for each order type, the latest last', () => {
    for (const [type, payment] of [
      ['10', '100'],
      ['20', '300'],
      ['10', '200'],
    ]) {
      run(new OrderParamsPaymentsActions.SetNewPaymentType({ [type]: payment }));
    }
    expect(store.field(OrderParamsPaymentsState, 'paymentTypes')).toEqual([{ 20: '300' }, { 10: '200' }]);
  });

  it('changes one side of the payment with a new card at a time', () => {
    run(new CartActions.SetNewCardPaymentIsActive(true), new CartActions.SetNewCardPaymentIsBind(false));
    expect(store.record(CartState)).toMatchObject({
      newCardPayment: { isActive: true, isBind: false },
    });
  });

  it('clears the sale point and nothing else', () => {
    run(
      new OrderSalePointActions.SetCityId('msk'),
      new OrderSalePointActions.SetOrderSalePoint({ id: '1', name: 'Кафе' }),
      new OrderSalePointActions.ClearSalePoint(),
    );
    expect(store.record(OrderSalePointState)).toMatchObject({ cityId: 'msk', orderSalePoint: null });
  });

  it('puts parts into a cart that is not there yet, and knows each promotional product once', () => {
    run(new OrderCartActions.SetSumAndCount(250, 2));
    expect(store.field(OrderCartState, 'cart')).toEqual({ sum: 250, count: 2 });

    const promo = () => [...store.field(OrderCartState, 'promoPurchases')];
    run(...['5', '6', '5'].map((id) => new OrderCartActions.AddPromoPurchases(id)));
    run(new OrderCartActions.DeletePromoPurchases('6'), new OrderCartActions.DeletePromoPurchases('7'));
    expect(promo()).toEqual(['5']);
    run(new OrderCartActions.ClearPromoPurchases());
    expect(promo()).toEqual([]);
  });
});
