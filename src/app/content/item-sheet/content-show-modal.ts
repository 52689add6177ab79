import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, type OnInit } from '@angular/core';
import { AuthService } from '../../core/identity';
import { injectSheet } from '../../core/modals';
import { OrgService } from '../../core/organisation';
import { NavigationActionCode } from '../../core/platform';
import type { ContentItem } from '../../core/server';
import { NavigationActionService } from '../../shell/actions';
import { trackVisit } from '../../shell/events';
import { SheetComponent } from '../../ui/sheet';
import { ContentShowSkeletonComponent } from './content-show-skeleton-component';
import { ContentShowStateService } from './content-show-state-service';
import { DefaultContentModalComponent } from './default-content-modal-component';
import { RelliskContentModalComponent } from './rellisk-content-modal-component';

/** A content item over the current screen. Before its button leads elsewhere, it closes and says so to its opener. */
@trackVisit('content-show-modal')
@Component({
  selector: 'app-content-show-modal',
  imports: [
    ContentShowSkeletonComponent,
    DefaultContentModalComponent,
    RelliskContentModalComponent,
    SheetComponent,
  ],
  providers: [ContentShowStateService],
  template: `
    @let item = state.getProp('data');
    <app-sheet [name]="item?.title || 'Подробности'">
      @if (state.getProp('loading')) {
        <app-content-show-skeleton />
      } @else if (item && org.isRellisk) {
        <kvr-rellisk-content-modal [item]="item" (clickButtonEvent)="clickButtonEvent(item)" />
      } @else if (item) {
        <kvr-default-content-modal
          [item]="item"
          [celvaroDisableImg]="celvaroDisableImg()"
          (clickButtonEvent)="clickButtonEvent(item)"
        />
      }
    </app-sheet>
  `,
  // The body reaches to every edge and brings its own footer: the item's CSS may colour all of it.
  styles: `
    :host ::ng-deep app-sheet > ion-content {
      --padding-top: 0;
      --padding-bottom: 0;
      --padding-start: 0;
      --padding-end: 0;
      min-height: 160px;
    }
    :host ::ng-deep app-sheet > ion-footer {
      display: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContentShowModal implements OnInit {
  readonly itemId = input.required<string>();
  readonly celvaroDisableImg = input(false);
  /** The image slider passes it; nothing here depends on it. */
  readonly closeAll = input(false);

  private readonly actions = inject(NavigationActionService);
  private readonly auth = inject(AuthService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly sheet = injectSheet<'ContentShowModal'>();
  protected readonly org = inject(OrgService);
  protected readonly state = inject(ContentShowStateService);
  private isPressed = false;

  ngOnInit(): void {
    void this.state.fetchContentItem(this.itemId(), this.destroyRef);
  }

  protected async clickButtonEvent(item: ContentItem): Promise<void> {
    if (this.isPressed) return;
    this.isPressed = true;
    try {
      if (!(await this.runScript(item))) return;
      const action = { action: item.button_action ?? '', action_param: item.button_action_param };
      await this.actions.doActionAfter(() => this.sheet.close('isActionAndCloseModals'), action);
    } finally {
      this.isPressed = false; // also when the login's file was lost: the next tap asks again
    }
  }

  /** False when the script has failed. A guest who does not log in goes on without it. */
  private async runScript({ button_script_action_id, button_action }: ContentItem): Promise<boolean> {
    if (!button_script_action_id || !(await this.auth.suggestLoginIfUnlogged())) return true;
    // beforehand: the script runs also when the sheet is swiped away meanwhile
    if (button_action === NavigationActionCode.HOME_AND_RELOAD) this.state.resetCache();
    return this.state.sendButtonActionTrigger(button_script_action_id, this.destroyRef);
  }
}
