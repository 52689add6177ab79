import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { injectSheet } from '../../core/modals';
import { CacheStateService } from '../../core/start';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { MainMenuService } from '../../shell/menus';
import { SheetComponent } from '../../ui/sheet';
import { ChooseAddressService } from '../addresses/choose-address-service';
import { CartStore } from '../params/cart-store';
import { OrderCartStateService } from '../params/order-cart-state-service';
import type { City } from '../settings/shop-settings';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';

/** The sheet in which the guest of a shop that works in several cities chooses one. */
@trackVisit('cities-list-modal')
@Component({
  selector: 'app-cities-list-page',
  imports: [SheetComponent, VarTextPipe],
  template: `
    <app-sheet [title]="list().length ? ('modal.citiesList.title' | var_text) : ''">
      <div role="radiogroup" [attr.aria-label]="'modal.citiesList.title' | var_text">
        @for (city of list(); track city.id) {
          <button
            type="button"
            role="radio"
            class="choice"
            [attr.aria-checked]="isCityChoosen(city)"
            (click)="markCity(city)"
          >
            {{ city.name }}
          </button>
        }
      </div>
      <button
        footer
        type="button"
        id="cities-choose-city"
        class="button main"
        [disabled]="isDisabled()"
        (click)="chooseCity()"
      >
        {{ 'global.selectLabel' | var_text }}
      </button>
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CitiesListPage {
  private readonly alerts = inject(AlertService);
  private readonly texts = inject(VariablesStateService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly addresses = inject(ChooseAddressService);
  private readonly cart = inject(CartStore);
  private readonly cache = inject(CacheStateService);
  private readonly menus = inject(MainMenuService);
  private readonly sheet = injectSheet();

  readonly list = computed(() => this.shop.cities);
  readonly cityId = signal(this.place.cityId);
  private readonly isChanging = signal(false);
  readonly isDisabled = computed(() => !this.cityId() || this.isChanging());

  markCity(city: City): void {
    this.cityId.set(city.id);
  }

  isCityChoosen(city: City): boolean {
    return city.id === this.cityId();
  }

  async chooseCity(): Promise<void> {
    const cityId = this.cityId();
    if (this.isChanging()) return;
    this.isChanging.set(true);
    if (!cityId || (await this.changeCity(cityId))) await this.sheet.close();
    this.isChanging.set(false);
  }

  /** False when the guest wants to keep the cart, and so the old city. Choosing the same city again changes nothing. */
  private async changeCity(cityId: string): Promise<boolean> {
    // If one step fails, the others still run: the city has been chosen, and nothing of the last one may stay.
    const goOn = (error: unknown) => console.error(error);
    const former = this.place.cityId;
    const isOther = cityId !== former;
    if (former && isOther && !(await this.mayClearCart())) return false;
    if (isOther) {
      this.cache.clearCacheWhenCityChanged();
      this.addresses.forgetPlaces();
      if (former) this.cart.clear();
      else this.cart.clearTypeAndPlace();
    }
    await this.cart.setCityId(cityId).catch(goOn);
    if (isOther) await this.menus.callApiMainMenu(cityId, true).catch(goOn);
    return true;
  }

  private async mayClearCart(): Promise<boolean> {
    if (!Object.keys(this.orderCart.products).length) return true;
    const answer = await this.alerts.confirm({
      message: this.texts.getVariable('showCartPage.clearCartMessage'),
      noText: this.texts.getVariable('global.cancelLabel'),
      yesText: this.texts.getVariable('global.clearLabel'),
    });
    return answer === true;
  }
}
