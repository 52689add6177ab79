import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ShtampGlyphComponent } from './shtamp-glyph-component';

const IN_ONE_LINE = 9;
const IN_SEVERAL_LINES = 6;

/** A place for every stamp, filled from the left, and for the present when it has a `surpriseLogo`. */
@Component({
  selector: 'app-shtamp-places',
  imports: [ShtampGlyphComponent],
  template: `
    @for (place of places(); track place) {
      <app-shtamp-glyph class="place" [class.on]="place < value()" [name]="logo()" />
    }
    @if (surpriseLogo()) {
      <app-shtamp-glyph class="place gift" [class.on]="value() === maxValue()" [name]="surpriseLogo()" />
    }
  `,
  host: { '[style.--columns]': 'columns()' },
  styleUrl: './shtamp-places-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShtampPlacesComponent {
  readonly value = input.required<number>();
  readonly maxValue = input.required<number>();
  readonly logo = input<string>();
  readonly surpriseLogo = input<string>();

  protected readonly places = computed(() => Array.from({ length: this.maxValue() }, (_, place) => place));
  protected readonly columns = computed(() =>
    this.maxValue() > IN_ONE_LINE ? IN_SEVERAL_LINES : this.maxValue() + (this.surpriseLogo() ? 1 : 0),
  );
}
