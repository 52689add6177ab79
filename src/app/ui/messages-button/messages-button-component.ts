import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AuthService } from '../../core/identity';
import { ModalCtrlService } from '../../core/modals';
import { UnreadMessagesStateService } from '../../core/store';

/** The envelope in a page's header, with the count of unread messages. Guests do not see it. */
@Component({
  selector: 'app-messages-button',
  template: `
    @if (auth.isLogged()) {
      <button type="button" class="icon-button" [attr.aria-label]="name()">
        <i class="app-icon-mail" aria-hidden="true"></i>
        @if (unread()) {
          <span class="count" aria-hidden="true">{{ unread() }}</span>
        }
      </button>
    }
  `,
  host: { '(click)': 'open()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MessagesButtonComponent {
  protected readonly auth = inject(AuthService);
  private readonly modals = inject(ModalCtrlService);

  protected readonly unread = toSignal(inject(UnreadMessagesStateService).showUnreadMessages);
  protected readonly name = computed(() =>
    this.unread() ? `Сообщения, новых: ${this.unread()}` : 'Сообщения',
  );

  protected open(): void {
    void this.modals.openModal('MessagesListModal', { cssClass: 'large-height' });
  }
}
