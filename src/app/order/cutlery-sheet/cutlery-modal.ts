import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { injectSheet } from '../../core/modals';
import type { Cutlery } from '../../core/order-records';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { QuantityIncrementerComponent } from '../../ui/quantity';
import { SheetComponent } from '../../ui/sheet';
import { OrderParamsUserInfoStateService } from '../params/order-params-user-info-state-service';
import { ShopCartService } from '../shop-cart/shop-cart-service';

/** What cutlery comes with the order. Closes with true once it is stored. */
@trackVisit('cutlery-modal')
@Component({
  selector: 'app-cutlery-modal',
  imports: [QuantityIncrementerComponent, SheetComponent, VarTextPipe],
  template: `
    <app-sheet icon="app-icon-fork" [title]="'modal.shop.cutleryTitle' | var_text">
      @for (piece of pieces; track piece) {
        <div class="row" [class.active]="currentCutlery()[piece]">
          <span class="mid">{{ label(piece) | var_text }}</span>
          <app-quantity-incrementer
            [label]="label(piece) | var_text"
            [max]="Infinity"
            [value]="currentCutlery()[piece]"
            (change)="setCount(piece, $event)"
          />
        </div>
      }
      <button footer type="button" class="button main" (click)="apply()">
        {{ 'global.applyLabel' | var_text }}
      </button>
    </app-sheet>
  `,
  styles: `
    .active {
      font-weight: var(--w-strong);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CutleryModal {
  private readonly cart = inject(ShopCartService);
  private readonly sheet = injectSheet<'CutleryModal'>();

  protected readonly Infinity = Infinity;
  protected readonly pieces = ['spoon', 'fork', 'knife', 'sticks'] as const;
  protected readonly currentCutlery = signal<Cutlery>({
    ...inject(OrderParamsUserInfoStateService).getCutlery(),
  });

  protected label(piece: keyof Cutlery): string {
    return `shop.cart.${piece === 'sticks' ? 'chopsticks' : piece}Label`;
  }

  protected setCount(piece: keyof Cutlery, count: number): void {
    this.currentCutlery.update((cutlery) => ({ ...cutlery, [piece]: count }));
  }

  protected async apply(): Promise<void> {
    this.cart.applyCutlery(this.currentCutlery());
    await this.sheet.close(true);
  }
}
