/*
 * Turns typed calls into requests to the server and decides for each endpoint whether a stored
 * reply may answer. Requests go through ApiHelperService: `get` and `post` ask directly, while
 * `postCached` takes the rules for storing along. Three private wrappers add what has to happen
 * around a request: postForBonuses reports a changed balance, postChange removes a reply that is
 * out of date, and askShop settles the place first. Several methods await ready() before they ask,
 * and what a caller may still change has to be copied before that wait.
 */
import { inject, Injectable } from '@angular/core';
import { debounceTime, filter, firstValueFrom } from 'rxjs';
import { AreasService } from '../areas/areas-service';
import { MainPageUpdateStateService } from '../main-page/main-page-update-state-service';
import { NetworkStateService } from '../network/network-state-service';
import type { AddsOrSpends } from '../network/proxy-fallback-interceptor';
import { GlobalWindow } from '../platform/global-window';
import { PlatformService } from '../platform/platform-service';
import { NetworkStatus } from '../platform/status';
import { CacheId } from '../start/cache-id';
import { CacheStateService } from '../start/cache-state-service';
import { InitializableService } from '../start/initializable-service';
import { ApiHelperService } from './api-helper-service';
import { BuyerChangesService } from './buyer-changes-service';
import { isRefusal } from './is-refusal';
import type * as r from './records';
import { ReplyCache } from './reply-cache';

/** The device notices a broken line a moment after the first call has failed. */
const NETWORK_SETTLES_MS = 500;

/**
 * One method for each endpoint of the platform. It answers with the successful reply, or fails with what can be shown
 * to the guest.
 *
 * Stored replies suit what cafés write. What guests, the till or the kitchen change is asked for anew (`force = true`),
 * and then a stored reply serves only without a line.
 */
@Injectable({ providedIn: 'root' })
export class ApiService extends InitializableService {
  private readonly areas = inject(AreasService);
  private readonly helper = inject(ApiHelperService);
  private readonly buyerChanges = inject(BuyerChangesService);
  /**
   * Holds what is kept in memory and is cleared by CacheId or by group, whereas `replies` below
   * removes the stored reply of one endpoint and request. A change to the buyer has to clear both.
   */
  private readonly cache = inject(CacheStateService);
  private readonly replies = inject(ReplyCache);
  private readonly updates = inject(MainPageUpdateStateService);
  private readonly network = inject(NetworkStateService);
  private readonly platform = inject(PlatformService);
  private readonly window = inject(GlobalWindow);

  /**
   * Has the balance shown anew as soon as there is a connection. Without one the stored main page would come, with the
   * old balance.
   */
  private readonly reportOnceOnline = async (): Promise<void> => {
    const isOnline = (status: NetworkStatus) => status !== NetworkStatus.Error;
    // The order of the operators matters. `debounceTime` comes first, so a status is judged only
    // after it has stood for 500 ms. If the line returns at 0 ms and breaks again at 200 ms, the
    // return is dropped and the break is filtered out at 700 ms; a lasting return at 1000 ms is
    // reported at 1500 ms. `firstValueFrom` then unsubscribes, so one lost call gives one report.
    await firstValueFrom(
      this.network.networkStatus().pipe(debounceTime(NETWORK_SETTLES_MS), filter(isOnline)),
    );
    this.updates.bonusesChanged();
  };

  /** For a call that adds or spends bonuses: after it, whatever shows them is loaded anew. */
  private readonly postForBonuses = async <Reply extends r.ApiReply>(
    endpoint: AddsOrSpends,
    request: object,
  ): Promise<Reply> => {
    // `endpoint` is limited to the names in AddsOrSpends, a type that belongs to the proxy
    // fallback. A new endpoint for bonuses has to be added there before it compiles here.
    try {
      const reply = await this.helper.post<Reply>(endpoint, request);
      this.updates.bonusesChanged();
      return reply;
    } catch (failure) {
      // After a refusal the balance is as it was, so nothing is reported. After any other failure
      // the server may have booked the bonuses although its answer was lost. The report is not
      // awaited, because the caller would otherwise learn of the failure only when the connection
      // is back.
      if (!isRefusal(failure)) void this.reportOnceOnline();
      throw failure;
    }
  };

