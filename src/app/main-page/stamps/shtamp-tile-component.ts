import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ShtampCountComponent } from './shtamp-count-component';
import { ShtampGlyphComponent } from './shtamp-glyph-component';
import { getShtampLogo, type ShtampSummary } from './shtamp-summary';

const ICON_SIZES = { small: 20, medium: 28, large: 36 };

/** One of several promotions on a card. */
@Component({
  selector: 'app-shtamp-tile',
  imports: [ShtampCountComponent, ShtampGlyphComponent],
  template: `
    <app-shtamp-glyph [class.on]="summary().value > 0" [style.--size.px]="size()" [name]="logo()" />
    <span class="name two small">{{ summary().name }}</span>
    <app-shtamp-count [summary]="summary()" [countsDown]="countsDown()" />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--s2);
      height: 100%;
      padding: var(--s3) var(--s2);
      border-radius: var(--r2);
      background: var(--tile);
      --track: var(--tile-track);
    }
    app-shtamp-glyph {
      color: var(--ink-3);
    }
    app-shtamp-glyph.on {
      color: var(--accent-text);
    }
    .name {
      flex: 1;
      hyphens: auto;
    }
    app-shtamp-count {
      flex-direction: column;
      align-items: stretch;
      gap: var(--s1);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShtampTileComponent {
  readonly summary = input.required<ShtampSummary>();
  /** Shows what is left of something paid for. */
  readonly countsDown = input(false);

  protected readonly logo = computed(() => getShtampLogo(this.summary()));
  protected readonly size = computed(() => ICON_SIZES[this.summary().iconSize ?? 'medium']);
}
