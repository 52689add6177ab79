import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A field whose value is picked in a sheet: it shows the value, and a tap on it opens the choice. */
@Component({
  selector: 'app-picked-field',
  template: `
    <button type="button" class="row bare">
      <span class="mid">
        @if (label()) {
          <span class="small second">{{ label() }}</span>
        }
        <span class="two" [class.second]="!value()">{{ value() || placeholder() }}</span>
      </span>
      <i class="app-icon-chevron-right" style="--size: 20px" aria-hidden="true"></i>
    </button>
  `,
  styles: `
    .row.bare {
      min-height: var(--touch);
    }
    .row .mid {
      gap: 0;
    }
  `,
  host: { class: 'entry' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PickedFieldComponent {
  readonly label = input('');
  readonly value = input<string | null>();
  readonly placeholder = input('');
}