  /** For a call that changes what another endpoint answers: the stored reply of that one is removed. */
  private readonly postChange = async <Reply extends r.ApiReply>(
    endpoint: string,
    request: object,
    changed: string,
  ): Promise<Reply> => {
    try {
      // The `await` is needed. Without it `finally` would run as soon as the request is sent, and
      // a reply stored in the meantime would outlive the change.
      return await this.helper.post<Reply>(endpoint, request);
    } finally {
      // `{}` repeats the request with which buyerInfo() asks, since a reply is removed by endpoint
      // and request together. The caller goes on only after the removal, so a buyerInfo() that
      // follows cannot find the old reply.
      await this.replies.forget(changed, {}); // also after a failure, because the server may have done it all the same
    }
  };

  /**
   * For menus. The server gives that of the place which it was last told. The device stores none, because an hour later
   * its prices may be wrong: the memory cache keeps them for some minutes.
   */
  private readonly askShop = async <Reply extends r.ApiReply>(
    endpoint: string,
    request: object,
  ): Promise<Reply> => {
    // The answers come as a list. One `false` among them, or a failure, means that the server may
    // still have another place in mind; an empty list counts as settled. The menu is asked for in
    // either case, so a place that cannot be settled does not leave the guest without one.
    const isSettled = await this.areas.call('settlePlace').catch(() => [false]);
    if (isSettled.includes(false)) this.cache.clearMenus(); // this answer may be for another place, so it is not kept
    return this.helper.post(endpoint, request);
  };

  constructor() {
    // The services are injected here as well as in the fields, because `this.helper` and
    // `this.platform` do not exist until super() has returned.
    super('ApiService', [inject(ApiHelperService), inject(PlatformService)]);
  }

  // ── Login ──

  sendPhoneConfirmationCode(request: r.PhoneCodeRequest): Promise<r.ConfirmationCodeReply> {
    return this.helper.post('send-phone-confirmation-code', request);
  }

  sendLoginConfirmationCode(request: r.LoginCodeRequest): Promise<r.ConfirmationCodeReply> {
    return this.helper.post('send-login-confirmation-code', request);
  }

  getLoginSettings(): Promise<r.LoginSettings & r.ApiReply> {
    return this.helper.get('get-login-settings');
  }

  registration(request: r.RegistrationRequest): Promise<r.RegistrationReply> {
    return this.helper.post('registration', request);
  }

  login(request: r.LoginRequest): Promise<r.LoginReply> {
    return this.helper.post('login', request);
  }

  vkIdState(): Promise<r.VkIdState> {
    return this.helper.post('vk-id-state', {});
  }

  authSocial({ code, type, state, device_id, redirectURI }: r.VkIdAuthPayload): Promise<r.ApiReply> {
    // `protocol` already ends with its colon and `host` includes a port if there is one, so only
    // the slashes are added. The fallback is used for null or undefined; an empty `redirectURI` is
    // sent as it is.
    const { protocol, host } = this.window.location;
    return this.helper.post('auth-social', {
      code,
      type,
      state,
      deviceId: device_id,
      redirectURI: redirectURI ?? `${protocol}//${host}`,
    });
  }

  logout(): Promise<r.ApiReply> {
    return this.helper.post('logout', {});
  }

  // ── The buyer ──

  buyerAddPhone(request: r.AddPhoneRequest): Promise<r.ApiReply> {
    // The phone is part of what buyer-info answers, so the next buyerInfo() has to ask the server
    // even without `force`.
    return this.postChange('buyer-add-phone', request, 'buyer-info');
  }

  async buyerInfo(force = false): Promise<r.BuyerInfo> {
    await this.ready();
    // `setForOffline` keeps the reply on the device too. The empty request has to stay the same as
    // the one in postChange, or a change would no longer remove this reply.
    return this.helper.postCached({ url: 'buyer-info', requestData: {}, force, setForOffline: true });
  }

  /** The stored buyer is removed. A form that was filled from it would send the old values back. */
  async buyerUpdate(request: r.BuyerUpdateRequest): Promise<r.BuyerUpdateReply> {
    // Goes before the request, so a form opened while the update is on its way is not filled from
    // memory with the old values. The reply stored by buyerInfo() is removed afterwards by
    // postChange.
    this.cache.deleteCache(CacheId.BUYER_INFO);
    const buyer = await this.postChange<r.BuyerUpdateReply>('buyer-update', request, 'buyer-info');
    // Reached only after success, because a failure leaves at the `await` above. By now both
    // stored copies are gone, so a listener that calls buyerInfo() gets the new values.
    this.buyerChanges.accepted.next(buyer);
    return buyer;
  }

