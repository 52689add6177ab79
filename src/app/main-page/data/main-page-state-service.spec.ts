import { TestBed } from '@angular/core/testing';
import { AuthService } from '../../core/identity';
import { MainPageUpdateStateService } from '../../core/main-page';
import { NetworkStateService } from '../../core/network';
import { ApiService } from '../../core/server';
import { ApiRequestDelay } from '../../core/start';
import { SettingsService } from '../../core/storage';
import { StyleStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { OrderSalePointStateService } from '../../order/type-and-place';
import { AppStartService } from '../../shell/start';
import type { ServerMainPage, ShtampsItem, SliderBlock } from './main-page-data';
import { MainPageStateService } from './main-page-state-service';

const stamps = (title: string, max_value?: number, ...values: number[]): ShtampsItem => ({
  type: 'shtamps',
  title,
  ...(max_value && { counter: { max_value } }),
  ...(values.length && { counter_value: values.map((value) => ({ value })) }),
});
const text = { type: 'text' } as const;

describe('MainPageStateService', () => {
  let state: MainPageStateService;
  let cart: string | null;
  const mainPage = vi.fn<(body: object) => Promise<ServerMainPage>>();

  beforeEach(() => {
    cart = null;
    mainPage.mockReset().mockResolvedValue({ success: true });
    TestBed.configureTestingModule({
      providers: [
        { provide: ApiService, useValue: { mainPage } },
        { provide: AppStartService, useValue: { ready: async () => undefined } },
        { provide: AuthService, useValue: { isLogged: () => true } },
        { provide: SettingsService, useValue: { ready: async () => undefined, get: () => cart } },
        { provide: ApiRequestDelay, useValue: 0 },
      ],
    });
    state = TestBed.inject(MainPageStateService);
  });

  it.each<[string, string | null, string | null, object]>([
    ['of the chosen city', 'kazan', '{"params":{"cityId":"samara"}}', { city_id: 'kazan' }],
    [
      'of the city that the saved cart belongs to',
      null,
      '{"params":{"cityId":"samara"}}',
      { city_id: 'samara' },
    ],
    ['of no city without either', null, '{"params":null}', {}],
    ['of no city with an unreadable cart', null, '{broken', {}],
  ])('asks for the page %s', async (_, city, savedCart, body) => {
    cart = savedCart;
    TestBed.inject(OrderSalePointStateService).setCityId(city);
    await state.fetchMainPage();
    expect(mainPage).toHaveBeenCalledWith(body, false);
  });

  it('shows the page at once on a phone whose clock has been set back', async () => {
    vi.spyOn(Date, 'now').mockReturnValue(performance.timeOrigin - 3_600_000);
    await state.fetchMainPage();
    expect(state.data).toBeTruthy();
  });

  it('shows all stamp promotions as one block in the place of the first, and a full card as a new one', () => {
    const none = null as unknown as number; // as some servers count
    const reply = { success: true, blocks: [stamps('A', 10, 10, 3, none), text, stamps('B')] };
    for (const source of [reply, reply]) {
      state.setMainPageData(source); // the memory cache hands the same reply in again
      expect(state.blocks.map(({ type }) => type)).toEqual(['shtamps', 'text']);
      expect(state.blocks[0]).toMatchObject({
        title: 'A',
        isCommon: true,
        data: [{ title: 'A', counter_value: [{ value: 0 }, { value: 3 }, { value: 0 }] }, { title: 'B' }],
      });
    }
  });

  it('makes slides of the products that the server recommends, and leaves other sliders as they are', () => {
    const products = [
      { id: '7', name: 'Тарт', price: 340, images_url: ['tart.png', 'x.png'], product_showcase_id: 's' },
    ];
    const slider: SliderBlock = {
      type: 'slider',
      id: 'b',
      title: 'Т',
      slider_content: [{ name: 'Акция' }],
    };
    state.setMainPageData({
      success: true,
      blocks: [{ ...slider, cashbox_products: products }, { ...slider, cashbox_products: [] }, slider],
    });
    const [recommended, withoutProducts, ordinary] = state.blocks;
    expect(recommended).toMatchObject({
      title: 'Добавьте к заказу',
      is_from_main_recommendation: true,
      slider_content: [
        { name: 'Акция' },
        {
          file: 'tart.png',
          action_code: 'shop_product',
          action_params: '7',
          price: 340,
          parent_slider_id: 'b',
        },
      ],
    });
    expect(recommended).not.toHaveProperty('cashbox_products');
    expect(withoutProducts).toMatchObject({
      title: 'Добавьте к заказу',
      slider_content: [{ name: 'Акция' }],
    });
    expect(ordinary).toMatchObject({ ...slider, is_from_main_recommendation: false });
  });

  it('takes the margins of the style record where the organisation keeps them there', () => {
    const reply = { success: true, blocks: [{ ...text, style: { marginVertical: 1, borderColor: 'red' } }] };
    const margins = { notBalanceBlockHorizontalMargin: 16, notBalanceBlockVerticalMargin: 12 };
    TestBed.inject(StyleStateService).setStyle(margins);
    state.setMainPageData(reply);
    expect(state.blocks[0].style).toEqual({ marginVertical: 1, borderColor: 'red' });

    TestBed.inject(VariablesStateService).setVariables({ 'mobile.use-gql.styles': 'true' });
    state.setMainPageData(reply);
    expect(state.blocks[0].style).toEqual({ marginVertical: 12, marginHorizontal: 16, borderColor: 'red' });
  });

  it('tells of a failed load, and keeps the page that it has', async () => {
    const shown: string[] = [];
    state.data$.subscribe(({ name = '' }) => shown.push(name));
    mainPage.mockResolvedValueOnce({ success: true, name: 'Арина' });
    await state.fetchMainPage();
    const refusal = { success: false, error_description: 'Кафе закрыто' };
    mainPage.mockRejectedValueOnce(refusal);
    await expect(state.fetchMainPage(true, true)).rejects.toBe(refusal);
    expect(state.getProp('isErrorResponse')).toBe(true);
    expect(state.getProp('loading')).toBe(false);
    expect(shown).toEqual(['Арина']);
  });

  it('tells of the failure of a load that nobody has asked for only where it leaves no page', async () => {
    await state.fetchMainPage();
    mainPage.mockRejectedValue({ success: false });
    const failQuietly = () => state.fetchMainPage(true, true, undefined, true).catch(() => undefined);
    await failQuietly();
    expect(state.getProp('isErrorResponse')).toBe(false);

    state.fetchMainPageWithReload();
    await vi.waitFor(() => expect(state.getProp('isErrorResponse')).toBe(true));
    await failQuietly();
    expect(state.getProp('isErrorResponse')).toBe(true);
  });

  it('knows that the buyer has changed until the page was asked for anew', async () => {
    const { updateMainPageEvent$ } = TestBed.inject(MainPageUpdateStateService);
    await state.fetchMainPage();
    expect(state.isOutdated).toBe(false);

    updateMainPageEvent$.next();
    await state.fetchMainPage(true); // the page of the guest before, out of the memory
    expect(state.isOutdated).toBe(true);
    const load = state.fetchMainPage(true, true);
    updateMainPageEvent$.next(); // bonuses have come since
    await load;
    expect(state.isOutdated).toBe(true);
    await state.fetchMainPage(true, true);
    expect(state.isOutdated).toBe(false);
  });

  it('knows the city of a page that the server has just described, and none of a stored one', async () => {
    const network = TestBed.inject(NetworkStateService);
    TestBed.inject(OrderSalePointStateService).setCityId('kazan');
    await state.fetchMainPage(true, true);
    expect(state.cityId).toBe('kazan');
    await state.fetchMainPage(true); // out of the memory
    expect(state.cityId).toBeUndefined();
    network.updateNetworkStatus(false, false); // out of the device's store
    await state.fetchMainPage(true, true);
    expect(state.cityId).toBeUndefined();
  });

  it('keeps the record of each block when another one comes above, but not of a widget that is to be shown anew', () => {
    const widget = { type: 'widget', widget_hash: 'form' } as const;
    state.setMainPageData({ success: true, blocks: [text, widget] });
    const before = state.blocks;
    const blocks = [{ ...text, title: 'Новое' }, text, widget, text];
    state.setMainPageData({ success: true, blocks });
    expect(state.blocks[1]).toBe(before[0]);
    expect(state.blocks[2]).toBe(before[1]);
    expect(new Set(state.blocks).size).toBe(4);
    state.setMainPageData({ success: true, blocks }, true);
    expect(state.blocks[2]).not.toBe(before[1]);
  });

  it('shows the page of a later request although an earlier one has failed meanwhile', async () => {
    let failFirst!: (failure: object) => void;
    let answerSecond!: (reply: ServerMainPage) => void;
    mainPage.mockReturnValueOnce(new Promise((_, reject) => (failFirst = reject)));
    mainPage.mockReturnValueOnce(new Promise((resolve) => (answerSecond = resolve)));
    const [first, second] = [state.fetchMainPage(true, true), state.fetchMainPage(true, true)];
    await vi.waitFor(() => expect(mainPage).toHaveBeenCalledTimes(2));
    failFirst({ success: false });
    await first.catch(() => undefined);
    answerSecond({ success: true, name: 'Арина' });
    await second;
    expect(state.getProp('isErrorResponse')).toBe(false);
  });

  it('does not let a late answer replace that of a later request', async () => {
    let answerFirst!: (reply: ServerMainPage) => void;
    mainPage.mockReturnValueOnce(new Promise((resolve) => (answerFirst = resolve)));
    mainPage.mockResolvedValueOnce({ success: true, name: 'в Самаре' });
    const first = state.fetchMainPage(true, true);
    await state.fetchMainPage(true, true);
    answerFirst({ success: true, name: 'в Казани' });
    await first;
    expect(state.data?.name).toBe('в Самаре');
  });
});
