import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** What the buyer should know about the order. What holds it back stands above its button. */
@Component({
  selector: 'app-cart-notices',
  template: `
    @for (text of warnings(); track $index) {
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
}
