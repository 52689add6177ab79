import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import type { BuyerInfo } from '../../core/server';
import { PhonePipe } from '../../ui/phones';
import { PROFILE_LOOK } from '../look/profile-look';
import { ProfileSectionsService } from '../page/profile-sections-service';

/** Who is logged in, and the button that opens and closes the sections. */
@Component({
  selector: 'app-default-user-info, app-user-info',
  imports: [AsyncPipe, PhonePipe],
  template: `
    @let who = buyer();
    <div class="mid">
      @if (who.name || who.surname) {
        <h2>
          @if (who.name) {
            <span data-location="profile" data-text="profile-username">{{ who.name }}</span>&ngsp;
          }
          @if (who.surname) {
            <span data-location="profile" data-text="profile-usersurname">{{ who.surname }}</span>
          }
        </h2>
      }
      <p class="second">{{ who.phone ? (who.phone | phone | async) : who.email }}</p>
    </div>
    <button
      type="button"
      class="icon-button quiet"
      aria-label="Настройки профиля"
      data-location="profile"
      data-action="edit-profile"
      [class]="sections.isOpen() ? 'on pushed' : ''"
      [attr.aria-expanded]="sections.isOpen()"
      (click)="sections.openMenu()"
    >
      <i [class]="look.editIcon" style="--size: 22px" aria-hidden="true"></i>
    </button>
  `,
  styles: `
    :host {
      margin-bottom: var(--s5);
      overflow-wrap: anywhere;
    }
    h2 {
      font-size: var(--t4);
      line-height: var(--l4);
      letter-spacing: -0.025em;
    }
    p {
      min-height: var(--l2);
    }
  `,
  host: { class: 'row bare' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserInfoComponent {
  readonly buyer = input.required<BuyerInfo>();

  protected readonly look = inject(PROFILE_LOOK);
  protected readonly sections = inject(ProfileSectionsService);
}
