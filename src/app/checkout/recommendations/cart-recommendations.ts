import { computed, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { MenuTerms } from '../../core/menus';
import { NavService } from '../../core/navigation';
import { NavigationActionCode } from '../../core/platform';
import { ApiService, type ProductRecommendation, type ServerProduct } from '../../core/server';
import { Latest } from '../../core/start';
import { VariablesStateService } from '../../core/texts';
import type { Slide, SliderBlock } from '../../main-page/data';
import { RecommendedProducts } from '../../order/gate';
import { CartStateService } from '../../order/params';
import { ShopCartService } from '../../order/shop-cart';

/** Sliders under one heading. */
interface Recommendation {
  title: string;
  sliders: SliderBlock[];
}

const PICTURE = 200;

/**
 * What goes well with the cart. It is settled when the page is entered, so that no slide moves under a finger, and once
 * more when the order has got another type, place or time, and thus other prices.
 */
@Injectable()
export class CartRecommendations {
  private readonly api = inject(ApiService);
  private readonly nav = inject(NavService);
  private readonly products = inject(RecommendedProducts);
  private readonly texts = inject(VariablesStateService);
  private readonly cart = inject(ShopCartService);
  private readonly cartState = inject(CartStateService);
  private readonly terms = inject(MenuTerms);

  private readonly latest = new Latest();
  /** For which order they were last built: missing before the first visit, empty from each visit until it is priced. */
  private builtFor?: string;
  /** Nothing when it could not be had. */
  private menu?: ServerProduct[];
  private readonly related = signal<Recommendation | null>(null);
  private readonly addToOrder = signal<Recommendation | null>(null);

  readonly shown = computed(() => {
    const { calcedCart } = this.cartState;
    // A lost calculation, or a cart that the guest has cleared, says nothing against those that are there.
    const hasBlocks = !Object.keys(calcedCart).length || !!calcedCart.blocks?.[0];
    return [this.related(), hasBlocks ? this.addToOrder() : null].flatMap((found) =>
      found?.sliders.length ? found : [],
    );
  });

  constructor() {
    // Any calculation will do: the guest may have changed the cart before the one of the visit has come.
    effect(() => {
      const { calcedCart, loading } = this.cartState;
      if (loading || !Object.keys(calcedCart).length) return;
      const order = untracked(() => this.terms.chosen);
      if (this.builtFor === undefined || this.builtFor === order) return;
      this.builtFor = order;
      untracked(() => void this.build());
    });
  }

  /** To be called with each visit, before the cart is priced. */
  renew(): void {
    this.builtFor = '';
  }

  /** From the last calculation. All sliders show at once: none pushes another down. */
  private async build(): Promise<void> {
    const isLatest = this.latest.begin();
    const blocks = (this.cartState.calcedCart.blocks ?? []) as (SliderBlock | null)[];
    const related = await this.findRelated();
    const menu = related || blocks.length ? await this.products.loadMenu(true) : undefined;
    if (!isLatest()) return;
    this.menu = menu;
    this.prepareKorvalaRecommendation(blocks);
    if (related) this.related.set({ title: related.title, sliders: this.relatedSlider(related.block) });
  }

  /** The guest stays in the cart. Only without the menu the sheet has to look for the product. */
  async showProduct(productId: string): Promise<void> {
    const product = this.findInMenu(productId);
    const inputs = product ? { product } : { productId };
    await this.nav.openModal('ShopProductViewModal', { cssClass: 'auto-height' }, inputs);
  }

  private prepareKorvalaRecommendation(blocks: (SliderBlock | null)[]): void {
    const title = this.texts.getVariable('showCartPage.addToOrderTitle');
    const sliders = blocks.flatMap((block) => {
      if (!block) return [];
      const { slider_options, style } = block;
      const image_param = { width: PICTURE, height: PICTURE };
      const slides = slidesOf(block).flatMap((slide) =>
        this.asSold(slide).map((sold) => ({ ...sold, name: slide.name })),
      );
      return slider({ title, slider_options, style, image_param }, slides);
    });
    this.addToOrder.set({ title, sliders });
  }

  /** The suggestions are optional, so a failure is only logged here. */
  private async findRelated(): Promise<ProductRecommendation | undefined> {
    const products_ids = this.cart.prepareItemsForCart().map(({ product }) => product.id);
    if (!products_ids.length) return undefined;
    try {
      const { data } = await this.api.relatedProductsRecommendation({ products_ids });
      return data?.block ? data : undefined;
    } catch (error) {
      console.warn(error);
      return undefined;
    }
  }

  /** One slide for each product; none when the menu cannot be had. */
  private relatedSlider(block: ProductRecommendation['block']): SliderBlock[] {
    const slides = new Map((block.slider_content ?? []).map((slide) => [slide.action_params, slide]));
    return slider(block, this.menu ? [...slides.values()].flatMap((slide) => this.asSold(slide)) : []);
  }

  /**
   * Named as the menu names it, at the price of what a tap puts into the cart. A tap on its picture opens it. None with a
   * price that a tap could not pay, because the menu lacks the product.
   */
  private asSold(slide: Slide): Slide[] {
    const product = this.findInMenu(slide.action_params);
    if (!product) return this.menu && slide.price ? [] : [slide];
    const { name } = product;
    const price = slide.price && this.products.costOf(product);
    return [{ ...slide, name, title: name, price, action_code: NavigationActionCode.SHOP_PRODUCT }];
  }

  private findInMenu(productId?: string): ServerProduct | undefined {
    return this.menu?.find(({ id }) => id === productId);
  }
}

/** None without slides. */
function slider(frame: Omit<SliderBlock, 'type'>, slides: Slide[]): SliderBlock[] {
  return slides.length ? [{ ...frame, type: 'slider', slider_content: slides }] : [];
}

/** Products to add, or else bare pictures. */
function slidesOf({ id: parent_slider_id, cashbox_products, slider_content }: SliderBlock): Slide[] {
  if (!cashbox_products) {
    return (slider_content ?? []).map(({ file, action_params, image_height, image_width }) => ({
      file,
      action_params,
      image_height,
      image_width,
    }));
  }
  return cashbox_products.map(({ id, name, price, images_url }) => ({
    file: images_url?.[0],
    name,
    price,
    action_params: id,
    action_code: NavigationActionCode.SHOP_PRODUCT,
    image_height: PICTURE,
    image_width: PICTURE,
    parent_slider_id,
  }));
}
