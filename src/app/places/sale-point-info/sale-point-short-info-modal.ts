import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { injectSheet, ModalCtrlService } from '../../core/modals';
import type { SalePoint } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { ChooseAddressService } from '../../order/addresses';
import { ShopSettingsStore } from '../../order/settings';
import { trackVisit } from '../../shell/events';
import { GetDistanceTextPipe } from '../../ui/distance';
import { SheetComponent } from '../../ui/sheet';
import { SalePointHoursComponent } from './sale-point-hours-component';

/** The sheet leaves the map in sight: a long name pushes the street out. */
const MAX_TEXT_PX = 110;
const MEASURE_AFTER_MS = 100;

/** What a tap on a pin shows. Over the choice of a take-away point its button chooses, elsewhere it tells more. */
@trackVisit('sale-point-short-info-modal')
@Component({
  selector: 'sale-point-short-info-modal',
  imports: [GetDistanceTextPipe, SalePointHoursComponent, SheetComponent, VarTextPipe],
  template: `
    @let point = currentPoint();
    <app-sheet [name]="point.name">
      <div class="row bare">
        <div #text class="mid">
          @if (showName) {
            <h2 class="name">{{ point.name }}</h2>
          }
          @if (showAddress()) {
            <p [class]="showName ? 'street second' : 'name'">{{ point.address_street }}</p>
          }
          <app-sale-point-hours [point]="point" />
        </div>
        @if (point.distance) {
          <span class="second">{{ point.distance | getDistanceText }}</span>
        }
      </div>
      <button
        footer
        type="button"
        class="button main"
        (click)="orderSalePointListModalOpen ? chooseThisPoint() : openMoreInformation()"
      >
        {{ (orderSalePointListModalOpen ? 'global.selectLabel' : 'global.showDetails') | var_text }}
      </button>
    </app-sheet>
  `,
  styles: `
    .row {
      align-items: baseline;
    }
    .name {
      font-size: var(--t3);
      font-weight: var(--w-strong);
      line-height: var(--l3);
    }
    @media (max-height: 670px) {
      .street {
        display: none;
      }
      .name {
        font-size: var(--t2);
        line-height: var(--l2);
      }
      app-sale-point-hours {
        font-size: var(--t1);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalePointShortInfoModal {
  readonly currentPoint = input.required<SalePoint>();

  private readonly sheet = injectSheet<'SalePointShortInfoModal'>();
  private readonly modals = inject(ModalCtrlService);
  private readonly choices = inject(ChooseAddressService);
  private readonly text = viewChild.required<ElementRef<HTMLElement>>('text');

  protected readonly orderSalePointListModalOpen = this.modals
    .getOpenModals()
    .includes('OrderSalePointListModal');
  protected readonly showName = !!inject(ShopSettingsStore).show_institution_name_in_slider;
  protected readonly showAddress = signal(true);

  constructor() {
    afterNextRender(() => {
      const text = this.text().nativeElement;
      setTimeout(
        () => this.showAddress.set(!this.showName || text.offsetHeight <= MAX_TEXT_PX),
        MEASURE_AFTER_MS,
      );
    });
  }

  /** The order has the point before this sheet is gone; only the server is told later. */
  protected async chooseThisPoint(): Promise<void> {
    if (!this.choices.canTake(this.currentPoint())) return void this.sheet.close();
    void this.sheet.close('isClosed');
    await this.choices.setSalePoint(this.currentPoint()).catch(console.error);
  }

  protected async openMoreInformation(): Promise<void> {
    const inputs = { salePointInfo: this.currentPoint() };
    const answer = await this.modals.openModal('SalePointAllInfoModal', { cssClass: 'large-height' }, inputs);
    if (!answer) await this.sheet.close(); // a second tap is refused while the first one's sheet is open
  }
}
