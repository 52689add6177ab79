import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { NavService } from '../../core/navigation';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { OrderParamsUserInfoStateService } from '../../order/params';
import { ShopSettingsStore } from '../../order/settings';
import { ShopCartService } from '../../order/shop-cart';
import { QuantityIncrementerComponent } from '../../ui/quantity';

const LABELS = [
  ['spoon', 'shop.cart.spoonLabel'],
  ['fork', 'shop.cart.forkLabel'],
  ['knife', 'shop.cart.knifeLabel'],
  ['sticks', 'shop.cart.chopsticksLabel'],
] as const;

/** For how many the order is, and what they eat it with; each where the shop asks for it. */
@Component({
  selector: 'app-cart-cutlery',
  imports: [QuantityIncrementerComponent, VarTextPipe],
  template: `
    @if (shop.is_persons_enabled) {
      @let persons = userInfo.getPersons();
      <div class="row">
        <span class="mid">{{ 'shop.cart.cutleryCountTitle' | var_text }}</span>
        <app-quantity-incrementer
          [label]="'shop.cart.cutleryCountTitle' | var_text"
          [value]="persons"
          [min]="1"
          [max]="persons + 1"
          [decrementDisabled]="persons <= 1"
          (increment)="cart.increasePersons()"
          (decrement)="cart.decreasePersons()"
        />
      </div>
    }
    @if (shop.is_cutlery_enabled) {
      <div class="row">
        <span class="mid">
          {{ 'shop.cart.cutleryTitle' | var_text }}
          @if (chosen()) {
            <span class="small second">{{ chosen() }}</span>
          }
        </span>
        <button type="button" class="button small-button" (click)="openCutlery()">
          {{ (chosen() ? 'shop.cart.changeCutleryLabel' : 'shop.cart.chooseCutleryLabel') | var_text }}
        </button>
      </div>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartCutleryComponent {
  private readonly nav = inject(NavService);
  private readonly texts = inject(VariablesStateService);
  protected readonly cart = inject(ShopCartService);
  protected readonly shop = inject(ShopSettingsStore);
  protected readonly userInfo = inject(OrderParamsUserInfoStateService);

  /** "Вилка - 2, Нож - 2" */
  protected readonly chosen = computed(() => {
    const cutlery = this.userInfo.getCutlery();
    return LABELS.filter(([kind]) => cutlery[kind] > 0)
      .map(([kind, label]) => `${this.texts.getVariable(label)} - ${cutlery[kind]}`)
      .join(', ');
  });

  protected async openCutlery(): Promise<void> {
    await this.nav.openModal('CutleryModal', { cssClass: 'auto-height' });
  }
}
