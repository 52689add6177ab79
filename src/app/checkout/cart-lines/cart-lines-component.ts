import { ChangeDetectionStrategy, Component, computed, effect, input, signal } from '@angular/core';
import type { CartItem } from '../../order/cart';
import { ignoreStrayTaps } from '../../ui/tap-pause';
import { CartLineComponent } from './cart-line-component';
import { rowKey } from './cart-rows';

/** As many as a phone's screen holds. */
const LINES_AT_ONCE = 7;
const PAUSE_MS = 30;

/** The lines of a cart. A long one is drawn in steps, so that it opens as soon as a short one and takes taps meanwhile. */
@Component({
  selector: 'app-cart-lines',
  imports: [CartLineComponent],
  template: `
    @for (item of drawn(); track rowKey(item)) {
      <app-cart-line [item]="item" [isContainImageDisplay]="isContainImageDisplay()" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
  host: { class: 'list', role: 'list' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartLinesComponent {
  readonly items = input.required<CartItem[]>();
  readonly isContainImageDisplay = input(false);

  private readonly limit = signal(LINES_AT_ONCE);
  protected readonly drawn = computed(() => this.items().slice(0, this.limit()));
  protected readonly rowKey = rowKey;

  constructor() {
    ignoreStrayTaps(); // the next line comes into the place of one that is taken out
    effect((onCleanup) => {
      if (this.limit() >= this.items().length) return;
      const timer = setTimeout(() => this.limit.update((limit) => limit + LINES_AT_ONCE), PAUSE_MS);
      onCleanup(() => clearTimeout(timer));
    });
  }
}
