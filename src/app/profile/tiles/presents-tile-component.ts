import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { lookAgain } from '../../core/look-again';
import { ModalCtrlService } from '../../core/modals';
import { VarTextPipe } from '../../core/texts';
import { PresentService } from '../../order/presents';
import { TileComponent } from './tile-component';

/** How many presents wait for the buyer; nothing without any. */
@Component({
  selector: 'app-presents-tile',
  imports: [TileComponent, VarTextPipe],
  template: `
    @if (presentsAmount(); as amount) {
      <button appTile arrow class="warm" icon="app-icon-gift" (click)="openPresentModal()">
        <b>{{ amount }} {{ 'profile.gifts.label' | var_text }}</b>
        <span class="small">{{ 'profile.gifts.takeGiftMessage' | var_text }}</span>
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
    }
  `,
  host: { '[style.display]': "presentsAmount() ? null : 'none'" },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PresentsTileComponent {
  private readonly modals = inject(ModalCtrlService);
  private readonly presents = inject(PresentService);
  protected readonly presentsAmount = computed(() => this.presents.localPresentList.length);

  constructor() {
    void this.presents.refresh();
    lookAgain(() => this.presents.refresh()); // they are also given at the till
  }

  protected async openPresentModal(): Promise<void> {
    const result = await this.modals.openModal('ProfilePresentModal', { cssClass: 'medium-height' });
    if (!result) await this.presents.refresh();
  }
}
