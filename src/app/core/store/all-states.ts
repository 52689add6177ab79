import { AppSettingsState } from './app/app-settings-state';
import { AppState } from './app/app-state';
import { GeopositionState } from './app/geoposition-state';
import { IntegrationSettingsState } from './app/integration-settings-state';
import { NavigationState } from './app/navigation-state';
import { NetworkState } from './app/network-state';
import { OrderState } from './app/order-state';
import { SignupSettingsState } from './app/signup-settings-state';
import { StyleState } from './app/style-state';
import { UnreadMessagesState } from './app/unread-messages-state';
import { VariablesState } from './app/variables-state';
import type { StateDefinition } from './define-state';
import { CartState } from './order/cart-state';
import { ModifiersState } from './order/modifiers-state';
import { OrderCartState } from './order/order-cart-state';
import { OrderCommentState } from './order/order-comment-state';
import { OrderDateTimeState } from './order/order-date-time-state';
import { OrderParamsPaymentsState } from './order/order-params-payments-state';
import { OrderParamsUserInfoState } from './order/order-params-user-info-state';
import { OrderSalePointState } from './order/order-sale-point-state';
import { OrderTypeState } from './order/order-type-state';

export const ALL_STATES: readonly StateDefinition<object>[] = [
  AppState,
  AppSettingsState,
  SignupSettingsState,
  NetworkState,
  OrderState,
  StyleState,
  VariablesState,
  OrderParamsPaymentsState,
  UnreadMessagesState,
  ModifiersState,
  GeopositionState,
  OrderParamsUserInfoState,
  NavigationState,
  IntegrationSettingsState,
  OrderTypeState,
  OrderDateTimeState,
  OrderSalePointState,
  OrderCommentState,
  OrderCartState,
  CartState,
];
