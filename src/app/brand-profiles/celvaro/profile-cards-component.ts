import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { celvaroBonusContent } from '../../../deployment/brand-categories';
import { NavService } from '../../core/navigation';
import { BonusTileComponent, InviteTileComponent, StatusTileComponent, TileComponent } from '../../profile';

/** The brand's four tiles. In place of presents it leads to what bonuses buy at the bar. */
@Component({
  selector: 'app-profile-cards',
  imports: [BonusTileComponent, InviteTileComponent, StatusTileComponent, TileComponent],
  template: `
    <button appTile arrow class="warm" icon="app-icon-gift" (click)="presentContentCelvaro()">
      <b>Потратить <br />бонусы</b>
    </button>
    @if (currentGroup(); as group) {
      <app-status-tile [currentGroup]="group" />
    }
    <app-invite-tile />
    <app-bonus-tile />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: var(--s3);
    }
    b {
      font-size: var(--t3);
      line-height: var(--l3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileCardsComponent {
  readonly currentGroup = input<string>();

  private readonly nav = inject(NavService);

  protected presentContentCelvaro(): void {
    void this.nav.contentList(celvaroBonusContent.idSubMenu.bar.to);
  }
}
