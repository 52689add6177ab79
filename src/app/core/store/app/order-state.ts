import type { SalePoint } from '../../server/records';
import { action, assign, defineState, on } from '../define-state';

/** The table at which the guest orders. One is registered while `deskNumber` is not empty. Kept on the device. */
export interface OrderState {
  deskNumber: string;
  deskTitle: string;
  deskQrUrl: string;
  orderId: string;
  /** More may be added to the order that is open at the table. */
  isAddOrderAllow: boolean;
  physicalSalePoint: SalePoint | null;
  showCaseId: string;
}

const setters = {
  SetDeskNumber: action('[Order] Set desk number', (deskNumber: string) => ({ deskNumber })),
  SetDeskTitle: action('[Order] Set desk title', (deskTitle: string) => ({ deskTitle })),
  SetShowCaseId: action('[Order] Set showcase id', (showCaseId: string) => ({ showCaseId })),
  SetOrderId: action('[Order] Set order id', (orderId: string) => ({ orderId })),
  SetIsAddOrderAllow: action('[Order] Set is add order allow', (isAddOrderAllow: boolean) => ({
    isAddOrderAllow,
  })),
  SetPhysicalSalePoint: action('[Order] Set physical sale point', (physicalSalePoint: SalePoint | null) => ({
    physicalSalePoint,
  })),
};

export const OrderActions = {
  ...setters,
  LoadState: action('[Order] Load state', (state: Partial<OrderState>) => ({ state })),
  SetQrUrlDesk: action('[Order] Set qr url desk', (qrUrlDesk: string) => ({ qrUrlDesk })),
  ClearRegisteredDesk: action('[Order] Clear registered desk'),
};

const noDesk = {
  deskNumber: '',
  deskTitle: '',
  deskQrUrl: '',
  orderId: '',
  physicalSalePoint: null,
  showCaseId: '',
};

export const OrderState = defineState<OrderState>('OrderState', { ...noDesk, isAddOrderAllow: false }, [
  assign(...Object.values(setters)),
  on(OrderActions.LoadState, (current, { state }) => ({ ...current, ...state })),
  on(OrderActions.SetQrUrlDesk, (state, { qrUrlDesk }) => ({ ...state, deskQrUrl: qrUrlDesk })),
  on(OrderActions.ClearRegisteredDesk, (state) => ({ ...state, ...noDesk })),
]);
