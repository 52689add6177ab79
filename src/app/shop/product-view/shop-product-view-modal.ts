import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  type OnInit,
  signal,
} from '@angular/core';
import { AlertService } from '../../core/alerts';
import { AuthService } from '../../core/identity';
import { injectSheet } from '../../core/modals';
import type { CartKitGroup, CartModifiers, CartProductRecord } from '../../core/order-records';
import { LibraryFunctionService, ProductInfoStateService } from '../../core/product';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { type KitChoice, kitGroupsOf, toCartKit } from '../../order/choices';
import { isOnSale } from '../../order/gate';
import { CartStore } from '../../order/params';
import { ShopSettingsStore } from '../../order/settings';
import { MetricaService } from '../../shell/analytics';
import { trackVisit } from '../../shell/events';
import { ProductInfoSkeletonComponent } from '../../ui/product-info-skeleton';
import { SheetComponent } from '../../ui/sheet';
import { ShopBadgeComponent } from '../../ui/shop-badge';
import { ShopProductKitComponent } from '../kits/shop-product-kit-component';
import { ShopProductModifiersComponent } from '../modifiers/shop-product-modifiers-component';
import { CheckoutBarComponent } from './checkout-bar-component';
import { ProductToCartService } from './product-to-cart-service';
import { RelatedRecommendationComponent } from './related-recommendation-component';
import { ShopProductInfoComponent } from './shop-product-info-component';

/** One product, to look at and to put into the cart. For an item of a combo it only asks for the modifiers. */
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
    VarTextPipe,
  ],
  templateUrl: './shop-product-view-modal.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopProductViewModal implements OnInit {
  readonly product = input<CartProductRecord & { comboModifiers?: CartKitGroup['modifiers'] }>();
  /** Opened from outside the shop: the product may be named by its id, and the cart button enters the shop first. */
  readonly fromMainRecommendation = input<boolean>();
  readonly productId = input<string>();
  readonly showCaseId = input<string | null>();
  readonly fromCart = input(false);
  /** The product is the item of this group of this combo. */
  readonly fromKit = input(false);
  readonly comboProductId = input('');
  readonly groupId = input('');
  /** For the badge: the layout of the card that was tapped, and whether it shows none. */
  readonly viewType = input<string>();
  readonly hideProduct = input<boolean>();

  private readonly sheet = injectSheet<'ShopProductViewModal'>();
  private readonly alerts = inject(AlertService);
  private readonly auth = inject(AuthService);
  private readonly texts = inject(VariablesStateService);
  private readonly metrica = inject(MetricaService);
  private readonly products = inject(LibraryFunctionService);
  private readonly productInfo = inject(ProductInfoStateService);
  private readonly toCart = inject(ProductToCartService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly shop = inject(ShopSettingsStore);
  protected readonly isOnSale = isOnSale;

  /** Nothing while the product is looked up. */
  protected readonly shown = signal<CartProductRecord | undefined>(undefined);
  protected readonly selectedModifiers = signal<CartModifiers>({});
  protected readonly selectedKitGroups = signal<KitChoice>({});
  protected readonly kit = computed(() =>
    kitGroupsOf(this.shown() ?? {}).length ? toCartKit(this.selectedKitGroups()) : undefined,
  );
  private isGoingToCart = false;

  constructor() {
    // A guest who has only looked at a product of another brand goes on with the order as it was.
    const cartStore = inject(CartStore);
    this.destroyRef.onDestroy(() => cartStore.forgetOtherShowCase());
  }

  ngOnInit(): void {
    const product = this.product();
    if (product) this.show(product);
    else void this.lookUp();
  }

  protected async goToCart(product: CartProductRecord, count: number): Promise<void> {
    if (this.isGoingToCart) return;
    this.isGoingToCart = true;
    const chosen = { product, count, modifiers: this.selectedModifiers(), kit: this.kit() };
    try {
      if (await this.toCart.put(chosen, !!this.fromMainRecommendation())) await this.sheet.close();
    } finally {
      this.isGoingToCart = false;
    }
  }

  protected closeModalForKit(): void {
    void this.sheet.close(this.selectedModifiers());
  }

  private async lookUp(): Promise<void> {
    const found = this.fromMainRecommendation()
      ? await this.products.getProductFromProductId(
          this.destroyRef,
          this.productId() ?? '',
          this.showCaseId() ?? '',
        )
      : undefined;
    if (found) return this.show(found);
    if (found === undefined) await this.alerts.error(this.texts.getVariable('shop.product.notFoundError'));
    await this.sheet.close();
  }

  private show(product: CartProductRecord): void {
    this.shown.set(product);
    void this.metrica.openProductCard(product.id, product.name);
    if (!this.auth.isLogged() || this.fromKit()) return;
    // A failure has been shown to the guest, and the sheet serves without them.
    this.productInfo.fetchRecommendation(product.id, this.destroyRef).catch(() => undefined);
  }
}
