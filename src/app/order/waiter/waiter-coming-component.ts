import { ChangeDetectionStrategy, Component } from '@angular/core';
import { VarTextPipe } from '../../core/texts';
import { PopoverFrameComponent } from '../popovers/popover-frame-component';

@Component({
  selector: 'app-waiter-coming',
  imports: [PopoverFrameComponent, VarTextPipe],
  template: `
    <app-popover-frame icon="app-icon-waiter" tone="done">
      <h2>{{ 'waiter.coming.text' | var_text }}</h2>
    </app-popover-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WaiterComingComponent {}