  /** Deletes the account. */
  clearClientBuyer(): Promise<r.ApiReply> {
    return this.helper.post('clear-client-buyer', {});
  }

  async statusData(request: object = {}, force = true): Promise<r.StatusDataInfo> {
    await this.ready();
    // With `force` as the default the server is asked each time, and the stored reply only helps
    // out while there is no line. Replies belong to their request, so a different record does not
    // get this one.
    return this.helper.postCached({ url: 'status-data', requestData: request, force });
  }

  cardActivate(request: { card_number: string }): Promise<r.ApiReply> {
    return this.postForBonuses('card-activate', request);
  }

  generateCode(request: r.OrderCodeRequest, force = false): Promise<r.OrderCodeReply> {
    return this.helper.postCached({
      url: 'order-code-generate',
      requestData: request,
      force,
      setForOffline: true,
      // Only a forced call turns a stored list away, and it does so even when the list is empty,
      // since `!![]` is true. A reply with a single `order_code` has no list and may still serve
      // without a line. For an unforced call this gives false whatever is stored.
      isOld: (reply) => force && !!reply.list, // these codes are stored with the time at which they expire
    });
  }

  transactionsList(): Promise<r.ListReply<r.BonusTransaction>> {
    return this.helper.post('transaction-package-list', {});
  }

  // ── Saved bank cards ──

  async loadAcquiringCard(
    request: r.AcquiringCardListRequest,
    force = true,
  ): Promise<r.AcquiringCardListReply> {
    // Waits until this service has started; the request itself is forced by default, so a card
    // that was added or deleted a moment ago shows correctly while there is a line.
    await this.ready();
    return this.helper.postCached({
      url: 'acquiring-client-buyer-card-list',
      requestData: request,
      force,
    });
  }

  loadAcquiringCardRegistration(request: {
    acquiring_id: string | null;
  }): Promise<r.ApiReply & { url: string; payment_id: string }> {
    // The `payment_id` of this reply is what acquiringStatus() takes to ask how the payment went.
    return this.helper.post('acquiring-card-registration-url', request);
  }

  deleteAcquiringCard(request: { card_id: string }): Promise<r.ApiReply> {
    return this.helper.post('acquiring-card-delete', request);
  }

  acquiringStatus(request: { payment_id: string }): Promise<r.AcquiringStatusReply> {
    // Not stored, because a caller that asks repeatedly has to see the status change; a kept reply
    // would show the first one again.
    return this.helper.post('acquiring-payment-status', request);
  }

  // ── Addresses and sale points ──

  async shippingAddressList(): Promise<r.ListReply<r.DeliveryAddress>> {
    await this.ready();
    return this.helper.post('shop-shipping-address-list');
  }

  shippingAddressDelete(request: { id: string }): Promise<r.ListReply<r.DeliveryAddress>> {
    // The reply is typed as a list of addresses, whereas adding one gives only a plain reply,
    // after which shippingAddressList() has to be called to see the result.
    return this.helper.post('shop-shipping-address-delete', request);
  }

  shippingAddressAdd(request: r.DeliveryAddressAddRequest): Promise<r.ApiReply> {
    return this.helper.post('shop-shipping-address-add', request);
  }

  iikoCityList(name: string): Promise<r.ListReply<r.IikoPlace>> {
    return this.helper.post('iiko-city-list', { name });
  }

  iikoStreetList(cityId: string, name: string): Promise<r.ListReply<r.IikoPlace>> {
    return this.helper.post('iiko-street-list', { city_id: cityId, name });
  }

  profileCityList(): Promise<r.CityListReply> {
    return this.helper.get('city-list');
  }

  async salePointList(request: r.SalePointListRequest = {}, force = false): Promise<r.SalePointListReply> {
    // Has to stand before the `await`: a caller that sets `city_id` from '5' to '6' right after
    // the call still gets the sale points of '5'. The copy is shallow, so a nested object would
    // still be shared.
    const requestData = { ...request }; // the caller may go on changing its record
    await this.ready();
    return this.helper.postCached({ url: 'sale-point-list', requestData, force });
  }

  selfSalePointList(request: r.SalePointListRequest = {}, force = false): Promise<r.SalePointListReply> {
    // There is no wait for ready() here, so the copy can be made in place: it is taken before the
    // caller gets control back.
    return this.helper.postCached({ url: 'self-sale-point-list', requestData: { ...request }, force });
  }

