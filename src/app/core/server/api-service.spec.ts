import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideKit } from '../kit';
import { fakeServer } from '../../../testing';
import { GlobalWindow } from '../platform/global-window';
import { NetworkStatus } from '../platform/status';
import { AppSettingsStateService } from '../store/app/app-settings-state-service';
import { NetworkStateService } from '../network/network-state-service';
import { ApiService } from './api-service';
import { StatefullService } from './statefull-service';

/** "cached" goes through the stored replies, "offline" keeps a copy for a start without a connection as well. */
type Kind = 'get' | 'post' | 'cached' | 'offline';
type Case = [
  method: Exclude<keyof ApiService, 'ready'>,
  args: unknown[],
  endpoint: string,
  kind: Kind,
  body?: unknown,
];

const any = { any: 'record' };
const form = new FormData();
const size = { device_screen_width: expect.any(Number), device_screen_height: expect.any(Number) };
const rating = { rating: 5, message: 'm', type: 'delivery', images: ['i'] };

const cases: Case[] = [
  ['sendPhoneConfirmationCode', [any], 'send-phone-confirmation-code', 'post', any],
  ['sendLoginConfirmationCode', [any], 'send-login-confirmation-code', 'post', any],
  ['getLoginSettings', [], 'get-login-settings', 'get'],
  ['registration', [any], 'registration', 'post', any],
  ['login', [any], 'login', 'post', any],
  ['buyerAddPhone', [any], 'buyer-add-phone', 'post', any],
  ['buyerInfo', [], 'buyer-info', 'offline', {}],
  ['buyerUpdate', [any], 'buyer-update', 'post', any],
  ['clearClientBuyer', [], 'clear-client-buyer', 'post', {}],
  ['sendFeedbackToStore', [], 'send-feedback-to-store', 'get'],
  ['salePointList', [any], 'sale-point-list', 'cached', any],
  ['selfSalePointList', [{}], 'self-sale-point-list', 'cached', {}],
  ['productList', [any], 'product-list-no-auth-hierarchical', 'cached', { ...any, ...size }],
  ['getBrandRatingList', ['5'], 'get-brand-rating-list', 'cached', {}],
  [
    'sendBrandRating',
    [{ salePointId: '1', orderId: '2', ...rating }],
    'send-brand-rating-with-image',
    'post',
    { sale_point_id: '1', purchase_id: '2', ...rating },
  ],
  ['uploadImage', [form], 'upload-image', 'post', form],
  ['salePointInfo', ['5'], 'sale-point-info', 'cached', { sale_point_id: '5' }],
  ['maxBonusForPresent', ['79'], 'max-bonus-for-present', 'post', { phone: '79' }],
  ['presentBonus', ['79', 10], 'present-bonus', 'post', { awarded_phone: '79', bonus_amount: 10 }],
  ['referralInfo', ['79'], 'referral-info', 'cached', { phone: '79' }],
  ['inviteReferral', ['79'], 'referral-invite', 'post', { phone: '79' }],
  ['inviteReferralCode', [], 'referral-code-invite', 'cached'],
  [
    'signUp',
    [{ datetime: '2026-3-1 12:30', comment: 'c', service: 's', salePointId: '1', person: 2 }],
    'sign-up',
    'post',
    { sign_up_at: '2026-3-1 12:30', comment: 'c', service: 's', salePointId: '1', person: 2 },
  ],
  ['shopPlaceOrder', [any], 'shop-place-order', 'post', any],
  ['shopEditOrder', [any], 'shop-edit-order', 'post', any],
  ['shopCalcCart', [any], 'shop-calc-cart', 'post', any],
  ['copyOrder', [{ order_id: '5' }], 'copy-order', 'post', { order_id: '5' }],
  ['orderList', [], 'order-list', 'post', {}],
  ['recipesList', [], 'recipes-list', 'post', {}],
  ['purchaseList', [{ offset: 20 }], 'purchase-list', 'post', { offset: 20 }],
  ['purchaseInfo', [{ purchase_id: '5' }], 'purchase-info', 'cached', { purchase_id: '5' }],
  ['pushNotificationList', [], 'push-notification-list', 'post', {}],
  ['iikoCityList', ['n'], 'iiko-city-list', 'post', { name: 'n' }],
  ['iikoStreetList', ['5', 'n'], 'iiko-street-list', 'post', { city_id: '5', name: 'n' }],
  [
    'addPushDevice',
    [{ id: 'token', platform: 'ios', version: '17', browserName: 'Safari', browserVersion: '17' }],
    'add-push-device',
    'post',
    { id: 'token', platform: 'ios', version: '17', browser_name: 'Safari', browser_version: '17' },
  ],
  ['pushNotificationsRead', [['1']], 'push-notifications-read', 'post', { ids: ['1'] }],
  ['unreadMessages', [], 'unread-messages', 'post'],
  ['generateCode', [{ card_payment: false }], 'order-code-generate', 'offline', { card_payment: false }],
  ['loadAcquiringCard', [any], 'acquiring-client-buyer-card-list', 'cached', any],
  ['loadAcquiringCardRegistration', [any], 'acquiring-card-registration-url', 'post', any],
  ['deleteAcquiringCard', [{ card_id: '5' }], 'acquiring-card-delete', 'post', { card_id: '5' }],
  ['getNearestSalePoint', [any], 'get-nearest-sale-point', 'post', any],
  ['shippingAddressList', [], 'shop-shipping-address-list', 'post'],
  ['shippingAddressDelete', [{ id: '5' }], 'shop-shipping-address-delete', 'post', { id: '5' }],
  ['shippingAddressAdd', [any], 'shop-shipping-address-add', 'post', any],
  ['activatePromocode', ['FOOD'], 'activate-promocode', 'post', { code: 'FOOD' }],
  ['appGetReleasePipe', [], 'release-channel', 'post', {}],
  ['appStart', [any, false], 'app-start', 'offline', any],
  ['mainMenu', [{ city_id: '5' }], 'main-menu', 'cached', { city_id: '5' }],
  ['mainPage', [any], 'main-page', 'cached', any],
  ['statusData', [{}], 'status-data', 'cached', {}],
  ['signupPage', [], 'signup-page', 'cached'],
  ['socialEarnBonusList', [], 'social-earn-bonus-list', 'cached'],
  ['socialEarnBonusItem', [any], 'social-earn-bonus-item', 'cached', any],
  ['socialVkGetToken', [{ code: 'c' }], 'social-vkontakte-get-token', 'post', { code: 'c' }],
  ['socialVkPost', [any], 'social-vkontakte-post', 'post', any],
  ['socialVkGroupJoin', [any], 'social-vkontakte-group-join', 'post', any],
  ['socialOdPost', [any], 'social-odnoklassniki-post', 'post', any],
  ['socialOdGroupJoin', [any], 'social-odnoklassniki-group-join', 'post', any],
  ['socialFbPostApprove', [any], 'social-facebook-post-approve', 'post', any],
  ['socialFbGroupJoinApprove', [any], 'social-facebook-group-join-approve', 'post', any],
  ['contentCategory', ['5', null], 'content-category', 'cached', { id: '5', city_id: null }],
  ['contentItem', ['5'], 'content-item', 'post', { id: '5' }],
  ['mobileTrigger', ['5'], 'mobile-trigger', 'post', { scriptId: '5' }],
  ['contentList', ['5', '7'], 'content-list', 'post', { category_id: '5', city_id: '7' }],
  ['shopRootCategoryListPage', [any], 'shop-root-category-list-page', 'cached', any],
  ['shopProductListPage', [any], 'shop-product-list-page', 'cached', any],
  ['shopProductSearchListPage', [any], 'shop-product-search-list-page', 'cached', any],
  ['cardActivate', [{ card_number: '5' }], 'card-activate', 'post', { card_number: '5' }],
  ['logout', [], 'logout', 'post', {}],
  ['socialList', [], 'social-list', 'cached'],
  ['updateQualityReview', [any], 'update-quality-review', 'cached', any],
  ['getCrossUrl', [], 'cross-url', 'post', {}],
  ['log', [any], 'log', 'post', any],
  ['relatedProductsRecommendation', [any], 'related-products-recommendation', 'post', any],
  ['giftList', [any], 'gift-list', 'post', any],
  ['transactionsList', [], 'transaction-package-list', 'post', {}],
  ['deliveryInterval', [], 'delivery-intervals', 'post', {}],
  ['registerDesk', [{ code_qr: 'q' }], 'register-table', 'post', { code_qr: 'q' }],
  ['closeDesk', [{ code_qr: 'q' }], 'close-table', 'post', { code_qr: 'q' }],
  ['statusDesk', [], 'get-table-status', 'post'],
  ['prepaymentBill', [{ order_id: '5' }], 'get-order', 'post', { order_id: '5' }],
  ['callWaiter', [{ type: 1 }], 'call-waiter', 'post', { type: 1 }],
  ['acquiringStatus', [{ payment_id: '5' }], 'acquiring-payment-status', 'post', { payment_id: '5' }],
  ['profileCityList', [], 'city-list', 'get'],
  ['vkIdState', [], 'vk-id-state', 'post', {}],
  [
    'authSocial',
    [{ code: 'c', type: 'code_v2', state: 's', device_id: 'd' }],
    'auth-social',
    'post',
    { code: 'c', type: 'code_v2', state: 's', deviceId: 'd', redirectURI: location.origin },
  ],
];

