import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ShtampCountComponent } from './shtamp-count-component';
import { ShtampPlacesComponent } from './shtamp-places-component';
import type { ShtampSummary } from './shtamp-summary';

/** The only promotion of a card, with a place for every stamp. */
@Component({
  selector: 'app-single-shtamp',
  imports: [ShtampCountComponent, ShtampPlacesComponent],
  template: `
    @if (summary().name !== title()) {
      <span class="name">{{ summary().name }}</span>
    }
    <app-shtamp-places
      [value]="summary().value"
      [maxValue]="summary().maxValue"
      [logo]="summary().logo"
      [surpriseLogo]="summary().surpriseLogo"
    />
    <app-shtamp-count [summary]="summary()" />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--s3);
    }
    @media (width < 375px) {
      .name {
        display: none;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SingleShtampComponent {
  readonly summary = input.required<ShtampSummary>();
  /** The card's title: a promotion of the same name does not repeat it. */
  readonly title = input('');
}
