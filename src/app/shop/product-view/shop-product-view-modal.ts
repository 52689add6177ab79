import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  type OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { AlertService } from '../../core/alerts';
import { AuthService } from '../../core/identity';
import { answerOf, injectSheet, ModalCtrlService } from '../../core/modals';
import type { CartKitGroup, CartModifiers, CartProductRecord } from '../../core/order-records';
import { LibraryFunctionService, ProductInfoStateService } from '../../core/product';
import type { ServerProduct } from '../../core/server';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { type KitChoice, kitGroupsOf, missingChoice, offeredModifiers, toCartKit } from '../../order/choices';
import { isOnSale, RecommendedProducts } from '../../order/gate';
import { CartStore } from '../../order/params';
import { MetricaService } from '../../shell/analytics';
import { trackVisit } from '../../shell/events';
import { ProductInfoSkeletonComponent } from '../../ui/product-info-skeleton';
import { SheetComponent } from '../../ui/sheet';
import { ShopBadgeComponent } from '../../ui/shop-badge';
import { TapPauseDirective } from '../../ui/tap-pause';
import { ShopProductKitComponent } from '../kits/shop-product-kit-component';
import { ShopProductModifiersComponent } from '../modifiers/shop-product-modifiers-component';
import { CheckoutBarComponent } from './checkout-bar-component';
import { ProductToCartService } from './product-to-cart-service';
import { RelatedRecommendationComponent } from './related-recommendation-component';
import { ShopProductInfoComponent } from './shop-product-info-component';

/**
 * One product, to look at and to put into the cart. What goes well with it opens in a second sheet of this kind. For an
 * item of a combo it only asks for the modifiers.
 */
@trackVisit('shop-product-view-modal')
@Component({
  selector: 'app-shop-product-view-modal',
  imports: [
    CheckoutBarComponent,
    ProductInfoSkeletonComponent,
    RelatedRecommendationComponent,
    SheetComponent,
    ShopBadgeComponent,
    ShopProductInfoComponent,
    ShopProductKitComponent,
    ShopProductModifiersComponent,
    TapPauseDirective,
    VarTextPipe,
  ],
  templateUrl: './shop-product-view-modal.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopProductViewModal implements OnInit {
  readonly product = input<CartProductRecord & { comboModifiers?: CartKitGroup['modifiers'] }>();
  /** In place of the product, which is looked up then. */
  readonly productId = input<string>();
  readonly showCaseId = input<string | null>();
  /** Opened from outside the shop, which the cart button enters first. */
  readonly fromMainRecommendation = input<boolean>();
  /** The id of the product in the sheet below, with which this one goes well. */
  readonly relatedTo = input<string>();
  readonly fromCart = input(false);
  /** The product is the item of this group of this combo. */
  readonly fromKit = input(false);
  readonly comboProductId = input('');
  readonly groupId = input('');
  /** For the badge: the layout of the card that was tapped, and whether it shows none. */
  readonly viewType = input<string>();
  readonly hideProduct = input<boolean>();

  private readonly sheet = injectSheet<'ShopProductViewModal' | 'RelatedProductModal'>();
  private readonly modals = inject(ModalCtrlService);
  private readonly alerts = inject(AlertService);
  private readonly auth = inject(AuthService);
  protected readonly cartStore = inject(CartStore);
  private readonly texts = inject(VariablesStateService);
  private readonly metrica = inject(MetricaService);
  private readonly products = inject(LibraryFunctionService);
  private readonly productInfo = inject(ProductInfoStateService);
  private readonly recommended = inject(RecommendedProducts);
  private readonly toCart = inject(ProductToCartService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly isOnSale = isOnSale;

  private readonly frame = viewChild.required(SheetComponent);
  /** The product, or none while it is looked up. As a list, because the next one is drawn anew, with its own modifiers. */
  protected readonly shown = signal<[] | [CartProductRecord]>([]);
  protected readonly modifiers = signal<CartModifiers>({});
  protected readonly kitGroups = signal<KitChoice>({});
  protected readonly kit = computed(() =>
    kitGroupsOf(this.shown()[0] ?? {}).length ? toCartKit(this.kitGroups()) : undefined,
  );
  /** What the guest has put into the cart from the row of what goes well with it. */
  protected readonly added = signal<CartProductRecord | undefined>(undefined);
  private isGoingToCart = false;

  constructor() {
    // A guest who has only looked at a product of another brand goes on with the order as it was.
    this.destroyRef.onDestroy(() => {
      if (!this.relatedTo()) this.cartStore.forgetOtherShowCase();
    });
  }

  ngOnInit(): void {
    const product = this.product();
    if (product) this.show(product);
    else void this.find(this.productId() ?? '');
  }

  protected async goToCart(product: CartProductRecord, count: number): Promise<void> {
    if (this.isGoingToCart) return;
    this.isGoingToCart = true;
    const chosen = { product, count, modifiers: this.modifiers(), kit: this.kit() };
    try {
      if (!(await this.hasAllChoices(product))) return;
      if (!(await this.toCart.put(chosen, !!this.fromMainRecommendation()))) return;
      await this.sheet.close(this.relatedTo() ? product : undefined);
    } finally {
      this.isGoingToCart = false;
    }
  }

  /** The first sheet opens a second one. That shows the next product in place of the last, or leads back to the first. */
  protected async showRelated(productId: string): Promise<void> {
    const first = this.relatedTo();
    if (this.isGoingToCart) return; // the sheet is about to close
    if (productId === first) return this.sheet.close();
    if (first) {
      this.shown.set([]);
      void this.frame().beginAnew();
      return this.find(productId);
    }
    const inputs = { productId, relatedTo: this.shown()[0]?.id ?? '' };
    const answer = answerOf(
      await this.modals.openModal('RelatedProductModal', { cssClass: 'auto-height' }, inputs),
    );
    if (answer === 'isActionAndCloseModals') return this.sheet.close();
    if (answer) this.added.set(answer);
  }

  protected async closeModalForKit(product?: CartProductRecord): Promise<void> {
    if (!product || (await this.hasAllChoices(product))) await this.sheet.close(this.modifiers());
  }

  /** With one sauce of two the server refuses the order, or the kitchen has to guess. */
  private async hasAllChoices(product: CartProductRecord): Promise<boolean> {
    const missing = !product.is_promotional && missingChoice(offeredModifiers(product), this.modifiers());
    if (!missing) return true;
    await this.alerts.alert('', `${missing.name || 'Добавки'}: выберите ещё ${missing.count}`);
    return false;
  }

  private async find(productId: string): Promise<void> {
    const { destroyRef, products } = this;
    const found = await (this.relatedTo()
      ? this.findRelated(productId)
      : products.getProductFromProductId(destroyRef, productId, this.showCaseId() ?? ''));
    if (destroyRef.destroyed) return;
    if (found) return this.show(found);
    if (found === undefined) await this.alerts.error(this.texts.getVariable('shop.product.notFoundError'));
    await this.sheet.close();
  }

  /** Where a tap on its price finds it, too. Null when the menu can't be had: the guest has been told. */
  private async findRelated(productId: string): Promise<ServerProduct | null | undefined> {
    const menu = await this.recommended.loadMenu();
    return menu ? menu.find(({ id }) => id === productId) : null;
  }

  private show(product: CartProductRecord): void {
    this.shown.set([product]);
    void this.metrica.openProductCard(product.id, product.name);
    if (!this.auth.isLogged() || this.fromKit()) return;
    // A failure has been shown to the guest, and the sheet serves without them.
    this.productInfo.fetchRecommendation(product.id, this.destroyRef).catch(() => undefined);
  }
}