async function setUp() {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [provideKit(), provideRouter([])] });
  TestBed.inject(GlobalWindow).ORGANIZATION_ID = 'org';
  await TestBed.inject(AppSettingsStateService).setData({ cache_ttl: 60 });
  const api = TestBed.inject(ApiService);
  await api.ready();
  const call = (name: Case[0], ...args: unknown[]) =>
    (api[name] as (...args: unknown[]) => Promise<unknown>).apply(api, args);
  return { server: fakeServer(), api, call };
}

it.each(cases)('%s', async (method, args, endpoint, kind, body) => {
  const { server, call } = await setUp();

  await call(method, ...args);
  await call(method, ...args);

  const [first, second] = server.calls;
  expect(first).toMatchObject({ endpoint, method: kind === 'get' ? 'GET' : 'POST' });
  expect(first.body).toEqual(body);
  const isCached = kind === 'cached' || kind === 'offline';
  expect(second === undefined).toBe(isCached);
  expect(localStorage.getItem(`org_${endpoint}`) !== null).toBe(kind === 'offline');
});

it('every endpoint stands in the table above', () => {
  const own = Object.getOwnPropertyNames(ApiService.prototype).filter((name) => name !== 'constructor');
  expect(cases.map(([method]) => method).sort()).toEqual(own.sort());
});

it('a start asks the server, and takes the last reply, however old, only without a network', async () => {
  const { server, call } = await setUp();
  await call('appStart', any);
  await call('appStart', any);
  expect(server.calls).toHaveLength(2);

  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 1e10);
  vi.spyOn(TestBed.inject(NetworkStateService), 'getNetworkStatus').mockReturnValue(NetworkStatus.Error);
  expect(await call('appStart', any)).toEqual({ success: true });
  expect(server.calls).toHaveLength(2);
});

it('a record that its caller changes after the call is sent as it was', async () => {
  const { server, api } = await setUp();
  const request: { city_id?: string } = { city_id: '5' };
  const reply = api.salePointList(request);
  request.city_id = '6';
  await reply;
  expect(server.calls[0].body).toEqual({ city_id: '5' });
});

it('the values kept on the server are sent alone, and read whole', async () => {
  const { server } = await setUp();
  server.replies['get-state'] = { city_id: '5' };
  const state = TestBed.inject(StatefullService);
  await state.set({ type: null });
  expect(server.calls[0]).toMatchObject({ endpoint: 'set-state', body: { items: { type: null } } });
  expect(await state.get()).toMatchObject({ city_id: '5' });
});
