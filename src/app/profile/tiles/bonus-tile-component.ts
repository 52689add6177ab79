import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ModalCtrlService } from '../../core/modals';
import { ProfileTextPipe } from '../look/profile-text-pipe';
import { ProfileStateService } from '../page/profile-state-service';
import { TileComponent } from './tile-component';

/** The balance; it leads to the list of what was earned and spent. */
@Component({
  selector: 'app-bonus-tile',
  imports: [ProfileTextPipe, TileComponent],
  template: `
    <button appTile arrow class="accent" icon="app-icon-coins" (click)="openBonusModal()">
      <span>{{ 'profile.balance.bonusesTitle' | profile_text }}</span>
      <b [style.--digits]="balance().length">{{ balance() }}</b>
    </button>
  `,
  styles: `
    :host {
      display: grid;
    }
    /* a long number shrinks to the tile's width */
    b {
      font-size: min(var(--t5) / 2, 150cqi / var(--digits));
      line-height: 0.92;
      font-weight: var(--w-loud);
      letter-spacing: -0.03em;
      white-space: nowrap;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BonusTileComponent {
  private readonly modals = inject(ModalCtrlService);
  private readonly state = inject(ProfileStateService);
  private readonly balanceTotal = computed(() => this.state.data?.balance_total ?? 0);
  protected readonly balance = computed(() => String(this.balanceTotal()));

  protected async openBonusModal(): Promise<void> {
    const balanceTotal = this.balanceTotal();
    await this.modals.openModal('ProfileBonusModalComponent', { cssClass: 'auto-height' }, { balanceTotal });
  }
}
