import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/** The title of the details, and the way to the sale points. */
@Component({
  selector: 'app-shtamps-details-heading',
  template: `
    <i [class]="icon()" aria-hidden="true"></i>
    <h2>{{ title() }}</h2>
    <button
      type="button"
      class="second small"
      [attr.aria-label]="nearestText() ? null : 'На карте'"
      (click)="nearest.emit()"
    >
      {{ nearestText() }}
      <i class="app-icon-navigation" style="--size: 18px" aria-hidden="true"></i>
    </button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--s3);
      margin-bottom: var(--s3);
    }
    h2 {
      flex: 1;
      font-size: var(--t3);
      line-height: var(--l3);
      letter-spacing: -0.015em;
    }
    button {
      display: flex;
      align-items: center;
      justify-content: end;
      gap: var(--s1);
      min-width: var(--touch);
      min-height: var(--touch);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShtampsDetailsHeadingComponent {
  readonly title = input.required<string>();
  readonly icon = input('app-icon-ribbon');
  readonly nearestText = input('');
  readonly nearest = output<void>();
}
