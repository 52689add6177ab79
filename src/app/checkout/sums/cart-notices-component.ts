import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ShopCartUtilsService } from '../cart-lines/shop-cart-utils-service';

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

  private readonly lines = inject(ShopCartUtilsService);
  protected readonly notices = computed(() =>
    this.warnings()?.filter((text) => !this.lines.refusingWarnings().includes(text)),
  );
}
