/*
 * Lists the presents that the present service holds and opens a sheet for the one tapped. The list
 * is not copied here: the template reads it from the service, and refresh is what brings it up to
 * date. How the item sheet ends decides what happens next, either closing this sheet as well or
 * refreshing the list.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ImageService } from '../../core/images';
import { lookAgain } from '../../core/look-again';
import { answerOf, injectSheet } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { cutText, VarTextPipe } from '../../core/texts';
import { type Present, PresentService } from '../../order/presents';
import { trackVisit } from '../../shell/events';
import { SheetComponent } from '../../ui/sheet';

const LONGEST_NAME = 25;
const PICTURE = { width: 180, height: 180, coefficient: 2 };

/** The buyer's presents that are not in the cart yet. */
@trackVisit('profile-present-modal')
@Component({
  selector: 'app-profile-present-modal',
  imports: [SheetComponent, VarTextPipe],
  template: `
    <app-sheet icon="app-icon-gift" [title]="'modal.profilePresent.title' | var_text">
      <h3>{{ 'modal.profilePresent.message.title' | var_text }}</h3>
      <p class="second">{{ 'modal.profilePresent.message.text' | var_text }}</p>
      <div class="grid">
        @for (present of presents.localPresentList; track $index) {
          <button type="button" (click)="openItemModal(present)">
            <span class="pic"><img alt="" [src]="pictureOf(present)" /></span>
            <b class="two">{{ nameOf(present) }}</b>
          </button>
        }
      </div>
      <button footer type="button" class="button full" (click)="sheet.close()">
        {{ 'global.closeLabel' | var_text }}
      </button>
    </app-sheet>
  `,
  styles: `
    .grid {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(128px, 1fr));
      align-items: start;
      gap: var(--s4) var(--s3);
      margin-top: var(--s4);
    }
    b {
      margin: var(--s2) var(--s1) 0;
      text-align: start;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfilePresentModal {
  private readonly images = inject(ImageService);
  private readonly nav = inject(NavService);
  protected readonly presents = inject(PresentService);
  protected readonly sheet = injectSheet<'ProfilePresentModal'>();

  constructor() {
    // Hands over the refresh as a function, so that it can be run again while the sheet is in use.
    lookAgain(() => this.presents.refresh());
  }

  protected nameOf({ name }: Present): string {
    return cutText(name, LONGEST_NAME);
  }

  /**
   * Takes the first picture, or a drawing from the app's own files when the present has none.
   */
  protected pictureOf({ images_url: [url] }: Present): string | null {
    return url ? this.images.resizeCover({ url, ...PICTURE }) : 'img/is-not-photo.svg';
  }

  protected async openItemModal(present: Present): Promise<void> {
    const result = await this.nav.openModal(
      'ProfilePresentItemModal',
      { cssClass: 'medium-height' },
      { present },
    );
    // The item sheet answers true when the buyer leaves for the cart or the addresses, so this
    // sheet closes too and passes the answer on. Without any result the buyer is back at the list,
    // and it is refreshed because the present may have gone into the cart meanwhile. A result
    // without such an answer changes nothing.
    if (answerOf(result)) await this.sheet.close(true);
    else if (!result) await this.presents.refresh();
  }
}
