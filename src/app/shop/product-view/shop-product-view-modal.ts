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
import type { ServerProduct } from '../../core/server';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { type KitChoice, kitGroupsOf, toCartKit } from '../../order/choices';
import { isOnSale, RecommendedProducts } from '../../order/gate';
import { CartStore } from '../../order/params';
import { ShopSettingsStore } from '../../order/settings';
import { MetricaService } from '../../shell/analytics';
import { trackVisit } from '../../shell/events';
import { ProductInfoSkeletonComponent } from '../../ui/product-info-skeleton';
import { SheetComponent } from '../../ui/sheet';
import { ShopBadgeComponent } from '../../ui/shop-badge';
import { TapPause } from '../../ui/tap-pause';
import { ShopProductKitComponent } from '../kits/shop-product-kit-component';
import { ShopProductModifiersComponent } from '../modifiers/shop-product-modifiers-component';
import { CheckoutBarComponent } from './checkout-bar-component';
import { ProductToCartService } from './product-to-cart-service';
import { RelatedRecommendationComponent } from './related-recommendation-component';
import { ShopProductInfoComponent } from './shop-product-info-component';

/** A product on show, and what the guest has chosen of it. */
class ProductLook {
  /** Nothing while it is looked up. */
  readonly product = signal<CartProductRecord | undefined>(undefined);
  readonly modifiers = signal<CartModifiers>({});
  readonly kitGroups = signal<KitChoice>({});
  readonly kit = computed(() =>
    kitGroupsOf(this.product() ?? {}).length ? toCartKit(this.kitGroups()) : undefined,
  );
  /** What the guest has put into the cart from the row below it. */
  readonly added = signal<CartProductRecord | undefined>(undefined);
}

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
  private readonly recommended = inject(RecommendedProducts);
  private readonly toCart = inject(ProductToCartService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly shop = inject(ShopSettingsStore);
  protected readonly isOnSale = isOnSale;

  private readonly first = new ProductLook();
  /** One that goes well with the first, and covers it until the guest goes back. */
  private readonly related = signal<ProductLook | undefined>(undefined);
  protected readonly looks = computed(() => {
    const related = this.related();
    return related ? [this.first, related] : [this.first];
  });
  protected readonly name = computed(() => this.looks().at(-1)?.product()?.name);
  protected readonly backAction = computed(() => {
    const related = this.related();
    return related && (() => this.leave(related));
  });
  private readonly tapPause = new TapPause();
  private isGoingToCart = false;

  constructor() {
    // A guest who has only looked at a product of another brand goes on with the order as it was.
    const cartStore = inject(CartStore);
    this.destroyRef.onDestroy(() => cartStore.forgetOtherShowCase());
  }

  ngOnInit(): void {
    const product = this.product();
    if (product) this.show(this.first, product);
    else void this.showFound(this.first, this.lookUp());
  }

  protected async goToCart(look: ProductLook, product: CartProductRecord, count: number): Promise<void> {
    if (this.isGoingToCart || this.tapPause.isRunning()) return;
    this.isGoingToCart = true;
    const chosen = { product, count, modifiers: look.modifiers(), kit: look.kit() };
    const entersShop = !!this.fromMainRecommendation() && look === this.first;
    try {
      if (!(await this.toCart.put(chosen, entersShop))) return;
      if (look !== this.first) {
        this.first.added.set(product);
        this.tapPause.start(); // the button of the first product comes into the place of the tapped one
      }
      await this.leave(look);
    } finally {
      this.isGoingToCart = false;
    }
  }

  /** The first product, which may go well with the one beside it, is shown as the guest has left it. */
  protected async showRelated(productId: string): Promise<void> {
    const isFirst = productId === this.first.product()?.id;
    this.related.set(isFirst ? undefined : new ProductLook());
    const look = this.related();
    if (look) await this.showFound(look, this.findRelated(productId));
  }

  protected closeModalForKit(): void {
    void this.sheet.close(this.first.modifiers());
  }

  private async leave(look: ProductLook): Promise<void> {
    if (look === this.first) return this.sheet.close();
    if (look === this.related()) this.related.set(undefined);
  }

  /** Null when the menu can't be had: the guest has been told. */
  private async lookUp(): Promise<ServerProduct | null | undefined> {
    if (!this.fromMainRecommendation()) return undefined;
    const [id, menu] = [this.productId() ?? '', this.showCaseId() ?? ''];
    return this.products.getProductFromProductId(this.destroyRef, id, menu);
  }

  /** Where a tap on its price finds it, too. */
  private async findRelated(productId: string): Promise<ServerProduct | null | undefined> {
    const menu = await this.recommended.loadMenu();
    return menu ? menu.find(({ id }) => id === productId) : null;
  }

  private async showFound(
    look: ProductLook,
    search: Promise<ServerProduct | null | undefined>,
  ): Promise<void> {
    const found = await search;
    if (!this.looks().includes(look)) return;
    if (found) return this.show(look, found);
    if (found === undefined) await this.alerts.error(this.texts.getVariable('shop.product.notFoundError'));
    await this.leave(look);
  }

  private show(look: ProductLook, product: CartProductRecord): void {
    look.product.set(product);
    void this.metrica.openProductCard(product.id, product.name);
    if (!this.auth.isLogged() || this.fromKit()) return;
    // A failure has been shown to the guest, and the sheet serves without them.
    this.productInfo.fetchRecommendation(product.id, this.destroyRef).catch(() => undefined);
  }
}