  async salePointInfo(salePointId: string, force = false): Promise<r.SalePoint & r.ApiReply> {
    await this.ready();
    const requestData = { sale_point_id: salePointId };
    // The id is part of the request, so each sale point has a stored reply of its own.
    return this.helper.postCached({ url: 'sale-point-info', requestData, force });
  }

  getNearestSalePoint(request: r.NearestSalePointRequest): Promise<r.NearestSalePointReply> {
    return this.helper.post('get-nearest-sale-point', request);
  }

  // ── Catalogue ──

  async productList(request: r.CatalogueRequest = {}): Promise<r.ProductListNoAuthReply> {
    // The width and height below come from PlatformService, one of the two services given to the
    // base class, so they are read only after the start.
    await this.ready();
    // The spread comes first, so the measured size wins if the caller's record holds fields of the
    // same names.
    return this.askShop('product-list-no-auth-hierarchical', {
      ...request,
      device_screen_width: this.platform.width,
      device_screen_height: this.platform.height,
    });
  }

  shopRootCategoryListPage(request: r.CatalogueRequest): Promise<r.CategoryListReply> {
    return this.askShop('shop-root-category-list-page', request);
  }

  shopProductListPage(request: r.ProductListPageRequest): Promise<r.ProductListPage> {
    return this.askShop('shop-product-list-page', request);
  }

  shopProductSearchListPage(request: r.ProductSearchRequest): Promise<r.ProductSearchReply> {
    return this.askShop('shop-product-search-list-page', request);
  }

  async relatedProductsRecommendation(request: {
    products_ids: string[];
  }): Promise<r.ProductRecommendationReply> {
    // Waits for the start before askShop settles the place, as productList() does. The page
    // methods above go to askShop directly.
    await this.ready();
    return this.askShop('related-products-recommendation', request);
  }

  // ── Orders and purchases ──

  shopCalcCart(request: r.CalcCartRequest): Promise<r.CalcedCart> {
    // Sums are not stored: they depend on the whole cart, and an earlier reply would show a price
    // that no longer fits it.
    return this.helper.post('shop-calc-cart', request);
  }

  shopPlaceOrder(request: r.PlaceOrderRequest): Promise<r.PlaceOrderResult> {
    // A plain post that touches no stored reply. A failure reaches the caller as the helper gives
    // it, and nothing is sent a second time from here.
    return this.helper.post('shop-place-order', request);
  }

  shopEditOrder(request: r.EditOrderRequest): Promise<r.ApiReply> {
    return this.helper.post('shop-edit-order', request);
  }

  copyOrder(request: { order_id: string }): Promise<r.CopyOrderReply> {
    return this.helper.post('copy-order', request);
  }

  deliveryInterval(request: object = {}): Promise<r.ApiReply & { intervals: r.RemoteDeliveryIntervals }> {
    return this.helper.post('delivery-intervals', request);
  }

  giftList(request: { product_showcase_id: string }): Promise<r.ListReply<r.ServerPresent>> {
    return this.helper.post('gift-list', request);
  }

  orderList(request: r.PageRequest = {}): Promise<r.PageReply<r.OrderHistoryItem>> {
    return this.helper.post('order-list', request);
  }

  purchaseList(request: r.PageRequest = {}): Promise<r.PageReply<r.Purchase>> {
    return this.helper.post('purchase-list', request);
  }

  purchaseInfo(request: { purchase_id: string }, force = true): Promise<r.PurchaseInfo> {
    // Stored for each `purchase_id`. A purchase opened before can therefore be shown without a
    // line, while one that was never opened cannot.
    return this.helper.postCached({ url: 'purchase-info', requestData: request, force });
  }

  // ── The table in the restaurant ──

  registerDesk(request: { code_qr: string }): Promise<r.RegisterTableResult> {
    return this.helper.post('register-table', request);
  }

  closeDesk(request: { code_qr: string }): Promise<r.ApiReply> {
    return this.helper.post('close-table', request);
  }

  /** Sends nothing when there is no open order. */
  statusDesk(request?: { order_id: string }): Promise<r.TableStatus> {
    return this.helper.post('get-table-status', request);
  }

  prepaymentBill(request: { order_id: string }): Promise<r.PrepaymentBill> {
    return this.helper.post('get-order', request);
  }

  /** 1 a question, 2 the bill in cash, 3 the bill by card. */
  callWaiter(request: { type: number }): Promise<r.ApiReply> {
    return this.helper.post('call-waiter', request);
  }

