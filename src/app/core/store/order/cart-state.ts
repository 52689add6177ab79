import type { NewCardPayment } from '../../order-records/cart';
import type { CalcedCart } from '../../server/records';
import { action, assign, defineState, on } from '../define-state';

/** The choices of the checkout. */
export interface CartState {
  /** "100" cash, "200" card online, "300" card to the courier; empty until the guest has chosen. */
  paymentType: string;
  changeFrom: number | string | null;
  writeOffBonus: number;
  promocode: string;
  /** The last promo code if the server has refused it, and the reason. The order is sent without it. */
  refusedPromocode: { code: string; reason: string } | null;
  loading: boolean;
  loadingOrder: boolean;
  acquiringCardId: string | null;
  acquiringCardChanged: boolean;
  calcedCart: CalcedCart;
  /** Showcase and action code of the shop button that opened the shop. */
  showCaseIdFromBtn: string;
  actionFromBtn: string;
  newCardPayment: NewCardPayment;
}

const setters = {
  SetPaymentType: action('[Cart] Set Payment Type', (paymentType: string) => ({ paymentType })),
  SetChangeFrom: action('[Cart] Set Change From', (changeFrom: number | string | null) => ({ changeFrom })),
  SetAcquiringCardId: action('[Cart] Set Acquiring Card Id', (acquiringCardId: string | null) => ({
    acquiringCardId,
  })),
  SetAcquiringCardChanged: action('[Cart] Set Acquiring Card Changed', (acquiringCardChanged: boolean) => ({
    acquiringCardChanged,
  })),
  SetWriteOffBonus: action('[Cart] Set Write Off Bonus', (writeOffBonus: number) => ({ writeOffBonus })),
  SetLoading: action('[Cart] Set Loading', (loading: boolean) => ({ loading })),
  SetLoadingOrder: action('[Cart] Set Loading Order', (loadingOrder: boolean) => ({ loadingOrder })),
  SetShowCaseIdFromBtn: action('[Cart] Set Show Case Id From Btn', (showCaseIdFromBtn: string) => ({
    showCaseIdFromBtn,
  })),
  SetActionFromBtn: action('[Cart] Set Action From Btn', (actionFromBtn: string) => ({ actionFromBtn })),
  SetPromocode: action('[Cart] Set Promocode', (promocode: string) => ({
    promocode,
    refusedPromocode: null,
  })),
  SetCalcedCart: action('[Cart] Set Calced Cart', (calcedCart: CalcedCart) => ({ calcedCart })),
};

export const CartActions = {
  ...setters,
  RefusePromocode: action('[Cart] Refuse Promocode', (reason: string) => ({ reason })),
  SetNewCardPaymentIsBind: action('[Cart] Set New Card Payment Is Bind', (isBind: boolean) => ({ isBind })),
  SetNewCardPaymentIsActive: action('[Cart] Set New Card Payment Is Active', (isActive: boolean) => ({
    isActive,
  })),
};

const setNewCardPayment = (state: CartState, change: Partial<NewCardPayment>): CartState => ({
  ...state,
  newCardPayment: { ...state.newCardPayment, ...change },
});

export const CartState = defineState<CartState>(
  'CartState',
  {
    paymentType: '',
    changeFrom: null,
    writeOffBonus: 0,
    promocode: '',
    refusedPromocode: null,
    loading: false,
    loadingOrder: false,
    acquiringCardId: null,
    acquiringCardChanged: false,
    calcedCart: {},
    showCaseIdFromBtn: '',
    actionFromBtn: '',
    newCardPayment: { isActive: false, isBind: true },
  },
  [
    assign(...Object.values(setters)),
    on(CartActions.RefusePromocode, (state, { reason }) => ({
      ...state,
      promocode: '',
      refusedPromocode: { code: state.promocode, reason },
    })),
    on(CartActions.SetNewCardPaymentIsBind, setNewCardPayment),
    on(CartActions.SetNewCardPaymentIsActive, setNewCardPayment),
  ],
);
