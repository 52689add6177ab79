import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';

/**
 * A labelled field: put an `input` or `textarea` between the tags, and what stands at its end under `end`. Several
 * fields inside an element of class "layers" make one block.
 */
@Component({
  selector: 'app-field',
  template: `
    <!-- eslint-disable-next-line @angular-eslint/template/label-has-associated-control -- the field comes from outside -->
    <label>
      <span class="small second">{{ label() }}{{ required() ? '*' : '' }}</span>
      <ng-content />
    </label>
    <ng-content select="[end]" />
    @if (error()) {
      <p class="small wrong" role="alert">{{ error() }}</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 1fr auto;
      align-items: center;
    }
    label {
      min-width: 0;
    }
    label > span {
      display: block;
    }
    .wrong {
      grid-column: 1 / -1;
      margin: 0;
    }
  `,
  host: { class: 'entry', '[class.bad]': '!!error()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FieldComponent {
  readonly label = input.required<string>();
  readonly required = input(false, { transform: booleanAttribute });
  readonly error = input<string | null>();
}
