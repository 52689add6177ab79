import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RegisteredDeskButtonsComponent } from '../../order/table-buttons';
import { ShopPageService } from './shop-page-service';

/** The table's buttons in the header of a catalogue page. Only a guest at a table loads their code. */
@Component({
  selector: 'app-shop-desk-buttons',
  imports: [RegisteredDeskButtonsComponent],
  template: `
    @if (page.desk(); as desk) {
      @defer (on immediate) {
        <app-registered-desk-buttons
          [qrUrlDesk]="desk.deskQrUrl"
          [orderId]="desk.orderId"
          [isAddOrderAllow]="desk.isAddOrderAllow"
        />
      }
    }
  `,
  host: { style: 'display: contents' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopDeskButtonsComponent {
  protected readonly page = inject(ShopPageService);
}
