import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ModalCtrlService } from '../../core/modals';
import { ProfileTextPipe } from '../look/profile-text-pipe';
import { ProfileStateService } from '../page/profile-state-service';
import { createGroupsList } from '../status/ladder';
import { ProfileStatusService } from '../status/profile-status-service';
import { TileComponent } from './tile-component';

const SHORT_NAME = 10;

/** The buyer's loyalty group and how far up the ladder it is. */
@Component({
  selector: 'app-status-tile',
  imports: [ProfileTextPipe, TileComponent],
  template: `
    @let hasLadder = !!groupsList().length;
    <button
      appTile
      icon="app-icon-raiting"
      [arrow]="hasLadder"
      [disabled]="!hasLadder"
      (click)="openStatusModal()"
    >
      <span>{{ 'profile.balance.statusLabel' | profile_text }}</span>
      <b [style.--letters]="lettersInLine()">{{ currentGroup() }}</b>
      @if (hasLadder) {
        <span class="progress"><span [style.width.%]="percent()"></span></span>
        <span class="small second">
          {{ 'profile.balance.nextStatusLabel' | profile_text }}
          @for (line of nextGroupLeftovers(); track $index) {
            <br />{{ line }}
          }
        </span>
      }
    </button>
  `,
  styles: `
    :host {
      display: grid;
    }
    b {
      font-size: clamp(var(--t2), 160cqi / var(--letters), var(--t4));
      line-height: 1.14;
      letter-spacing: -0.03em;
    }
    .progress {
      display: flex;
      width: 100%;
      height: 6px;
      margin: var(--s1) 0;
      border-radius: 3px;
      background: var(--page);
    }
    .progress span {
      border-radius: inherit;
      background: var(--accent);
      box-shadow: inset 0 0 0 1px var(--ui-accent-edge);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StatusTileComponent {
  readonly currentGroup = input.required<string>();

  private readonly modals = inject(ModalCtrlService);
  private readonly state = inject(ProfileStateService);
  private readonly status = inject(ProfileStatusService);
  private readonly statusData = computed(
    () => this.state.mainPageData.client_group_transition_leftover ?? {},
  );

  protected readonly groupsList = computed(() => createGroupsList(this.statusData(), this.currentGroup()));
  protected readonly nextGroupLeftovers = computed(() => this.status.nextGroupLeftovers(this.statusData()));
  protected readonly percent = computed(
    () => (100 * (this.groupsList().findIndex(({ isCurrent }) => isCurrent) + 1)) / this.groupsList().length,
  );
  /** A short name stays on one line; of a longer one no word is broken. */
  protected readonly lettersInLine = computed(() => {
    const name = this.currentGroup();
    return Math.max(Math.min(name.length, SHORT_NAME), ...name.split(' ').map(({ length }) => length));
  });

  protected async openStatusModal(): Promise<void> {
    await this.modals.openModal(
      'ProfileStatusModal',
      { cssClass: 'auto-height' },
      {
        statusData: this.statusData(),
        statusDataInfo: () => this.state.statusData,
        currentGroup: this.currentGroup(),
      },
    );
  }
}
