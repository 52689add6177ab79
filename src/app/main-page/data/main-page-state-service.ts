import { DestroyRef, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AuthService } from '../../core/identity';
import { ImageService } from '../../core/images';
import { AppLoadingService, MainPageUpdateStateService } from '../../core/main-page';
import { NetworkStateService } from '../../core/network';
import { NetworkStatus } from '../../core/platform';
import { ApiService, type BlockStyle } from '../../core/server';
import { BaseStateService, CacheId, Latest } from '../../core/start';
import { AppLoadingStateService, StyleStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { ValidateService } from '../../core/validation';
import { AppStartService } from '../../shell/start';
import { groupShtampsBlocks } from './group-shtamps-blocks';
import type { MainPageBlock, MainPageData, ServerMainPage, SliderBlock } from './main-page-data';
import { readableBlocks } from './readable-blocks';

interface MainPageState {
  loading: boolean;
  isErrorResponse: boolean;
  data: MainPageData | null;
}

const LOGO_HEIGHT = 60;
const RECOMMENDED_PICTURE = 200;

/** The main page as the server describes it, made ready to be drawn. */
@Injectable({ providedIn: 'root' })
export class MainPageStateService extends BaseStateService<MainPageState> {
  readonly loading$ = this.getComputedProp$('loading');
  readonly isErrorResponse$ = this.getComputedProp$('isErrorResponse');
  readonly data$ = this.getComputedProp$('data');

  private readonly api = inject(ApiService);
  private readonly appStart = inject(AppStartService);
  private readonly appLoading = inject(AppLoadingService);
  private readonly auth = inject(AuthService);
  private readonly images = inject(ImageService);
  private readonly loadingState = inject(AppLoadingStateService);
  private readonly network = inject(NetworkStateService);
  private readonly style = inject(StyleStateService);
  private readonly validation = inject(ValidateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly ownMargins = toSignal(
    inject(VariablesStateService).getReactiveVariable('mobile.useGql.styles'),
  );
  private readonly latest = new Latest();
  /** How often the buyer or what they have has changed, in all and up to the page that was applied last. */
  private changes = 0;
  private knownChanges = 0;
  /** The city for which the server has just described the page in sight; none for a page that was stored. */
  cityId?: string;

  constructor() {
    super({ loading: false, isErrorResponse: false, data: null });
    inject(MainPageUpdateStateService).updateMainPageEvent$.subscribe(() => this.changes++);
  }

  /** For a page that opens: one that is open already loads anew at each change. */
  get isOutdated(): boolean {
    return this.knownChanges !== this.changes;
  }

  get data(): MainPageData | null {
    return this.getProp('data');
  }

  get blocks(): MainPageBlock[] {
    return this.data?.blocks ?? [];
  }

  get is_agreed_receive_electronic_receipt(): boolean | undefined {
    return this.data?.is_agreed_receive_electronic_receipt;
  }

  /**
   * Settles when the page has been applied. `force` passes over the reply stored on the device, `isForceCache` over the
   * one in memory. A load whose owner goes is dropped. A page in sight stays when an `isQuiet` load fails.
   */
  async fetchMainPage(
    force = false,
    isForceCache = false,
    destroyRef = this.destroyRef,
    isQuiet = false,
  ): Promise<void> {
    const request = this.latest.line();
    const { changes } = this;
    // At the start the guest has been waiting since the page opened: no loading state need last for its own sake.
    const shownSince = this.loadingState.isCovered ? 0 : performance.now();
    this.setLoading(true);
    this.updateState('isErrorResponse', false);
    try {
      await this.appStart.ready();
    } catch (failure) {
      this.setLoading(false);
      this.updateState('isErrorResponse', true);
      throw failure;
    }
    let cityId: string | undefined;
    await this.runObservable({
      question: await this.appLoading.getMainPageReqData(),
      source$: (question) => {
        if (this.network.getNetworkStatus() !== NetworkStatus.Error) cityId = question.city_id;
        return this.api.mainPage(question, force) as Promise<ServerMainPage>;
      },
      cacheId: CacheId.MAIN_PAGE,
      delayTime: Math.max(0, shownSince + this.delayTimeState - performance.now()),
      isForceCache,
      destroyRef,
      next: (reply) => {
        if (request.isOvertaken()) return;
        request.take();
        this.updateState('isErrorResponse', false); // an earlier request may have failed meanwhile
        this.cityId = cityId; // first: the page follows its data at once
        this.setMainPageData(reply, isForceCache);
        if (isForceCache) this.knownChanges = changes;
      },
      error: () => {
        if (!request.isOvertaken() && !(isQuiet && this.data)) this.updateState('isErrorResponse', true);
      },
    });
  }

  /** Empties the page and loads it anew. */
  fetchMainPageWithReload(): void {
    this.updateState('data', null);
    this.fetchMainPage(true, true).catch(console.error);
  }

  /**
   * The reply stays as it is: the memory cache may hand it in again. A block that comes again unchanged keeps its record,
   * and so what the guest has done in it. What a widget shows is not in its record: only `withWidgets` it is shown anew.
   */
  setMainPageData(reply: ServerMainPage, withWidgets = false): void {
    const inSight = new Map(this.blocks.map((block) => [JSON.stringify(block), block]));
    const keepIfEqual = (block: MainPageBlock) => {
      const text = JSON.stringify(block);
      const known = withWidgets && block.type === 'widget' ? undefined : inSight.get(text);
      inSight.delete(text); // two equal blocks have a place each
      return known ?? block;
    };
    const page = groupShtampsBlocks({ ...structuredClone(reply), blocks: readableBlocks(reply) });
    const logo = this.images.resizeContain({
      width: -2 * this.style.getBlockBalanceHorizontalMargin(),
      height: LOGO_HEIGHT,
      url: reply.logo_raw,
      coefficient: 2,
    });
    this.validation.setCountryCode(reply.country_code ?? '');
    this.validation.setCountriesInfo(reply.countries ?? []);
    this.updateState('data', {
      ...page,
      blocks: this.prepareMainRecommendationSliderBlock(page.blocks).map(keepIfEqual),
      isLoggedIn: this.auth.isLogged(),
      logo,
    });
  }

  prepareMainRecommendationSliderBlock(blocks: readonly MainPageBlock[]): MainPageBlock[] {
    return blocks.map((block) => {
      const style = this.getBlockStyle(block);
      if (block.type !== 'slider') return { ...block, style };
      if (!block.cashbox_products) return { ...block, style, is_from_main_recommendation: false };
      return recommendationSlider(block, style);
    });
  }

  /** Some organisations keep the margins of all blocks in their style record. */
  getBlockStyle({ style }: MainPageBlock): BlockStyle | undefined {
    if (!this.ownMargins()) return style;
    return {
      ...style,
      marginHorizontal: this.style.getNotBalanceBlockHorizontalMargin(),
      marginVertical: this.style.getNotBalanceBlockVerticalMargin(),
    };
  }
}

function recommendationSlider(block: SliderBlock, style: BlockStyle | undefined): SliderBlock {
  const { id, slider_options, slider_content = [], cashbox_products = [] } = block;
  const products = cashbox_products.map((product) => ({
    file: product.images_url?.[0],
    name: product.name,
    action_params: product.id,
    action_code: 'shop_product',
    price: product.price,
    image_width: RECOMMENDED_PICTURE,
    image_height: RECOMMENDED_PICTURE,
    parent_slider_id: id,
    showcase_id: product.product_showcase_id,
    element_code: product.element_code,
  }));
  return {
    type: 'slider',
    title: 'Добавьте к заказу',
    slider_options,
    image_param: { width: RECOMMENDED_PICTURE, height: RECOMMENDED_PICTURE },
    style,
    is_from_main_recommendation: true,
    slider_content: [...slider_content, ...products],
  };
}
