import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** One order parameter: an icon, what it is, its value between the tags, and a sign that a tap changes it. */
@Component({
  selector: 'app-order-row',
  template: `
    <button type="button" class="row">
      <span class="mark"><i [class]="icon()" style="--size: 22px" aria-hidden="true"></i></span>
      <span class="mid" [class.missing]="isMissing()">
        @if (label()) {
          <span class="small second">{{ label() }}</span>
        }
        <ng-content />
      </span>
      <i [class]="end()" style="--size: 20px" aria-hidden="true"></i>
    </button>
  `,
  styles: `
    .missing {
      color: var(--bad);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderRowComponent {
  /** The whole class name, such as "app-icon-time". */
  readonly icon = input.required<string>();
  readonly label = input('');
  /** The order still needs a value here. */
  readonly isMissing = input(false);
  readonly end = input('app-icon-chevron-right');
}
