import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { ShtampSummary } from './shtamp-summary';

/** A thin bar and a number such as "3/5": what is collected or, of something paid for, what is left. */
@Component({
  selector: 'app-shtamp-count',
  template: `
    <span class="progress" [class.left]="countsDown()"><span [style.width.%]="percent()"></span></span>
    <b>{{ count() }}/{{ summary().maxValue }}</b>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--s3);
    }
    .progress {
      flex-grow: 1;
      display: flex;
      height: 6px;
      border-radius: 3px;
      background: var(--track);
      overflow: hidden;
    }
    .progress.left {
      justify-content: end;
    }
    .progress span {
      border-radius: 3px;
      background: var(--accent);
      box-shadow: inset 0 0 0 1px var(--ui-accent-edge);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShtampCountComponent {
  readonly summary = input.required<ShtampSummary>();
  readonly countsDown = input(false);

  protected readonly count = computed(() => {
    const { value, maxValue } = this.summary();
    return this.countsDown() ? maxValue - value : value;
  });
  protected readonly percent = computed(() => {
    const { valuePercent } = this.summary();
    return this.countsDown() ? 100 - valuePercent : valuePercent;
  });
}
