import type { Cart, CartParams } from '../../order-records/cart';
import { action, assign, defineState, on } from '../define-state';

/** The cart as the order engine last saved it. */
export interface OrderCartState {
  cart: Cart | null;
  /** Ids of the promotional products in the cart. */
  promoPurchases: ReadonlySet<string>;
}

const cartSetters = {
  SetCartProducts: action('[OrderCart] Set Cart Products', (products: Cart['products']) => ({ products })),
  SetSumAndCount: action('[OrderCart] Set Sum And Count', (sum: number, count: number) => ({ sum, count })),
  SetParams: action('[OrderCart] Set Params', (params: CartParams) => ({ params })),
};

export const OrderCartActions = {
  SetCart: action('[OrderCart] Set Cart', (cart: Cart | null) => ({ cart })),
  ...cartSetters,
  AddPromoPurchases: action('[OrderCart] Add Promo Purchases', (productId: string) => ({ productId })),
  DeletePromoPurchases: action('[OrderCart] Delete Promo Purchases', (productId: string) => ({ productId })),
  ClearPromoPurchases: action('[OrderCart] Clear Promo Purchases'),
};

const setPartOfCart = (state: OrderCartState, part: Partial<Cart>): OrderCartState => ({
  ...state,
  // When there is no cart yet, the new one has only the given part.
  cart: { ...state.cart, ...part } as Cart,
});

const setPromoPurchases = (state: OrderCartState, productIds: Iterable<string>): OrderCartState => ({
  ...state,
  promoPurchases: new Set(productIds),
});

export const OrderCartState = defineState<OrderCartState>(
  'OrderCartState',
  { cart: null, promoPurchases: new Set() },
  [
    assign(OrderCartActions.SetCart),
    on(cartSetters.SetCartProducts, setPartOfCart),
    on(cartSetters.SetSumAndCount, setPartOfCart),
    on(cartSetters.SetParams, setPartOfCart),
    // The order engine sends one of these two actions for every line of the cart, and mostly nothing changes.
    on(OrderCartActions.AddPromoPurchases, (state, { productId }) =>
      state.promoPurchases.has(productId)
        ? state
        : setPromoPurchases(state, [...state.promoPurchases, productId]),
    ),
    on(OrderCartActions.DeletePromoPurchases, (state, { productId }) =>
      state.promoPurchases.has(productId)
        ? setPromoPurchases(
            state,
            [...state.promoPurchases].filter((id) => id !== productId),
          )
        : state,
    ),
    on(OrderCartActions.ClearPromoPurchases, (state) => setPromoPurchases(state, [])),
  ],
);
