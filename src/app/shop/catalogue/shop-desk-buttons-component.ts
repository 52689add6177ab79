import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { LateBlockComponent } from '../../core/areas';
import { ShopPageService } from './shop-page-service';

/** The table's buttons in the header of a catalogue page. Only a guest at a table loads their code. */
@Component({
  selector: 'app-shop-desk-buttons',
  imports: [LateBlockComponent],
  template: `
    @if (page.desk(); as desk) {
      <app-late-block
        [code]="buttons"
        [inputs]="{
          qrUrlDesk: desk.deskQrUrl,
          orderId: desk.orderId,
          isAddOrderAllow: desk.isAddOrderAllow,
        }"
      />
    }
  `,
  host: { style: 'display: contents' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopDeskButtonsComponent {
  protected readonly page = inject(ShopPageService);
  protected readonly buttons = () =>
    import('../../order/table-buttons').then((m) => m.RegisteredDeskButtonsComponent);
}
