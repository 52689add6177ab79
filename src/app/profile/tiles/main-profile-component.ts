import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PROFILE_LOOK } from '../look/profile-look';
import { ProfileStateService } from '../page/profile-state-service';
import { AppVersionComponent } from './app-version-component';
import { BonusTileComponent } from './bonus-tile-component';
import { InviteTileComponent } from './invite-tile-component';
import { PresentsTileComponent } from './presents-tile-component';
import { ProfileStampsComponent } from './profile-stamps-component';
import { StatusTileComponent } from './status-tile-component';

/** What the profile shows while no section is open. A tile without a neighbour takes the whole row. */
@Component({
  selector: 'app-default-main-profile, app-main-profile',
  imports: [
    AppVersionComponent,
    BonusTileComponent,
    InviteTileComponent,
    PresentsTileComponent,
    ProfileStampsComponent,
    StatusTileComponent,
  ],
  template: `
    <div class="pair">
      <app-bonus-tile />
      @if (state.mainPageData.group; as group) {
        <app-status-tile [currentGroup]="group" />
      }
    </div>
    <app-profile-stamps />
    <div class="pair">
      <app-invite-tile />
      @if (look.hasPresents) {
        <app-presents-tile />
      }
    </div>
    <app-version />
  `,
  styles: `
    .pair {
      display: grid;
      grid-auto-flow: column;
      grid-auto-columns: minmax(0, 1fr);
      gap: var(--s3);
    }
    .pair ~ .pair {
      margin-top: var(--s3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainProfileComponent {
  protected readonly look = inject(PROFILE_LOOK);
  protected readonly state = inject(ProfileStateService);
}
