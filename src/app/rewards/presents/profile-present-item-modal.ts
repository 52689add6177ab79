/*
 * Shows one present and lets the buyer put it into the cart, take it out again, or look up the
 * places that give it. The channel of the present decides which of these ways are offered. The
 * product put into the cart is remembered, which both blocks a second adding and tells
 * removeFromCart what to remove. The ways that leave for another page first close the sheet with
 * true, and the list of presents beneath takes this as a sign to close as well.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { ImageService } from '../../core/images';
import { injectSheet } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { NavigationActionCode } from '../../core/platform';
import { LibraryFunctionService } from '../../core/product';
import { VarTextPipe } from '../../core/texts';
import type { AddCartItem } from '../../order/cart';
import { ProductGate } from '../../order/gate';
import { CartStore } from '../../order/params';
import { AT_THE_TILL_ONLY, type Present, PresentService } from '../../order/presents';
import { ShopCartService } from '../../order/shop-cart';
import { NavigationActionService } from '../../shell/actions';
import { trackVisit } from '../../shell/events';
import { DatexPipe } from '../../ui/dates';
import { SheetComponent } from '../../ui/sheet';
import { TapPauseDirective } from '../../ui/tap-pause';

/**
 * A present with this channel passes isGiven for whichever channel is asked, so it can be offered
 * both online and at the till.
 */
const ANYWHERE = 0;
const IN_THE_CART_ONLY = 1;
const PICTURE = { width: 360, height: 360, coefficient: 2 };

/** One present: where and until when it is given, and the ways to take it. */
@trackVisit('profile-present-item-modal')
@Component({
  selector: 'app-profile-present-item-modal',
  imports: [DatexPipe, SheetComponent, TapPauseDirective, VarTextPipe],
  templateUrl: './profile-present-item-modal.html',
  styles: `
    .row {
      gap: var(--s4);
      padding: 0;
      min-height: 0;
      font-size: var(--t3);
      line-height: var(--l3);
      overflow-wrap: anywhere;
    }
    .pic {
      flex: none;
      width: 112px;
    }
    /* leaves room for the day until which the present holds */
    @media (height < 700px) {
      .pic {
        width: 64px;
        border-radius: var(--r2);
      }
      .row {
        font-size: var(--t2);
        line-height: var(--l2);
      }
    }
    h3 {
      margin-top: var(--s4);
    }
    .card {
      margin-bottom: var(--s3);
    }
    .link {
      min-height: var(--touch);
      text-decoration: underline;
    }
    .buttons {
      display: flex;
      gap: var(--s2);
      margin-bottom: var(--s2);
    }
    .buttons > * {
      flex: 1;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfilePresentItemModal {
  readonly present = input.required<Present>();

  private readonly actions = inject(NavigationActionService);
  private readonly cart = inject(ShopCartService);
  private readonly cartStore = inject(CartStore);
  private readonly destroyRef = inject(DestroyRef);
  private readonly gate = inject(ProductGate);
  private readonly images = inject(ImageService);
  private readonly nav = inject(NavService);
  private readonly presents = inject(PresentService);
  private readonly products = inject(LibraryFunctionService);
  protected readonly sheet = injectSheet<'ProfilePresentItemModal'>();

  /** What this sheet has put into the cart. */
  private comparedProduct?: AddCartItem['product'];
  /**
   * A successful adding moves this to 'cart', and a removal brings it back to 'details'.
   */
  protected readonly panel = signal<'details' | 'take' | 'cart'>('details');
  protected readonly isAdding = signal(false);
  protected readonly picture = computed(() => {
    // Only the first picture is used; a present without pictures leaves this undefined, and
    // nothing is resized.
    const [url] = this.present().images_url;
    return url && this.images.resizeCover({ url, ...PICTURE });
  });
  protected readonly isOnlineRealization = computed(
    () => this.cartStore.isForSale && this.isGiven(IN_THE_CART_ONLY),
  );
  protected readonly isOfflineRealization = computed(() => this.isGiven(AT_THE_TILL_ONLY));

  protected async addToCart(): Promise<void> {
    // The first condition stops a second tap while the adding still runs, the second one stops it
    // after the present is in the cart.
    if (this.isAdding() || this.comparedProduct) return;
    this.isAdding.set(true);
    try {
      const found = await this.products.getProductFromProductId(this.destroyRef, this.present().id);
      // The sheet may have been closed during the lookup, and then nothing may land in the cart
      // any more.
      if (!found || this.destroyRef.destroyed) return;
      // By the external id the presents know what is in the cart.
      const product = { ...this.products.getProduct(found).product, external_id: found.external_id };
      // When the gate refuses, the panel stays and no product is remembered, so the buyer can try
      // again.
      if (!(await this.gate.put({ product }, { isPresent: true }))) return;
      // Kept as the very object that went through the gate, external id included, so the removal
      // names the same product.
      this.comparedProduct = product;
      this.panel.set('cart');
    } finally {
      // Runs after the early returns and after an error too, otherwise the sheet would stay busy
      // for good.
      this.isAdding.set(false);
    }
  }

  protected removeFromCart(): void {
    // Without a remembered product this step is skipped and the sheet merely returns to the
    // details.
    if (this.comparedProduct) this.cart.removeItem(this.comparedProduct);
    this.comparedProduct = undefined;
    this.panel.set('details');
  }

  protected async goToCart(): Promise<void> {
    // Started first and not awaited, so the recalculation is under way while the sheet closes and
    // the cart opens.
    void this.cart.remoteCalcCart();
    await this.sheet.close(true);
    this.actions.doAction({ action: NavigationActionCode.CART, action_param: '' });
  }

  protected async goToAddresses(): Promise<void> {
    // Must come before the page opens, because salePointList takes no arguments and the choice of
    // points travels through the shared service.
    this.presents.setSalePointsForPresent(this.present());
    await this.sheet.close(true);
    await this.nav.salePointList();
  }

  private isGiven(channel: number): boolean {
    return [ANYWHERE, channel].includes(this.present().realization_channel);
  }
}
