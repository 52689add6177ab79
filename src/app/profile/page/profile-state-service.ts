import { DestroyRef, EnvironmentInjector, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MainPageUpdateStateService } from '../../core/main-page';
import {
  ApiService,
  BuyerChangesService,
  type BuyerInfo,
  type BuyerUpdateRequest,
  type StatusDataInfo,
} from '../../core/server';
import { BaseStateService, CacheId, Latest } from '../../core/start';
import { VarTextPipe } from '../../core/texts';
import { groupShtampsBlocks, type ServerMainPage } from '../../main-page/data';
import { OrderSalePointStateService } from '../../order/type-and-place';

interface ProfileState {
  data: BuyerInfo | null;
  isErrorResponse: boolean;
  /** The profile's own copy, for the status and the stamps. */
  mainPageData: ReturnType<typeof groupShtampsBlocks>;
  statusData: StatusDataInfo;
}

/** Who the buyer is and where they stand, for as long as the profile page is open. */
@Injectable()
export class ProfileStateService extends BaseStateService<ProfileState> {
  private readonly api = inject(ApiService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly mainPage = inject(MainPageUpdateStateService);
  private readonly text = inject(VarTextPipe);
  private readonly changes = inject(BuyerChangesService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly appLife = inject(EnvironmentInjector).get(DestroyRef);
  private readonly latestBuyer = new Latest();

  constructor() {
    super({ data: null, isErrorResponse: false, mainPageData: { blocks: [] }, statusData: {} });
    this.changes.accepted.pipe(takeUntilDestroyed()).subscribe((change) => {
      this.latestBuyer.drop(); // a reply that is still on its way may have the old values
      this.updateState('data', { ...this.data, ...change });
    });
  }

  get data(): BuyerInfo | null {
    return this.getProp('data');
  }

  get isErrorResponse(): boolean {
    return this.getProp('isErrorResponse');
  }

  get mainPageData(): ProfileState['mainPageData'] {
    return this.getProp('mainPageData');
  }

  get statusData(): StatusDataInfo {
    return this.getProp('statusData');
  }

  /**
   * `force` goes past the memory cache; replies stored on the device serve only without a network. Without the status
   * or the stamps the profile is still of use, so only the buyer's own record can fail it. What is in sight stays.
   */
  async fetchAllProfileInfo(force = false): Promise<void> {
    const { cityId } = this.place;
    const common = { destroyRef: this.destroyRef, isForceCache: force, isShowLoading: false };
    this.updateState('isErrorResponse', false);
    await Promise.all([
      this.runObservable({
        ...common,
        question: cityId ? { city_id: cityId } : {},
        source$: (question) => this.api.mainPage(question, true),
        next: (reply) =>
          this.updateState('mainPageData', groupShtampsBlocks(structuredClone(reply as ServerMainPage))),
        cacheId: CacheId.MAIN_PAGE_PROFILE,
        delayTime: 0,
      }).catch(console.error),
      this.runObservable({
        ...common,
        source$: () => this.api.statusData(),
        next: (reply) => this.updateState('statusData', reply),
        cacheId: CacheId.USER_STATUS_LIST,
        delayTime: 0,
      }).catch(console.error),
      this.runObservable({
        ...common,
        source$: () => this.api.buyerInfo(true),
        next: (reply) => this.updateState('data', reply),
        error: () => this.updateState('isErrorResponse', !this.data),
        cacheId: CacheId.BUYER_INFO,
        latest: this.latestBuyer,
      }),
    ]);
  }

  /** Runs to its end also when the page is left. Tells the buyer of a success; a failure goes to the caller. */
  buyerUpdate(request: BuyerUpdateRequest): Promise<void> {
    const saving = this.runObservable({
      source$: () => this.api.buyerUpdate(request),
      next: ({ bonus_amount, ...buyer }) => {
        this.changeBuyer(buyer);
        const alert = bonus_amount ? 'profile.bonusWriteOnAlert' : 'profile.updateSuccessAlert';
        void this.showAlert({
          header: this.text.transform(`${alert}.header`),
          message: this.text.transform(`${alert}.message`, { bonus_amount }),
        });
      },
      destroyRef: this.appLife,
      isShowLoading: false,
    });
    this.changes.saved = saving.catch(() => undefined);
    return saving;
  }

  /** Applies a change that the server has accepted, also to a page that was opened since. */
  changeBuyer(change: BuyerInfo): void {
    const response = { ...this.data, ...change };
    this.changes.accepted.next(response);
    const { timeCacheSeconds } = this;
    this.cacheStateService.setCache({ cacheId: CacheId.BUYER_INFO, response, timeCacheSeconds });
    this.mainPage.updateMainPageEvent$.next(); // it shows the name, the bonuses and the plea to fill in the profile
  }
}
