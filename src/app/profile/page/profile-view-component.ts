import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  signal,
  type Type,
  viewChild,
} from '@angular/core';
import { AreasService } from '../../core/areas';
import { ProfileTab } from '../../core/platform';
import { VarTextPipe } from '../../core/texts';
import { PageComponent } from '../../ui/page';
import { DefaultProfileComponent } from '../default/default-profile-component';
import { LeaveAccountService } from './leave-account-service';
import { ProfileSectionsService } from './profile-sections-service';
import { ProfileStateService } from './profile-state-service';

/** By then the keyboard has gone. */
const SCROLL_DELAY_MS = 300;
const SCROLL_DURATION_MS = 500;

/** The frame of the profile. What stands inside is the brand's own variant, if it has one. */
@Component({
  selector: 'kvr-profile-view',
  imports: [NgComponentOutlet, PageComponent, VarTextPipe],
  providers: [ProfileStateService, ProfileSectionsService],
  template: `
    <app-page
      menu="profile"
      [title]="'profile.header.title' | var_text"
      [titleMarker]="{ location: 'profile', text: 'profile-header' }"
      [failed]="state.isErrorResponse"
      [reload]="doRefresh"
    >
      <button
        end
        type="button"
        class="icon-button"
        aria-label="Выйти"
        data-location="profile"
        data-action="logout"
        [attr.aria-busy]="account.isLeaving()"
        (click)="account.exitFromApp()"
      >
        <i class="app-icon-exit" style="--size: 22px" aria-hidden="true"></i>
      </button>
      <div
        [class.leaving]="account.isLeaving()"
        [inert]="account.isLeaving()"
        (change)="onChange($event)"
        (focusin)="stayHere()"
      >
        <ng-container *ngComponentOutlet="variant()" />
      </div>
    </app-page>
  `,
  styles: `
    .leaving {
      opacity: 0.4;
      transition: opacity var(--calm);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileViewComponent {
  private readonly areas = inject(AreasService);
  private readonly sections = inject(ProfileSectionsService);
  protected readonly state = inject(ProfileStateService);
  protected readonly account = inject(LeaveAccountService);

  private readonly page = viewChild.required(PageComponent);
  private scrollTimer?: ReturnType<typeof setTimeout>;
  protected readonly variant = signal<Type<unknown> | null>(null);
  protected readonly doRefresh = (isAsked: boolean) =>
    Promise.all([this.load(isAsked), this.sections.refresh()]);

  constructor() {
    this.load(false).catch(console.error);
    const isFormShown = computed(
      () => !!this.variant() && !!this.state.data && this.sections.view() === ProfileTab.INFO,
    );
    effect(() => {
      if (this.sections.isEditProfile() && isFormShown()) this.scrollBottom();
    });
    inject(DestroyRef).onDestroy(() => this.stayHere());
  }

  /** After the last text of the form, its button comes into sight, unless the guest goes on to another field. */
  protected onChange({ target }: Event): void {
    const typed = 'input:not(.no-scroll, [type=radio], [type=checkbox])';
    if ((target as Element).matches(typed)) this.scrollBottom();
  }

  protected stayHere(): void {
    clearTimeout(this.scrollTimer);
  }

  private async load(force: boolean): Promise<void> {
    await Promise.all([this.chooseVariant(), this.state.fetchAllProfileInfo(force)]);
  }

  private async chooseVariant(): Promise<void> {
    if (this.variant()) return;
    try {
      const variants = await this.areas.call('profileVariant');
      this.variant.set(variants.find(Boolean) ?? DefaultProfileComponent);
    } catch (error) {
      console.error(error);
      this.state.updateState('isErrorResponse', true); // its code has not come
    }
  }

  private scrollBottom(): void {
    this.stayHere();
    this.scrollTimer = setTimeout(
      () => void this.page().content().scrollToBottom(SCROLL_DURATION_MS),
      SCROLL_DELAY_MS,
    );
  }
}
