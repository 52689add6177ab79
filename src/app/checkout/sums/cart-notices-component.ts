import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { CartStateService } from '../../order/params';
import { refusingWarnings } from './refusing-warnings';

/** What the buyer should know about the order. What holds it back stands above its button. */
@Component({
  selector: 'app-cart-notices',
  template: `
    @for (text of notices(); track $index) {
      <p class="notice" role="status">
        <i class="app-icon-alert" style="--size: 22px" aria-hidden="true"></i>{{ text }}
      </p>
    }
  `,
  styles: `
    .notice {
      margin-top: var(--s2);
      overflow-wrap: anywhere;
    }
    .notice:first-child {
      margin-top: var(--s4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartNoticesComponent {
  readonly warnings = input<readonly string[] | null>();

  private readonly cartState = inject(CartStateService);
  protected readonly notices = computed(() => {
    const reasons = refusingWarnings(this.cartState.calcedCart);
    return this.warnings()?.filter((text) => !reasons.includes(text));
  });
}
