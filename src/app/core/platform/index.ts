export { GlobalWindow } from './global-window';
export { PlatformService } from './platform-service';
export { INTO_THE_SHOP, NavigationActionCode } from './navigation-action-code';
export {
  OrderType,
  OrderTypeAddressLabel,
  OrderTypeLabel,
  OrderTypeValue,
  type OrderTypeTest,
} from './order-type';
export { NetworkStatus } from './status';
export { LoginCloseResult } from './login-close-result';
export { ProfileTab } from './profile-tab';
export * from './load-script';
