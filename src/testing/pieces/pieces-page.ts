import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ModalCtrlService } from '../../app/core/modals';
import { ButtonsToggleComponent } from '../../app/ui/buttons-toggle';
import { PageComponent } from '../../app/ui/page';
import { QuantityIncrementerComponent } from '../../app/ui/quantity';

@Component({
  selector: 'app-pieces',
  imports: [ButtonsToggleComponent, PageComponent, QuantityIncrementerComponent],
  templateUrl: './pieces-page.html',
  styles: `
    .board {
      display: grid;
      gap: var(--s3);
    }
    .line {
      display: flex;
      align-items: center;
      flex-wrap: wrap;
      gap: var(--s3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PiecesPage {
  protected readonly modals = inject(ModalCtrlService);
  protected readonly state = inject(Router).url.split('/')[1];
  protected readonly quantity = signal(0);
  protected readonly views = [
    { value: 'map', icon: 'location-outline', name: 'На карте' },
    { value: 'info', icon: 'list-outline', name: 'Списком' },
  ];
  protected readonly reload = () => new Promise((resolve) => setTimeout(resolve, 1500));

  protected openSheet(): void {
    void this.modals.openModal('Sheet', { cssClass: 'large-height' });
  }
}
