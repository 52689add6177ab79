import type { SalePoint } from '../../server/records';
import { action, assign, defineState, on } from '../define-state';

/** Where the order goes. */
export interface OrderSalePointState {
  orderSalePoint: SalePoint | null;
  brandId: string | null;
  cityId: string | null;
  /** Empty when never set, null when cleared. */
  deliveryAddressId: string | null;
  /** The sale point that serves the delivery address: null as long as it is not known, empty when there is none. */
  deliverySalePointId: string | null;
}

const ClearSalePoint = action('[OrderSalePoint] Clear SalePoint');
const setters = {
  SetOrderSalePoint: action('[OrderSalePoint] Set OrderSalePoint', (orderSalePoint: SalePoint | null) => ({
    orderSalePoint,
  })),
  SetBrandId: action('[OrderSalePoint] Set BrandId', (brandId: string | null) => ({ brandId })),
  SetCityId: action('[OrderSalePoint] Set CityId', (cityId: string | null) => ({ cityId })),
  SetDeliveryAddressId: action(
    '[OrderSalePoint] Set DeliveryAddressId',
    (deliveryAddressId: string | null) => ({ deliveryAddressId }),
  ),
  SetDeliverySalePointId: action(
    '[OrderSalePoint] Set DeliverySalePointId',
    (deliverySalePointId: string | null) => ({ deliverySalePointId }),
  ),
};

export const OrderSalePointActions = { ...setters, ClearSalePoint };

export const OrderSalePointState = defineState<OrderSalePointState>(
  'OrderSalePointState',
  { orderSalePoint: null, brandId: null, cityId: null, deliveryAddressId: '', deliverySalePointId: '' },
  [assign(...Object.values(setters)), on(ClearSalePoint, (state) => ({ ...state, orderSalePoint: null }))],
);
