export { GlobalWindow, type AppWindow, type PageGlobals } from './global-window';
export { StoragePrefix } from './storage-prefix';
export { PlatformService } from './platform-service';
export { NavigationActionCode } from './navigation-action-code';
export {
  OrderType,
  OrderTypeAddressLabel,
  OrderTypeLabel,
  OrderTypeValue,
  type OrderTypeTest,
} from './order-type';
export { LoadingStatus, NetworkStatus } from './status';
export { LoginCloseResult } from './login-close-result';
export { ProfileTab } from './profile-tab';
export * from './load-script';
