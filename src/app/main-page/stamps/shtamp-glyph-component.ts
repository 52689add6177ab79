import { ChangeDetectionStrategy, Component, input, ViewEncapsulation } from '@angular/core';

/** A picture of the stamp icon set, in the colour of the text. A name outside the set shows nothing. */
@Component({
  selector: 'app-shtamp-glyph',
  template: '',
  host: { 'aria-hidden': 'true', '[class]': '"shtamps-icon-" + name()' },
  styleUrls: ['../../../../.generated/shtamps-icons.css', './shtamp-glyph-component.css'],
  encapsulation: ViewEncapsulation.None, // the pictures stand under the classes that brands' own CSS knows
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShtampGlyphComponent {
  readonly name = input<string | undefined>('');
}
