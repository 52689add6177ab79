import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { AlertService } from '../../core/alerts';
import { SafeHtmlPipe } from '../../core/html';
import { injectSheet } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import type { SalePoint } from '../../core/server';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { ChooseAddressService } from '../../order/addresses';
import { trackVisit } from '../../shell/events';
import { GetDistanceTextPipe } from '../../ui/distance';
import { ErrorPageComponent } from '../../ui/error-page';
import { SelfSalePointsSkeletonComponent } from '../../ui/sale-point-skeletons';
import { SheetComponent } from '../../ui/sheet';
import { TapPauseDirective } from '../../ui/tap-pause';
import { SalePointRowsComponent } from '../sale-point-finder/sale-point-rows-component';
import {
  SalePointSearchComponent,
  type SalePointsView,
} from '../sale-point-finder/sale-point-search-component';
import { SalePointsMapComponent } from '../sale-point-finder/sale-points-map-component';
import { WithHoursPipe } from '../sale-point-info/with-hours-pipe';
import { SalePointUtilsService } from '../sale-points';
import { SelfSalePointsStateService } from './self-sale-points-state-service';

/** Where to collect the order, from a list or a map. It applies the choice: who opens it reads the order afterwards. */
@trackVisit('order-sale-point-list-modal')
@Component({
  selector: 'app-order-sale-point-list-modal',
  imports: [
    ErrorPageComponent,
    GetDistanceTextPipe,
    IonSpinner,
    SafeHtmlPipe,
    SalePointRowsComponent,
    SalePointSearchComponent,
    SalePointsMapComponent,
    SelfSalePointsSkeletonComponent,
    SheetComponent,
    TapPauseDirective,
    VarTextPipe,
  ],
  templateUrl: './order-sale-point-list-modal.html',
  styleUrl: './order-sale-point-list-modal.css',
  providers: [SelfSalePointsStateService],
  host: { '(click)': 'onBalloonButtonClick($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderSalePointListModal {
  private readonly sheet = injectSheet<'OrderSalePointListModal'>();
  private readonly alerts = inject(AlertService);
  private readonly nav = inject(NavService);
  private readonly texts = inject(VariablesStateService);
  private readonly choices = inject(ChooseAddressService);
  private readonly withHours = inject(WithHoursPipe);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly utils = inject(SalePointUtilsService);
  protected readonly state = inject(SelfSalePointsStateService);
  protected readonly canSearch = !inject(OrgService).isVel9;

  protected readonly view = signal<SalePointsView>('info');
  protected readonly search = signal('');
  protected readonly list = computed(() => this.utils.withDistances(this.state.list));
  /** The point that was tapped last, while the server is being told of it. */
  protected readonly chosen = signal<SalePoint | undefined>(undefined);

  constructor() {
    this.loadSalePoints();
  }

  /**
   * A single point is chosen at once. If it comes only later it shows as a row: a sheet that closes by itself startles.
   */
  async ionViewDidEnter(): Promise<void> {
    if (this.state.list.length === 1) await this.chooseAddress(this.state.list[0]);
  }

  protected loadSalePoints(): void {
    this.state.fetchSelfSalePoints(false, this.destroyRef).then(() => {
      if (this.state.list.length !== 1) void this.utils.locate();
    }, console.warn);
  }

  protected async chooseAddress(point: SalePoint): Promise<void> {
    if (point.id === this.chosen()?.id || !this.choices.canTake(point)) return;
    this.chosen.set(point);
    // The order has it, also where the server has not.
    await this.choices.setSalePoint(this.withHours.transform(point)).catch(console.error);
    if (point === this.chosen()) await this.sheet.close(true);
  }

  protected callSalePoint({ phone_number }: SalePoint): Promise<void> {
    return this.nav.externalUrl(`tel:+${phone_number}`);
  }

  protected async showShortInfo(point: SalePoint): Promise<void> {
    const currentPoint = this.withHours.transform(point);
    const answer = await this.nav.openModal(
      'SalePointShortInfoModal',
      { cssClass: 'auto-height' },
      { currentPoint },
    );
    if (answer === 'isClosed') await this.sheet.close();
  }

  /** The brand's own markup may hold buttons that choose a point. */
  protected async onBalloonButtonClick({ target }: Event): Promise<void> {
    if (!(target instanceof Element && target.classList.contains('choose-sale-point'))) return;
    const point = this.list().find(({ id }) => String(id) === target.getAttribute('sale-point-id'));
    if (point) await this.chooseAddress(point);
    else await this.alerts.error(this.texts.getVariable('global.somethingWentWrong'));
  }
}
