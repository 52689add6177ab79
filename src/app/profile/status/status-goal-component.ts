import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { VarTextPipe } from '../../core/texts';
import { SetBoldCurrencySignPipe } from '../../ui/prices';
import type { StatusGoal } from './profile-status-service';

/** What is missing for a group, and until when. */
@Component({
  selector: 'app-status-goal',
  imports: [SetBoldCurrencySignPipe, VarTextPipe],
  template: `
    <h3>{{ heading() }}</h3>
    @if (goal().date; as date) {
      <p class="small second">
        @if (goal().showWordAccumulate) {
          {{ 'modal.profileStatus.accumulateLabel' | var_text }}
        }
        {{ 'global.toLabel' | var_text }} {{ date }}
      </p>
    }
    <div class="amounts">
      @for (amount of goal().amounts; track $index) {
        <p>
          @if (amount.word === undefined) {
            {{ amount.value }}
          } @else {
            <span class="status__value">{{ amount.value }}</span>&ngsp;<span
              class="status__description"
              [innerHTML]="amount.word | setBoldCurrencySign"
            ></span>
          }
        </p>
      }
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StatusGoalComponent {
  readonly heading = input.required<string>();
  readonly goal = input.required<StatusGoal>();
}
