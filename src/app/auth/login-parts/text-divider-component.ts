import { ChangeDetectionStrategy, Component } from '@angular/core';
import { VarTextPipe } from '../../core/texts';

@Component({
  selector: 'app-text-divider',
  imports: [VarTextPipe],
  template: `{{ 'global.orLabel' | var_text }}`,
  styles: `
    :host {
      display: block;
      margin: var(--s2) 0;
      text-align: center;
      color: var(--ink-2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TextDividerComponent {}