  // ── Start, menus and main page ──

  /** Asks the server. While the phone is offline, the reply of the last start serves, however old it is. */
  appStart(request: r.AppStartRequest, force = true): Promise<r.AppStartResponse> {
    // `setForOffline` makes the reply outlast the running app, which is what lets the next start
    // do without a line. A caller that passes `force = false` also accepts a stored reply while
    // the phone is online.
    return this.helper.postCached({ url: 'app-start', requestData: request, force, setForOffline: true });
  }

  appGetReleasePipe(): Promise<r.ApiReply> {
    return this.helper.post('release-channel', {});
  }

  mainMenu(request: { city_id?: string } = {}, force = false): Promise<r.MainMenuReply> {
    // The city is part of the request, so a change of city does not bring up the menu stored for
    // the former one.
    return this.helper.postCached({ url: 'main-menu', requestData: request, force });
  }

  async mainPage(request: r.MainPageRequest = {}, force = false): Promise<r.MainPageReply> {
    await this.ready();
    // The page carries the balance. After bonusesChanged() a caller therefore has to pass `force =
    // true`, or the stored page with the old balance may serve.
    return this.helper.postCached({ url: 'main-page', requestData: request, force });
  }

  log(request: object): Promise<r.ApiReply> {
    return this.helper.post('log', request);
  }

  // ── Content, feedback and messages ──

  contentCategory(id: string, cityId: string | null, force = false): Promise<r.ContentCategoryReply> {
    // The city counts as part of the request even when it is null, so the content for "no city" is
    // kept apart from that of a chosen one.
    return this.helper.postCached({
      url: 'content-category',
      requestData: { id, city_id: cityId },
      force,
    });
  }

  contentItem(id: string): Promise<r.ContentItemReply> {
    return this.helper.post('content-item', { id });
  }

  contentList(categoryId: string, cityId: string | null): Promise<r.ContentCategoryReply> {
    return this.helper.post('content-list', { category_id: categoryId, city_id: cityId });
  }

  mobileTrigger(scriptId: string): Promise<r.ApiReply> {
    // A script may add bonuses, and the reply is not examined for that. Each success therefore has
    // the balance loaded anew, also when the script has given nothing.
    return this.postForBonuses('mobile-trigger', { scriptId });
  }

  recipesList(): Promise<r.ListReply<r.Recipe>> {
    return this.helper.post('recipes-list', {});
  }

  sendFeedbackToStore(): Promise<r.ApiReply> {
    return this.helper.get('send-feedback-to-store');
  }

  /** The organisation goes with every request's headers, so it is not sent again. */
  getBrandRatingList(
    _organizationId?: string,
    force = true,
  ): Promise<r.ApiReply & { rating_list: r.BrandRating[] }> {
    // `force` is the second parameter, so a caller that accepts a stored reply writes
    // getBrandRatingList(undefined, false).
    return this.helper.postCached({ url: 'get-brand-rating-list', requestData: {}, force });
  }

  sendBrandRating(request: r.BrandRatingRequest): Promise<r.ApiReply> {
    const { salePointId, orderId, rating, message, type, images } = request;
    // The fields are named one by one, so nothing else in the caller's record is sent. Note that
    // `orderId` travels as `purchase_id`.
    const body = { sale_point_id: salePointId, purchase_id: orderId, rating, message, type, images };
    return this.helper.post('send-brand-rating-with-image', body);
  }

  /** The form holds the picture under "image". */
  uploadImage(form: FormData): Promise<r.ApiReply & { imageId: string }> {
    // The form is handed on as it is and not copied into a record, which could not carry the
    // picture.
    return this.helper.post('upload-image', form);
  }

  updateQualityReview(request: object, force = true): Promise<r.ApiReply> {
    return this.helper.postCached({ url: 'update-quality-review', requestData: request, force });
  }

  pushNotificationList(): Promise<r.ListReply<r.PushMessage>> {
    return this.helper.post('push-notification-list', {});
  }

  pushNotificationsRead(ids: string[]): Promise<r.ApiReply> {
    return this.helper.post('push-notifications-read', { ids });
  }

  unreadMessages(): Promise<r.ApiReply & { num_of_messages: number }> {
    return this.helper.post('unread-messages');
  }

  addPushDevice({ id, platform, version, browserName, browserVersion }: r.PushDevice): Promise<r.ApiReply> {
    // Only the two browser fields change their names for the server; the other three go under
    // their own.
    return this.helper.post('add-push-device', {
      id,
      platform,
      version,
      browser_name: browserName,
      browser_version: browserVersion,
    });
  }

