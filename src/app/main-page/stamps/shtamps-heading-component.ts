import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { VarTextPipe } from '../../core/texts';

/** The first line of a stamp card. */
@Component({
  selector: 'app-shtamps-heading',
  imports: [VarTextPipe],
  template: `
    <i [class]="icon()" aria-hidden="true"></i>
    <b>{{ title() }}</b>
    <span class="second small">{{ 'global.showDetails' | var_text }}</span>
    <i class="second app-icon-chevron-right" style="--size: 18px" aria-hidden="true"></i>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--s3);
      margin-bottom: var(--s4);
    }
    b {
      flex: 1;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShtampsHeadingComponent {
  readonly title = input.required<string>();
  readonly icon = input('app-icon-ribbon');
}
