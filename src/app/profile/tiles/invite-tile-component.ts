import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import { NavService } from '../../core/navigation';
import { ProfileTextPipe } from '../look/profile-text-pipe';
import { TileComponent } from './tile-component';

@Component({
  selector: 'app-invite-tile',
  imports: [ProfileTextPipe, SafeHtmlPipe, TileComponent],
  template: `
    <button appTile icon="app-icon-add-user" (click)="nav.inviteFriend()">
      <b [innerHTML]="'profile.gifts.inviteFriendLabel' | profile_text | safeHtml"></b>
    </button>
  `,
  styles: `
    :host {
      display: grid;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InviteTileComponent {
  protected readonly nav = inject(NavService);
}
