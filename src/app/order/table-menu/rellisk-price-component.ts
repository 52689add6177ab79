import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { VarTextPipe } from '../../core/texts';

/** A price in the table's menu and cart of the brand rellisk. */
@Component({
  selector: 'app-rellisk-price',
  imports: [VarTextPipe],
  template: `
    @if (label()) {
      <span class="small second">
        <i class="app-icon-heart" style="--size: 14px" aria-hidden="true"></i>
        {{ label() }}
      </span>
    }
    @if (price() !== undefined) {
      <b>{{ price() }} {{ 'global.currencySign' | var_text }}</b>
    }
  `,
  styles: `
    :host {
      display: grid;
      flex: none;
      justify-items: end;
    }
    i {
      vertical-align: -2px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RelliskPriceComponent {
  readonly price = input<number>();
  /** Stands above the price, such as "Для друзей". */
  readonly label = input('');
}
