import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { glyphSize } from './glyph-size';
import { ShtampPlacesComponent } from './shtamp-places-component';
import { ShtampsDetailsBase } from './shtamps-details-base';
import { ShtampsDetailsHeadingComponent } from './shtamps-details-heading-component';

/** A coffee subscription shows what is left of it and where it holds; other promotions show their rules at once. */
@Component({
  selector: 'kvr-zurrow-shtamps-more-modal',
  imports: [ShtampPlacesComponent, ShtampsDetailsHeadingComponent],
  templateUrl: './kvr-zurrow-shtamps-more-modal-component.html',
  styleUrl: './shtamps-details.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class KvrZurrowShtampsMoreModalComponent extends ShtampsDetailsBase {
  protected readonly isAbonement = computed(() => this.data().every((group) => group.isAbonement));
  protected readonly glyphSize = glyphSize;
}
