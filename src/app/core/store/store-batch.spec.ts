import { TestBed } from '@angular/core/testing';
import { CartActions, CartState } from './order/cart-state';
import { OrderCommentActions, OrderCommentState } from './order/order-comment-state';
import { Store } from './store';

it('tells readers of a batch once, when every state has its end value', () => {
  const store = TestBed.inject(Store);
  const seen: unknown[] = [];
  const look = () => [store.record(CartState).promocode, store.record(OrderCommentState).comment];
  store.select(CartState, ({ promocode }) => promocode).subscribe(() => seen.push(look()));

  store.batch(() => {
    void store.dispatch(new CartActions.SetPromocode('half'));
    store.batch(() => void store.dispatch(new CartActions.SetPromocode('SUMMER')));
    void store.dispatch(new OrderCommentActions.SetComment('no onions'));
  });
  expect(seen).toEqual([
    ['', ''],
    ['SUMMER', 'no onions'],
  ]);
});
