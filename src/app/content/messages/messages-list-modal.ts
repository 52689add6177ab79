import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, type OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { injectSheet, ModalCtrlService } from '../../core/modals';
import { PlatformService } from '../../core/platform';
import { VarTextPipe } from '../../core/texts';
import { MetricaService } from '../../shell/analytics';
import { trackVisit } from '../../shell/events';
import { PushService } from '../../shell/push';
import { ErrorPageComponent } from '../../ui/error-page';
import { SheetComponent } from '../../ui/sheet';
import { MessageItemComponent } from './message-item-component';
import { MessagesListService } from './messages-list-service';

const SKELETON_ROW_PX = 86;

/** What the brand has written to the buyer, and the buyer's own ratings. */
@trackVisit('messages-list-modal')
@Component({
  selector: 'app-messages-list',
  imports: [ErrorPageComponent, MessageItemComponent, SheetComponent, VarTextPipe],
  providers: [MessagesListService],
  templateUrl: './messages-list-modal.html',
  styleUrl: './messages-list-modal.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MessagesListModal implements OnInit {
  readonly fromPush = input(false);

  private readonly metrica = inject(MetricaService);
  private readonly modals = inject(ModalCtrlService);
  protected readonly messages = inject(MessagesListService);
  protected readonly sheet = injectSheet<'MessagesListModal'>();

  protected readonly skeletons = Array.from({
    length: Math.floor((inject(PlatformService).height * 0.9) / SKELETON_ROW_PX),
  });

  constructor() {
    const push = inject(PushService);
    push.isMessageComponentOpened = true;
    inject(DestroyRef).onDestroy(() => (push.isMessageComponentOpened = false));
    push.openedAgain$.pipe(takeUntilDestroyed()).subscribe(({ fromPush }) => this.start(fromPush));
  }

  ngOnInit(): void {
    this.start(this.fromPush());
  }

  protected async leaveFeedback(): Promise<void> {
    const result = await this.modals.openModal('FeedbackAddModal', { cssClass: 'auto-height' });
    if (result === 'success') this.start(this.fromPush());
  }

  private start(fromPush = false): void {
    void this.messages.loadData();
    void this.metrica.event('messages-list-modal');
    if (fromPush) void this.metrica.event('message-push-click');
  }
}
