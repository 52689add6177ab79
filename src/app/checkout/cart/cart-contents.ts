import { computed, DestroyRef, effect, inject, Injectable, untracked } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import { OrderStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import {
  CartStateService,
  CartStore,
  NO_CUTLERY,
  OrderCartStateService,
  OrderParamsUserInfoStateService,
} from '../../order/params';
import { PopoverCtrlService, RegDeskPopoverTemplateClearCartComponent } from '../../order/popovers';
import { type Present, PresentService } from '../../order/presents';
import { ShopCartService } from '../../order/shop-cart';
import { isGoods, withoutPresents, withoutPriceOfPresents } from '../cart-lines/cart-rows';
import { ShopCartUtilsService } from '../cart-lines/shop-cart-utils-service';
import { prepareServices } from '../sums/service-lines';

/** The cart sorted into goods, presents and charges, and the ways to take things out. It lives with the cart page. */
@Injectable()
export class CartContents {
  private readonly destroyRef = inject(DestroyRef);
  private readonly alerts = inject(AlertService);
  private readonly nav = inject(NavService);
  private readonly popovers = inject(PopoverCtrlService);
  private readonly texts = inject(VariablesStateService);
  private readonly orderState = inject(OrderStateService);
  private readonly cart = inject(ShopCartService);
  private readonly cartState = inject(CartStateService);
  private readonly cartStore = inject(CartStore);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly userInfo = inject(OrderParamsUserInfoStateService);
  private readonly presentService = inject(PresentService);
  private readonly utils = inject(ShopCartUtilsService);

  /** Every row, with all its units. */
  readonly items = computed(() => this.cart.prepareItemsForCart());
  readonly presents = computed(() => this.presentService.presentsOfOrder);
  /** The same where presents have no rows of their own. */
  readonly rowsAtTable = computed(() =>
    withoutPriceOfPresents(this.items().filter(isGoods), this.presents()),
  );
  /** The goods that are paid for. */
  readonly goods = computed(() => withoutPresents(this.items().filter(isGoods), this.presents()));
  readonly services = computed(() => prepareServices(this.orderCart.products));
  /** Charges alone are no cart. */
  readonly isCartEmpty = computed(() => !this.items().some(isGoods));

  constructor() {
    effect(() => {
      if (this.isCartEmpty()) untracked(() => this.quietClearCart());
    });
  }

  /**
   * Not one that a promo code has brought. Nor one whose product is bought as well: the server gives the present as long
   * as a unit is left, so a paid one would go.
   */
  isRemovable({ id, external_id }: Present): boolean {
    const isBought = this.goods().some(
      ({ product }) => !product.is_promotional && product.external_id === external_id,
    );
    return !isBought && this.cart.countProduct(id) > 0;
  }

  async openPresentModal(): Promise<void> {
    await this.nav.openModal('ProfilePresentModal', { cssClass: 'medium-height' });
    await this.presentService.loadForCart(); // the sheet has left those in the cart out of the list
  }

  async removePresent(present: Present): Promise<void> {
    const isConfirmed = await this.alerts.confirm({
      header: this.texts.getVariable('showCartPage.deleteGiftMessage'),
      noText: this.texts.getVariable('global.cancelLabel'),
      yesText: this.texts.getVariable('global.deleteLabel'),
    });
    if (isConfirmed) await this.utils.removePresent(present, this.destroyRef);
  }

  async clearCart(): Promise<void> {
    if (!(await this.askToClear())) return;
    this.cartStore.clearSpent(); // the next order may be tomorrow's
    this.quietClearCart();
  }

  private async askToClear(): Promise<boolean | undefined> {
    if (this.orderState.getIsMobileOrderActive()) {
      return (await this.popovers.createPopover(RegDeskPopoverTemplateClearCartComponent)).data === true;
    }
    return this.alerts.confirm({
      message: this.texts.getVariable('showCartPage.clearCartMessage'),
      noText: this.texts.getVariable('global.cancelLabel'),
      yesText: this.texts.getVariable('global.clearLabel'),
    });
  }

  /** What belongs to the products goes with them; how and where the order is taken stays. */
  private quietClearCart(): void {
    this.orderCart.clearPromoPurchases();
    this.cartState.setWriteOffBonus(0);
    this.cartState.setPromocode('');
    this.userInfo.setPersons(1);
    this.userInfo.setCutlery(NO_CUTLERY);
    if (Object.keys(this.orderCart.products).length) this.cart.clearProducts();
  }
}
