import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import { VarTextPipe } from '../../core/texts';
import { ShtampGlyphComponent } from './shtamp-glyph-component';
import { ShtampPlacesComponent } from './shtamp-places-component';
import { ShtampsDetailsBase } from './shtamps-details-base';
import { ShtampsDetailsHeadingComponent } from './shtamps-details-heading-component';
import type { ShtampRow } from './shtamps-sale-point-group';

@Component({
  selector: 'kvr-default-shtamps-more-modal',
  imports: [
    SafeHtmlPipe,
    ShtampGlyphComponent,
    ShtampPlacesComponent,
    ShtampsDetailsHeadingComponent,
    VarTextPipe,
  ],
  templateUrl: './kvr-default-shtamps-more-modal-component.html',
  styleUrl: './shtamps-details.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class KvrDefaultShtampsMoreModalComponent extends ShtampsDetailsBase {
  /** The present is due. */
  protected isSurprise({ value, maxValue }: ShtampRow): boolean {
    return maxValue > 0 && value === maxValue;
  }
}
