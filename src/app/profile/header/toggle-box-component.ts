import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import { ProfileTab } from '../../core/platform';
import { ShopSettingsStore } from '../../order/settings';
import { PROFILE_LOOK } from '../look/profile-look';
import { ProfileTextPipe } from '../look/profile-text-pipe';
import { ProfileSectionsService } from '../page/profile-sections-service';
import { offeredSections } from './offered-sections';

const TILES = [
  { tab: ProfileTab.INFO, icon: 'app-icon-profile_settings', text: 'myDataTitle', action: 'my-data' },
  { tab: ProfileTab.ADDRESSES, icon: 'app-icon-addresses', text: 'myAddressesTitle', action: 'addresses' },
  { tab: ProfileTab.CARDS, icon: 'app-icon-card', text: 'myCardsTitle', action: 'cards' },
  { tab: ProfileTab.HISTORY, icon: 'app-icon-history', text: 'orderHistoryTitle', action: 'order-history' },
] as const;

/** The row of sections, folded away while the tiles show. */
@Component({
  selector: 'app-default-toggle-box, app-toggle-box',
  imports: [ProfileTextPipe, SafeHtmlPipe],
  template: `
    <div class="fold">
      <nav aria-label="Разделы профиля" [class.toggle-box-flex-around]="isShort()">
        @for (tile of tiles(); track tile.tab) {
          @let isChosen = tile.tab === sections.chosen();
          <button
            type="button"
            data-location="profile"
            [attr.data-action]="tile.action"
            [class.chosenCategory]="isChosen"
            [attr.aria-current]="isChosen"
            (click)="sections.open(tile.tab)"
          >
            @if (look.hasSectionIcons) {
              <i [class]="tile.icon" aria-hidden="true"></i>
            }
            <span
              class="small"
              [innerHTML]="'profile.toggleBox.' + tile.text | profile_text | safeHtml"
            ></span>
          </button>
        }
      </nav>
    </div>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-rows: 0fr;
      visibility: hidden;
    }
    :host(.opened) {
      grid-template-rows: 1fr;
      visibility: visible;
      transition: grid-template-rows var(--slow) var(--ease);
    }
    .fold {
      overflow: hidden;
    }
    nav {
      display: flex;
      gap: var(--s2);
      margin-bottom: var(--s5);
    }
    button {
      flex: 1;
      display: grid;
      justify-items: center;
      gap: var(--s1);
      padding: var(--s3) 0;
      border-radius: var(--r2);
      color: var(--ink-2);
      outline-offset: -3px;
      transition: background var(--fast);
    }
    .chosenCategory {
      background: var(--soft);
      color: var(--ink);
      font-weight: var(--w-strong);
    }
  `,
  host: { '[class.opened]': 'sections.isOpen()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ToggleBoxComponent {
  private readonly shop = inject(ShopSettingsStore);
  protected readonly look = inject(PROFILE_LOOK);
  protected readonly sections = inject(ProfileSectionsService);

  protected readonly tiles = computed(() => {
    const offered = {
      info: true,
      history: true,
      ...offeredSections(this.shop, this.look.weighsPaymentGroups),
    };
    return TILES.filter(({ tab }) => offered[tab]);
  });
  protected readonly isShort = computed(() => this.tiles().length < TILES.length);
}