  signupPage(force = false): Promise<r.ApiReply & { data: r.SignupPageSettings }> {
    return this.helper.postCached({ url: 'signup-page', force });
  }

  signUp({ datetime, comment, service, salePointId, person }: r.SignUpRequest): Promise<r.ApiReply> {
    // `datetime` becomes `sign_up_at`, but `salePointId` keeps its spelling here, unlike in
    // sendBrandRating(), where the server is sent `sale_point_id`.
    return this.helper.post('sign-up', { sign_up_at: datetime, comment, service, salePointId, person });
  }

  getCrossUrl(): Promise<r.ApiReply & { url: string }> {
    return this.helper.post('cross-url', {});
  }

  // ── Points for friends and social tasks ──

  maxBonusForPresent(phone: string): Promise<r.ApiReply & { max_bonus: number; purchase_exists?: boolean }> {
    return this.helper.post('max-bonus-for-present', { phone });
  }

  presentBonus(phone: string, amount: number): Promise<r.ApiReply & { bonus_write_off: number }> {
    // Goes through postForBonuses because the points leave the guest's own balance. If the answer
    // is lost, the balance is loaded anew once there is a connection, and shows whether they were
    // taken.
    return this.postForBonuses('present-bonus', { awarded_phone: phone, bonus_amount: amount });
  }

  activatePromocode(code: string): Promise<r.ApiReply> {
    return this.postForBonuses('activate-promocode', { code });
  }

  referralInfo(phone: string): Promise<r.ReferralInfoReply> {
    // `force` is fixed, so a caller cannot choose the stored reply; it serves only without a line,
    // and only for the same phone.
    return this.helper.postCached({ url: 'referral-info', requestData: { phone }, force: true });
  }

  inviteReferral(phone: string): Promise<r.ApiReply> {
    return this.helper.post('referral-invite', { phone });
  }

  inviteReferralCode(force = true): Promise<r.InviteReferralCodeReply> {
    return this.helper.postCached({ url: 'referral-code-invite', force });
  }

  socialList(force = false): Promise<r.SocialListReply> {
    return this.helper.postCached({ url: 'social-list', force });
  }

  socialEarnBonusList(force = true): Promise<r.SocialEarnBonusListReply> {
    // Forced by default, unlike socialList() and socialEarnBonusItem(). After a task is done, a
    // caller that shows the single item has to pass `force = true` to see its new state.
    return this.helper.postCached({ url: 'social-earn-bonus-list', force });
  }

  socialEarnBonusItem(
    request: { social_id: string | null; post_id: string | null },
    force = false,
  ): Promise<r.ApiReply & { social: r.SocialEarnBonusItem }> {
    return this.helper.postCached({ url: 'social-earn-bonus-item', requestData: request, force });
  }

  socialVkGetToken(request: { code: string }): Promise<r.ApiReply & { token: string }> {
    // Moves no bonuses, so a plain post is enough. The token it gives is what socialVkPost() and
    // socialVkGroupJoin() expect in their requests.
    return this.helper.post('social-vkontakte-get-token', request);
  }

  socialVkPost(request: { post_id: string; token: string }): Promise<r.ApiReply> {
    // This call and the five below may bring bonuses, so they share postForBonuses: success
    // reports at once, a refusal reports nothing, and a lost answer reports when the line is back.
    return this.postForBonuses('social-vkontakte-post', request);
  }

  socialVkGroupJoin(request: { social_id: string; token: string }): Promise<r.ApiReply> {
    return this.postForBonuses('social-vkontakte-group-join', request);
  }

  socialOdPost(request: { post_id: string; token: string }): Promise<r.ApiReply> {
    return this.postForBonuses('social-odnoklassniki-post', request);
  }

  socialOdGroupJoin(request: { social_id: string; token: string }): Promise<r.ApiReply> {
    return this.postForBonuses('social-odnoklassniki-group-join', request);
  }

  socialFbPostApprove(request: { post_id: string }): Promise<r.ApiReply> {
    // The two approvals take no token, only the id of the post or of the social entry.
    return this.postForBonuses('social-facebook-post-approve', request);
  }

  socialFbGroupJoinApprove(request: { social_id: string }): Promise<r.ApiReply> {
    return this.postForBonuses('social-facebook-group-join-approve', request);
  }
}
