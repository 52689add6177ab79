import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SheetComponent } from '../../app/ui/sheet';

@Component({
  selector: 'app-pieces-sheet',
  imports: [SheetComponent],
  template: `
    <app-sheet title="Капучино на двойном эспрессо">
      @for (row of rows.slice(0, lines()); track $index) {
        <p class="row">{{ row }}</p>
      }
      <button footer type="button" class="button main">В корзину за 390 ₽</button>
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PiecesSheet {
  readonly lines = input(20);
  protected readonly rows = Array<string>(20).fill('Плотная молочная пена и зёрна средней обжарки');
}
