import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  linkedSignal,
  type OnDestroy,
  signal,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { SafeHtmlPipe } from '../../core/html';
import { KeyboardService } from '../../core/keyboard';
import { ModalCtrlService } from '../../core/modals';
import { readFlag } from '../../core/navigation';
import type { SalePoint } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { PresentService } from '../../order/presents';
import { MinuteClock } from '../../order/times';
import { GetDistanceTextPipe } from '../../ui/distance';
import { YandexMapsService } from '../../ui/map';
import { PageComponent } from '../../ui/page';
import { SalePointListSkeletonComponent } from '../../ui/sale-point-skeletons';
import { SalePointRowsComponent } from '../sale-point-finder/sale-point-rows-component';
import {
  SalePointSearchComponent,
  type SalePointsView,
} from '../sale-point-finder/sale-point-search-component';
import { SalePointsMapComponent } from '../sale-point-finder/sale-points-map-component';
import { SalePointHoursComponent } from '../sale-point-info/sale-point-hours-component';
import { WithHoursPipe } from '../sale-point-info/with-hours-pipe';
import { SalePointUtilsService } from '../sale-points';
import { SalePointListStateService } from './sale-point-list-state-service';

/** The page of all sale points: a list with today's hours, nearest first, or a map. */
@Component({
  selector: 'app-sale-point-list',
  imports: [
    GetDistanceTextPipe,
    PageComponent,
    SafeHtmlPipe,
    SalePointHoursComponent,
    SalePointListSkeletonComponent,
    SalePointRowsComponent,
    SalePointSearchComponent,
    SalePointsMapComponent,
    VarTextPipe,
    WithHoursPipe,
  ],
  templateUrl: './sale-point-list-component.html',
  styles: `
    app-sale-points-map {
      margin: 0 calc(-1 * var(--gutter));
    }
    .row {
      padding: var(--s3) 0;
      overflow-wrap: anywhere;
    }
    /* No row moves when a distance comes, or when the note about it goes. */
    .distance {
      flex: none;
      min-width: 48px;
      text-align: end;
    }
    .notice {
      position: sticky;
      bottom: var(--s4);
    }
  `,
  providers: [SalePointListStateService],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalePointListComponent implements OnDestroy {
  private readonly keyboard = inject(KeyboardService);
  private readonly modals = inject(ModalCtrlService);
  private readonly presents = inject(PresentService);
  private readonly withHours = inject(WithHoursPipe);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly utils = inject(SalePointUtilsService);
  protected readonly clock = inject(MinuteClock);
  protected readonly maps = inject(YandexMapsService);
  protected readonly state = inject(SalePointListStateService);
  private cancelEntering?: () => void;

  private readonly route = inject(ActivatedRoute);
  /** The menu's other item for this page changes only the query. */
  private readonly query = toSignal(this.route.queryParamMap, {
    initialValue: this.route.snapshot.queryParamMap,
  });
  private readonly isOpenListFirst = computed(() => readFlag(this.query().get('openList')));
  protected readonly view = linkedSignal((): SalePointsView => (this.isOpenListFirst() ? 'info' : 'map'));
  protected readonly search = signal('');
  protected readonly list = computed(() => this.utils.withDistances(this.state.list));

  /** None for a list that is at hand. */
  protected readonly hasSkeleton = signal(false);
  /** What is loaded is made first, and stands on the page a frame later: a slow phone can't do both in one. */
  protected readonly isOnPage = linkedSignal({
    source: () => this.state.getProp('loading'),
    computation: () => false,
  });
  /** What cafés write of themselves is read when the page opens: it need not be asked for at each look. */
  protected readonly doRefresh = async (isPulled: boolean) => {
    if (isPulled) await this.load(true);
  };

  constructor() {
    effect((onCleanup) => {
      if (!this.state.getProp('loading')) onCleanup(inNextFrame(() => this.isOnPage.set(true)));
    });
  }

  /**
   * Also on the way back to it: the city, the brand or the present may be another by then. In this frame the page begins
   * to move, which is enough for a slow phone.
   */
  ionViewWillEnter(): void {
    this.cancelEntering = inNextFrame(() => {
      void this.utils.locate();
      void this.load(false);
      this.hasSkeleton.set(this.state.getProp('loading'));
    });
  }

  /** A page under another one is kept, so it is not always destroyed when it is left. */
  ionViewWillLeave(): void {
    this.presents.cancelSalePointsForPresent();
  }

  ngOnDestroy(): void {
    this.cancelEntering?.();
    this.presents.cancelSalePointsForPresent();
    if (this.modals.getOpenModals().at(-1)?.startsWith('SalePoint')) void this.modals.closeModal();
  }

  protected async goToSalePointInfo(point: SalePoint): Promise<void> {
    const salePointInfo = this.withHours.transform(point);
    await this.modals.openModal('SalePointFullInfoModal', { cssClass: 'large-height' }, { salePointInfo });
  }

  protected async showShortInfo(point: SalePoint): Promise<void> {
    if (this.modals.getIsOpenStatus()) return;
    this.keyboard.hide();
    const currentPoint = this.withHours.transform(point);
    await this.modals.openModal('SalePointShortInfoModal', { cssClass: 'auto-height' }, { currentPoint });
  }

  private load(isForceCache: boolean): Promise<void> {
    return this.state.fetchSalePoints(isForceCache, this.destroyRef).catch(console.warn);
  }
}

/** Returns what calls it off. */
function inNextFrame(work: () => void): () => void {
  const frame = requestAnimationFrame(work);
  return () => cancelAnimationFrame(frame);
}
