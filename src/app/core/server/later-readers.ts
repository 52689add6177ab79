import type { Read } from './reading';
import { addresses, cities, iikoPlaces } from './records/address';
import { transactions, updatedBuyer } from './records/buyer';
import { categoryList, productPage, productsByCategory, recommendation } from './records/catalogue';
import {
  contentCategory,
  contentItem,
  messages,
  ratings,
  recipes,
  signupPage,
  unreadMessages,
} from './records/content';
import { confirmationCode, login, loginSettings, registration } from './records/login';
import {
  calcedCart,
  deliveryIntervals,
  paymentStatus,
  placedOrder,
  presents,
  savedCards,
} from './records/order';
import { copiedOrder, orders, purchaseInfo, purchases } from './records/purchase';
import { nearestSalePoint, salePoint, salePoints } from './records/sale-point';
import {
  givenBonuses,
  greatestGift,
  invitation,
  referral,
  socialPages,
  socialTask,
  socialTasks,
} from './records/social';
import { bill, table, tableStatus } from './records/table';

/**
 * How replies are read that the first screen does not need. An endpoint that is missing here has nothing to be put
 * right.
 */
export const laterReaders: Record<string, Read> = {
  'get-login-settings': loginSettings,
  'send-phone-confirmation-code': confirmationCode,
  'send-login-confirmation-code': confirmationCode,
  login,
  registration,
  'buyer-update': updatedBuyer,
  'transaction-package-list': transactions,

  'shop-shipping-address-list': addresses,
  'shop-shipping-address-delete': addresses,
  'iiko-city-list': iikoPlaces,
  'iiko-street-list': iikoPlaces,
  'city-list': cities,
  'sale-point-list': salePoints,
  'self-sale-point-list': salePoints,
  'sale-point-info': salePoint,
  'get-nearest-sale-point': nearestSalePoint,

  'shop-root-category-list-page': categoryList,
  'shop-product-list-page': productPage,
  'shop-product-search-list-page': productPage,
  'product-list-no-auth-hierarchical': productsByCategory,
  'related-products-recommendation': recommendation,

  'shop-calc-cart': calcedCart,
  'shop-place-order': placedOrder,
  'delivery-intervals': deliveryIntervals,
  'gift-list': presents,
  'acquiring-client-buyer-card-list': savedCards,
  'acquiring-payment-status': paymentStatus,
  'copy-order': copiedOrder,
  'order-list': orders,
  'purchase-list': purchases,
  'purchase-info': purchaseInfo,
  'register-table': table,
  'get-table-status': tableStatus,
  'get-order': bill,

  'content-category': contentCategory,
  'content-list': contentCategory,
  'content-item': contentItem,
  'recipes-list': recipes,
  'signup-page': signupPage,
  'get-brand-rating-list': ratings,
  'push-notification-list': messages,
  'unread-messages': unreadMessages,

  'max-bonus-for-present': greatestGift,
  'present-bonus': givenBonuses,
  'referral-info': referral,
  'referral-code-invite': invitation,
  'social-list': socialPages,
  'social-earn-bonus-list': socialTasks,
  'social-earn-bonus-item': socialTask,
};
