import {
  computed,
  DestroyRef,
  effect,
  EnvironmentInjector,
  inject,
  Injectable,
  signal,
  untracked,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavService, readFlag } from '../../core/navigation';
import { ProfileTab } from '../../core/platform';
import {
  type AcquiringCard,
  type ApiReply,
  ApiService,
  BuyerChangesService,
  type DeliveryAddress,
  isRefusal,
  type ListReply,
} from '../../core/server';
import { BaseStateService, CacheId, Latest, type LoadOptions } from '../../core/start';
import { HistoryList, orderRow, purchaseRow } from '../../order/history';

interface SectionsState {
  addressesList: DeliveryAddress[];
  cardList: AcquiringCard[];
}

/** Where the open section stands. A failure carries what the server says of it. */
type Content = 'loading' | 'ready' | ApiReply;

type Load<Reply> = Omit<LoadOptions<Reply>, 'destroyRef'> & { destroyRef?: DestroyRef };

type HistoryTab = 'all' | 'mobile';

const TABS: readonly string[] = Object.values(ProfileTab);

/**
 * The sections of the profile and their lists. The page's address says which one is open, so that links, a reload and
 * the browser's way back all work alike.
 */
@Injectable()
export class ProfileSectionsService extends BaseStateService<SectionsState> {
  private readonly api = inject(ApiService);
  private readonly nav = inject(NavService);
  private readonly changes = inject(BuyerChangesService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly appLife = inject(EnvironmentInjector).get(DestroyRef);
  private readonly route = inject(ActivatedRoute);
  private readonly fragment = toSignal(this.route.fragment, { initialValue: this.route.snapshot.fragment });
  private readonly query = toSignal(this.route.queryParams, {
    initialValue: this.route.snapshot.queryParams,
  });
  private readonly latest = new Latest();
  private readonly latestAddresses = new Latest();
  private readonly latestCards = new Latest();
  private readonly latestHistory = new Latest();
  private readonly content = signal<Content>('loading');
  private readonly historyContent = { all: signal<Content>('loading'), mobile: signal<Content>('loading') };

  readonly orderList = new HistoryList((page) => this.api.orderList(page), orderRow);
  readonly purchaseList = new HistoryList((page) => this.api.purchaseList(page), purchaseRow);
  /** The history tab: orders of the app, or all purchases. */
  readonly displayType = signal<HistoryTab | undefined>('mobile');
  /** Where that tab's list stands. */
  readonly history = computed(() => this.historyContent[this.displayType() ?? 'mobile']());

  /** The guest has come to change their data. */
  readonly isEditProfile = computed(() => readFlag(this.query()['isEditProfile']));
  private readonly asked = computed(() => this.fragment() || (this.isEditProfile() ? ProfileTab.INFO : ''));
  readonly isOpen = computed(() => !!this.asked());
  readonly chosen = computed(() => (TABS.includes(this.asked()) ? (this.asked() as ProfileTab) : undefined));
  readonly failure = computed(() => {
    const content = this.view() === ProfileTab.HISTORY ? this.history() : this.content();
    return typeof content === 'object' ? content : undefined;
  });
  /** What stands under the buyer's name. */
  readonly view = computed(() => {
    if (!this.isOpen()) return 'tiles';
    return this.chosen() && this.content() !== 'ready' ? 'placeholder' : this.chosen();
  });

  constructor() {
    super({ addressesList: [], cardList: [] });
    effect(() => {
      this.chosen();
      untracked(() => void this.reload());
    });
  }

  get addressesList(): DeliveryAddress[] {
    return this.getProp('addressesList');
  }

  get cardList(): AcquiringCard[] {
    return this.getProp('cardList');
  }

  /** Opens the sections on the personal data, or closes them. */
  openMenu(): void {
    void this.nav.profileView(this.isOpen() ? undefined : ProfileTab.INFO);
  }

  /** A list that is open stays as it is; the form drops what was not saved. */
  open(tab: ProfileTab): void {
    if (tab !== this.chosen()) void this.nav.profileView(tab);
    else if (tab === ProfileTab.INFO || this.failure()) void this.reload();
  }

  /** Loads the open section anew, behind its placeholder. Never fails. */
  async reload(): Promise<void> {
    const isLatest = this.latest.begin();
    this.content.set('loading');
    const content = await outcomeOf(this.fetch(this.chosen()));
    if (isLatest()) this.content.set(content);
  }

  /** The same behind the list in sight. The form stays: it may hold what was not saved yet. */
  async refresh(): Promise<void> {
    if (this.content() !== 'ready') await this.reload();
    else if (this.chosen() !== ProfileTab.INFO) await this.fetch(this.chosen(), true);
  }

  /** Whether the address is gone. Answers also when the page is left meanwhile: the order may be going there. */
  deleteAddress(id: string): Promise<boolean> {
    const store = (source$: () => Promise<ListReply<DeliveryAddress>>) =>
      this.storeAddresses({ source$, destroyRef: this.appLife });
    const readList = async () => {
      await store(() => this.api.shippingAddressList());
      return this.addressesList;
    };
    return this.change(async () => {
      const deletion = store(() => this.api.shippingAddressDelete({ id }));
      await ensureGone(id, deletion, readList);
      this.latestAddresses.drop(); // a list that is still on its way may hold the address
    });
  }

  /** Whether the card is gone. */
  deleteAcquiringCard(id: string): Promise<boolean> {
    return this.change(async () => {
      const readList = async () => (await this.api.loadAcquiringCard({}, true)).data;
      await ensureGone(id, this.api.deleteAcquiringCard({ card_id: id }), readList);
      this.cacheStateService.deleteCache(CacheId.ACQUIRING_CARDS);
      if (this.chosen() === ProfileTab.CARDS) void this.reload();
    });
  }

  /** Hides the list while the server changes it, and tells of a failure. */
  private async change(request: () => Promise<void>): Promise<boolean> {
    const isLatest = this.latest.begin();
    this.content.set('loading');
    try {
      await request();
      return true;
    } catch (failure) {
      void this.showError(failure);
      return false;
    } finally {
      if (isLatest()) this.content.set('ready');
    }
  }

  private async fetch(tab: ProfileTab | undefined, isInSight = false): Promise<void> {
    switch (tab) {
      case ProfileTab.INFO:
        return this.load({ source$: () => this.changes.saved }); // the form begins with what the server has then
      case ProfileTab.ADDRESSES:
        return this.storeAddresses({
          source$: () => this.api.shippingAddressList(),
          latest: this.latestAddresses,
        });
      case ProfileTab.CARDS:
        return this.load({
          source$: () => this.api.loadAcquiringCard({}, true),
          next: ({ data }) => this.updateState('cardList', data),
          latest: this.latestCards,
        });
      case ProfileTab.HISTORY:
        return this.fetchHistory(isInSight);
    }
  }

  /** The section stands with the first list that comes; the other may be late, or fail, by itself. */
  private async fetchHistory(isInSight: boolean): Promise<void> {
    const isLatest = this.latestHistory.begin();
    const start = async <Entry extends object>(tab: HistoryTab, list: HistoryList<Entry>) => {
      const content = this.historyContent[tab];
      const stays = isInSight && content() === 'ready';
      if (!stays) content.set('loading');
      const load = this.load({
        source$: () => list.fetchPage({}),
        next: (page) => isLatest() && (stays ? list.refresh(page) : list.start(page)),
      });
      const outcome = await outcomeOf(load);
      if (isLatest() && !stays) content.set(outcome);
      return load;
    };
    const loads = [start('mobile', this.orderList), start('all', this.purchaseList)];
    await Promise.any(loads).catch(() => loads[0]);
  }

  /** The screens of the order find the new list in the memory cache. */
  private storeAddresses(options: Load<ListReply<DeliveryAddress>>): Promise<void> {
    return this.load({
      ...options,
      next: ({ list }) => this.updateState('addressesList', list),
      cacheId: CacheId.DELIVERY_ADDRESS,
    });
  }

  private load<Reply>(options: Load<Reply>): Promise<void> {
    const { destroyRef } = this;
    return this.runObservable({ destroyRef, ...options, isForceCache: true, isShowLoading: false });
  }
}

/** Fails when the entry is still there. After a deletion whose answer was lost, only the list tells. */
async function ensureGone(
  id: string,
  deletion: Promise<unknown>,
  readList: () => Promise<readonly { id: string }[]>,
): Promise<void> {
  try {
    await deletion;
  } catch (failure) {
    if (isRefusal(failure) || (await readList()).some((entry) => entry.id === id)) throw failure;
  }
}

function outcomeOf(load: Promise<void>): Promise<Content> {
  return load.then(
    () => 'ready',
    (failure: unknown) => ({ ...(failure as ApiReply) }),
  );
}
