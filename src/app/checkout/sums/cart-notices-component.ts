import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** What stands against an order, then what the buyer should know about it. */
@Component({
  selector: 'app-cart-notices',
  template: `
    @for (text of errors(); track $index) {
      <p class="notice bad" role="alert">
        <i class="app-icon-alert" style="--size: 22px" aria-hidden="true"></i>{{ text }}
      </p>
    }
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
  readonly errors = input<readonly string[] | null>();
  readonly warnings = input<readonly string[] | null>();
}
