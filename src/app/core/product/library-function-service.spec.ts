/*
 * Runs the shared product, date, text and picture helpers inside Angular's test injector, with the
 * server calls and alerts replaced by mocks. `ProductInfoStateService` stays real, so a lookup
 * goes from the library through that state to the mocked API and back. The mocks are shared by all
 * tests, and each test sets the replies it needs after they have been reset.
 */
import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AlertService } from '../alerts/alert-service';
import { PlatformService } from '../platform/platform-service';
import { ApiService } from '../server/api-service';
import type { ServerProduct } from '../server/records';
import { ApiRequestDelay } from '../start/load-defaults';
import { OrderSalePointActions } from '../store/order/order-sale-point-state';
import { Store } from '../store/store';
import { LibraryFunctionService } from './library-function-service';
import { ProductInfoStateService } from './product-info-state-service';

/**
 * The fields come last in the spread, so a test can override the defaults, even with an explicit
 * undefined.
 */
const product = (fields: Partial<ServerProduct> & object): ServerProduct => ({
  id: '1',
  name: 'Раф',
  price: 250,
  ...fields,
});

describe('LibraryFunctionService', () => {
  const api = { productList: vi.fn(), relatedProductsRecommendation: vi.fn() };
  const alerts = { alert: vi.fn(async () => true), error: vi.fn(async () => true) };
  let library: LibraryFunctionService;
  let owner: DestroyRef;

  beforeEach(() => {
    // The mock objects outlive a single test. Without this reset, checks such as
    // `toHaveBeenCalledOnce` would also count the calls of earlier tests.
    vi.resetAllMocks();
    TestBed.configureTestingModule({
      providers: [
        { provide: ApiService, useValue: api },
        { provide: AlertService, useValue: alerts },
        { provide: ApiRequestDelay, useValue: 0 },
        { provide: PlatformService, useValue: { width: 390, height: 844 } },
      ],
    });
    library = TestBed.inject(LibraryFunctionService);
    owner = TestBed.inject(DestroyRef);
  });

  it('makes the cart’s record of a server product', () => {
    const entry = library.getProduct(
      product({ active: false, hidden: true, description: 'long', allowed_physical_sale_points: undefined }),
    );
    expect(entry).toMatchObject({
      name: 'Раф',
      defaultFeature: { feature_id: '', is_default: false, price_diff: 0 },
      allowed_physical_sale_points: [],
      product: { is_active: false, is_hidden: true, modifiers: {}, allowed_physical_sale_points: [] },
    });
    // `toProductEntry` copies named fields only, so the description is dropped. The cashbox group
    // must be missing as a key, not merely undefined.
    expect(entry.product).not.toHaveProperty('description');
    expect(entry.product).not.toHaveProperty('cashbox_group_id');
  });

  it('reads modifiers that come as maps by id as well as lists', () => {
    const [syrups, milks] = [
      { id: '7', modifiers: [] },
      { id: '3', modifiers: [] },
    ];
    // JavaScript lists whole-number keys in ascending order, so group 3 comes before 7 although 7
    // is written first. Of the single ones only 12 stays, because the flag of 5 is false.
    const maps = { groups: { 7: syrups, 3: milks }, single: { 12: true, 5: false } };
    expect(library.prepareModifiers(maps)).toEqual({ groups: [milks, syrups], single: ['12'] });

    // Lists keep the order in which they were sent: 7, then 3.
    const lists = { groups: [syrups, milks], single: [{ id: '12', name: 'Корица' }] };
    expect(library.prepareModifiers(lists)).toEqual(lists);
  });

  it('takes the variant marked as default, else the first by id', () => {
    const feature = (id: string, is_default = false) => ({ feature_id: id, is_default, price_diff: 0 });
    const defaultOf = (...all: ReturnType<typeof feature>[]) =>
      library.getDefaultFeature({ features: Object.fromEntries(all.map((one) => [one.feature_id, one])) })
        .feature_id;
    // "First" means the lowest id here, not the first one passed in: 20 is given before 10, yet 10
    // wins.
    expect(defaultOf(feature('20'), feature('10'))).toBe('10');
    expect(defaultOf(feature('10'), feature('20', true))).toBe('20');
  });

  it('finds a product of the list without login and leaves the kept list as it was', async () => {
    const raf = product({ id: '5', images_url: ['https://cdn/raf.jpg'] });
    const reply = { success: true, md5: 'x', coffee: { products: { 5: raf } } };
    api.productList.mockResolvedValue(reply);

    const found = await library.getProductFromProductId(owner, '5', 'evening');
    // The screen is 390 wide and the pictures are asked for at coefficient 2, which gives 780.
    expect(found?.images_url).toEqual([expect.stringMatching(/\/780x780\/https:\/\/cdn\/raf\.jpg$/)]);
    // The state holds this very object, so the lookup has to resize a clone. Otherwise the next
    // lookup would wrap an address that is already resized.
    expect(raf.images_url).toEqual(['https://cdn/raf.jpg']);
    expect(TestBed.inject(ProductInfoStateService).productListNoAuth).toEqual({ coffee: reply.coffee });

    // Undefined means that the list was loaded and lacks the product; null is kept for a failed
    // load. Both lookups ask the same question, so the server is called once.
    expect(await library.getProductFromProductId(owner, '6', 'evening')).toBeUndefined();
    expect(api.productList).toHaveBeenCalledOnce();
  });

  it('gives no product, after telling the guest, when the list cannot be loaded', async () => {
    // The lookup logs the failure before it answers null, which would clutter the test output.
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const refusal = { success: false, error_description: 'Закрыто' };
    api.productList.mockRejectedValue(refusal);
    expect(await library.getProductFromProductId(owner, '5')).toBeNull();
    expect(alerts.error).toHaveBeenCalledWith(refusal);
  });

  it('tells the guest why nothing goes well with a product, but not of an answer that was lost', async () => {
    const load = () => TestBed.inject(ProductInfoStateService).fetchRecommendation('9', owner);
    const refusal = { success: false, error_description: 'Закрыто' };
    // An answer that never came carries no `success: false`, and that is what sets it apart from a
    // refusal.
    const lost = { error_description: 'Проверьте подключение', url: 'related-products-recommendation' };
    api.relatedProductsRecommendation.mockRejectedValueOnce(lost).mockRejectedValueOnce(refusal);
    // The load rejects in both cases. Only the alert depends on the kind of failure.
    await expect(load()).rejects.toBe(lost);
    await expect(load()).rejects.toBe(refusal);
    expect(alerts.error.mock.calls).toEqual([[refusal]]);
  });

  it('never shows what goes well with another product than the last one asked for', async () => {
    const productInfo = TestBed.inject(ProductInfoStateService);
    // Keeps the resolver of each request by product id, so that the test can choose the order of
    // the replies.
    const replies: Record<string, (reply: object) => void> = {};
    api.relatedProductsRecommendation.mockImplementation(
      ({ products_ids: [id] }) => new Promise((resolve) => (replies[id] = resolve)),
    );
    const seen: unknown[] = [];
    productInfo.recommendations$.subscribe((value) => seen.push(value));
    const loads = ['1', '2'].map((id) => productInfo.fetchRecommendation(id, owner));
    // Product 2 was asked for last but is answered first. The late reply for product 1 must then
    // be dropped, because `recommendedFor` no longer matches it.
    replies['2']({ data: { title: 'К чаю' } });
    replies['1']({ data: { title: 'К кофе' } });
    await Promise.all(loads);
    expect(seen.at(-1)).toEqual({ title: 'К чаю' });

    // at another café it costs something else, which the server has yet to say
    void TestBed.inject(Store).dispatch(new OrderSalePointActions.SetBrandId('another café'));
    // The load is not awaited, since its reply never comes here. The old list must be emptied at
    // once, because the key joins the product id with the current terms.
    void productInfo.fetchRecommendation('2', owner);
    expect(seen.at(-1)).toEqual([]);
  });

  // The longest side decides, and nothing is enlarged: 80 × 60 stays, while 400 × 200 is scaled by
  // 100 / 400 to 100 × 50.
  it.each([
    [80, 60, 80, 60],
    [300, 300, 100, 100],
    [400, 200, 100, 50],
    [200, 400, 50, 100],
    [150, 0, 100, 0],
  ])('fits a picture of %i × %i into %i × %i', (width, height, fitWidth, fitHeight) => {
    expect(library.getCorrectgabarites(width, height)).toEqual({ width: fitWidth, height: fitHeight });
  });

  // A single piece drops its count, whether sent as number or text. A line without a type is
  // counted like a weight, with two decimals, and other types show just the amount.
  it.each([
    ['weight', 0.5, '0.50 x 100 ₽'],
    ['piece', 1, '100 ₽'],
    ['piece', '1', '100 ₽'],
    ['piece', 2, '2 x 100 ₽'],
    [undefined, 2, '2.00 x 100 ₽'],
    ['service', 2, '199.90 ₽'],
  ])('writes a line of type %s and quantity %s as "%s"', (unit_type, quantity, text) => {
    expect(library.getCorrectWeightOrPiece({ unit_type, quantity, price: 100, amount: 199.9 })).toBe(text);
  });

  // Without a price there is no text, even when the quantity is known. A price of 0 still counts
  // as a price.
  it.each([
    [{ unit_type: null, quantity: null, price: null, amount: null }, ''],
    [{ unit_type: 'piece', quantity: 2 }, ''],
    [{ unit_type: 'service' }, ''],
    [{ price: 100 }, '100 ₽'],
    [{ unit_type: 'piece', quantity: null, price: 0 }, '0 ₽'],
  ])('writes of the line %j only what it tells', (line, text) => {
    expect(library.getCorrectWeightOrPiece(line)).toBe(text);
  });

  it('cuts texts and fields to their limit', () => {
    // The dots count towards the limit: five letters and three dots make 8.
    expect([library.cutText('Капучинооо', 8), library.cutText('Раф', 3), library.cutText(null, 3)]).toEqual([
      'Капуч...',
      'Раф',
      '',
    ]);
    // Eleven digits are cut to ten and stay a text, while "150" becomes a number. The empty text
    // is kept, since `Number('')` would make it 0.
    expect(['12345678901', '150', ''].map((text) => library.cutInputValue(text, 10))).toEqual([
      '1234567890',
      150,
      '',
    ]);
  });

  it('compares and writes dates by the device’s clock', () => {
    // Months count from zero, so 4 is May. The moments lie two minutes apart, on either side of
    // midnight.
    const [late, early] = [new Date(2026, 4, 1, 23, 59), new Date(2026, 4, 2, 0, 1)];
    expect(library.equallyDays(late, early)).toBe(false);
    expect(library.equallyTime(new Date(2026, 4, 1, 12, 0, 59), new Date(2026, 4, 1, 12, 0, 1))).toBe(true);
    expect([library.convertBirthDate(early), library.convertBirthDate('1990-01-09')]).toEqual([
      '2026-05-02',
      '1990-01-09',
    ]);
    expect(library.getIntervalString({ start_period: early, end_period: late })).toBe('c 00:01 до 23:59');
  });

  // An empty own text falls back to the default one, and the delivery text is ignored for
  // take-away.
  it.each([
    [true, 'Кухня спит', 'Кухня спит'],
    [true, '', 'Мы с радостью примем ваш заказ'],
    [false, 'Кухня спит', 'Мы с радостью отдадим ваш заказ'],
  ])('says why the time is refused (delivery: %s, own text "%s")', async (isDelivery, deliveryText, text) => {
    await library.alertIfSalePointNotInPeriod(deliveryText, undefined, isDelivery);
    expect(alerts.alert).toHaveBeenCalledWith('', expect.stringContaining(text));
  });
});
