import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { Router } from '@angular/router';
import { CELVARO_DEPOSIT_CATEGORY } from '../../../deployment/brands';
import { AlertService } from '../../core/alerts';
import { AuthService } from '../../core/identity';
import { lookAgain } from '../../core/look-again';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import { AppSettingsStateService, OrderStateService } from '../../core/store';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { CartStateService, CartStore, OrderCartStateService } from '../../order/params';
import { OrderParamsButtonComponent } from '../../order/params-button';
import { PresentService } from '../../order/presents';
import { ShopSettingsStore } from '../../order/settings';
import { ShopCartService } from '../../order/shop-cart';
import { MobileOrderService } from '../../order/table';
import { RegisteredDeskButtonsComponent } from '../../order/table-buttons';
import { EcomGoalCode, WexorService } from '../../shell/events';
import { PageComponent } from '../../ui/page';
import { StrayTaps } from '../../ui/tap-pause';
import { BonusWriteOffComponent } from '../bonuses/bonus-write-off-component';
import { PromoCodeComponent } from '../bonuses/promo-code-component';
import { CartLinesComponent } from '../cart-lines/cart-lines-component';
import { CartPresentComponent } from '../cart-lines/cart-present-component';
import { CartRecommendations } from '../recommendations/cart-recommendations';
import { CartRecommendationsComponent } from '../recommendations/cart-recommendations-component';
import { CartNoticesComponent } from '../sums/cart-notices-component';
import { CartTotalsComponent } from '../sums/cart-totals-component';
import { CheckoutFooterComponent } from '../sums/checkout-footer-component';
import { MoneyPipe } from '../sums/money-pipe';
import { RegisteredDeskCartComponent } from '../table-cart/registered-desk-cart-component';
import { CartContents } from './cart-contents';
import { CartCutleryComponent } from './cart-cutlery-component';

const ORDER_PAGE = '/shop/order';

/** The cart as the server has priced it, with all that may still be changed about it. At a table, the table's cart. */
@Component({
  selector: 'app-shop-cart',
  imports: [
    BonusWriteOffComponent,
    CartCutleryComponent,
    CartLinesComponent,
    CartNoticesComponent,
    CartPresentComponent,
    CartRecommendationsComponent,
    CartTotalsComponent,
    CheckoutFooterComponent,
    MoneyPipe,
    NgTemplateOutlet,
    OrderParamsButtonComponent,
    PageComponent,
    PromoCodeComponent,
    RegisteredDeskButtonsComponent,
    RegisteredDeskCartComponent,
    VarTextPipe,
  ],
  providers: [CartContents, CartRecommendations],
  templateUrl: './shop-cart-component.html',
  styleUrls: ['./shop-cart-component.css', '../sums/pending.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopCartComponent {
  private readonly router = inject(Router);
  private readonly alerts = inject(AlertService);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(NavService);
  private readonly texts = inject(VariablesStateService);
  private readonly orderState = inject(OrderStateService);
  private readonly cart = inject(ShopCartService);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly mobileOrder = inject(MobileOrderService);
  private readonly presents = inject(PresentService);
  private readonly recommendations = inject(CartRecommendations);
  protected readonly org = inject(OrgService);
  protected readonly appSettings = inject(AppSettingsStateService);
  protected readonly shop = inject(ShopSettingsStore);
  protected readonly cartState = inject(CartStateService);
  protected readonly cartStore = inject(CartStore);
  protected readonly contents = inject(CartContents);

  private readonly page = viewChild.required(PageComponent);
  private readonly promoCode = viewChild(PromoCodeComponent);
  private readonly bonuses = viewChild(BonusWriteOffComponent);
  private readonly bonusFields = viewChild<ElementRef<HTMLElement>>('bonusFields');
  protected readonly strayTaps = inject(StrayTaps);
  /** What the order button has applied is read before the order goes on. */
  protected readonly hasSubmittedTyped = signal(false);
  protected readonly hasAsked = signal(false);
  protected readonly table = computed(() => this.orderState.table);
  /** What is ordered joins the order that is open at the table. */
  protected readonly isTableCart = computed(() => !!this.table()?.isAddOrderAllow);
  protected readonly heading = computed(() => {
    const table = this.table();
    if (!table) return { title: this.texts.getVariable('shop.cart.header.title'), subtitle: '' };
    const title = table.physicalSalePoint?.name;
    return title && table.deskTitle ? { title, subtitle: table.deskTitle } : { title: '', subtitle: '' };
  });

  constructor() {
    void this.cartStore.updateOrderTime();
    lookAgain(() => this.cart.priceAgain(), { comesWithPage: true });
    const wexor = inject(WexorService);
    afterNextRender(() => wexor.getEvents().goal(EcomGoalCode.VisitCartPage));
  }

  /** Also on the way back from the order page, where type, place or time may have changed. */
  ionViewWillEnter(): void {
    this.hasSubmittedTyped.set(false);
    this.startLoadingCart();
  }

  protected startLoadingCart(): void {
    void this.presents.loadForCart(); // their list may have been lost together with the prices
    if (!this.isTableCart()) this.recommendations.renew();
    void this.cart.remoteCalcCart(true);
    this.hasAsked.set(true);
  }

  protected async goToShopCartOrder(): Promise<void> {
    if (!(await this.mobileOrder.isAllowToPay())) return;
    if (this.promoCode()?.isTyped || this.bonuses()?.isTyped) await this.submitTyped();
    else if (this.orderCart.sum <= 0)
      await this.alerts.error(this.texts.getVariable('showCartPage.error.zeroOrderSum'));
    else if (await this.auth.suggestLoginIfUnlogged()) await this.nav.shopOrder();
  }

  /** The guest forgot to press "apply": what was typed counts, and its outcome is read before the order goes on. */
  private async submitTyped(): Promise<void> {
    this.bonusFields()?.nativeElement.scrollIntoView({ block: 'center' });
    if (this.promoCode()?.isTyped) await this.promoCode()?.editPromocode();
    await this.bonuses()?.editBonuses();
    this.hasSubmittedTyped.set(true);
    this.strayTaps.start();
  }

  /** Leaves an empty cart. A guest who has come from the order page must not be led back to it. */
  protected async goBack(): Promise<void> {
    const previousRoute = this.router.lastSuccessfulNavigation()?.previousNavigation?.finalUrl?.toString();
    if (previousRoute !== ORDER_PAGE) await this.page().goBack();
    else if (this.org.isCelvaro) await this.nav.shopProductList(CELVARO_DEPOSIT_CATEGORY);
    else await this.nav.shop();
  }
}
