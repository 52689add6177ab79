import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, signal } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { injectSheet } from '../../core/modals';
import { ApiService, type SalePoint } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { OrderSalePointStateService } from '../../order/type-and-place';
import { trackVisit } from '../../shell/events';
import { EmptyNoteComponent } from '../../ui/empty-note';
import { ErrorPageComponent } from '../../ui/error-page';
import { SheetComponent } from '../../ui/sheet';
import { salePointsOf } from '../sale-points/sale-points-of';

/** The sale points of the order's city and brand by name, for a feedback or a booking. Closes with the tapped one. */
@trackVisit('sale-point-list-modal')
@Component({
  selector: 'sale-point-list-modal',
  imports: [EmptyNoteComponent, ErrorPageComponent, SheetComponent, VarTextPipe],
  template: `
    <app-sheet
      icon="app-icon-comment"
      name="Выбор заведения"
      data-location="sale-point-modal"
      data-text="title-modal"
      [title]="'sale-point-list.header.title' | var_text"
    >
      @if (failed()) {
        <app-error-page (repeatEvent)="loadSalePointList()" />
      } @else if (salePointList()?.length === 0) {
        <app-empty-note icon="app-icon-placeholder">Здесь пока нет заведений</app-empty-note>
      } @else if (salePointList(); as points) {
        <div
          role="radiogroup"
          aria-label="Заведения"
          data-location="sale-point-modal"
          data-action="list-sale-point"
        >
          @for (point of points; track point.id) {
            <button
              type="button"
              role="radio"
              class="choice"
              data-location="sale-point-modal"
              data-action="sale-point"
              [attr.aria-checked]="point.id === currentSalePointId()"
              (click)="sheet.close(point)"
            >
              {{ point.name }}
            </button>
          }
        </div>
      } @else {
        <div role="status" aria-label="Загрузка">
          @for (width of [70, 50, 60]; track width) {
            <span class="bone" [style.width.%]="width"></span>
          }
        </div>
      }
    </app-sheet>
  `,
  styles: `
    .bone {
      height: 20px;
      margin: var(--s8) 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalePointListModal {
  readonly currentSalePointId = input<string | null>();

  private readonly alerts = inject(AlertService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly api = inject(ApiService);
  private readonly place = inject(OrderSalePointStateService);
  protected readonly sheet = injectSheet<'SalePointListModal'>();

  /** Nothing while they load. */
  protected readonly salePointList = signal<SalePoint[] | undefined>(undefined);
  protected readonly failed = signal(false);

  constructor() {
    void this.loadSalePointList();
  }

  protected async loadSalePointList(): Promise<void> {
    this.failed.set(false);
    try {
      const reply = await this.api.salePointList(salePointsOf(this.place.cityId, this.place.brandId));
      this.salePointList.set(prepareData(reply.sale_point_list));
    } catch (failure) {
      this.failed.set(true);
      if (!this.destroyRef.destroyed) await this.alerts.error(failure);
    }
  }
}

/** The first entry of each id, in the order of a record's keys: whole numbers ascending, then the others as they came. */
function prepareData(points: readonly SalePoint[]): SalePoint[] {
  const byId = Object.create(null) as Record<string, SalePoint>;
  for (const point of points) byId[point.id] ??= point;
  return Object.values(byId);
}
