import { computed, inject, Injectable, signal } from '@angular/core';
import { NavigationActionCode } from '../../core/platform';
import { ApiService, type ProductRecommendation, type ServerProduct } from '../../core/server';
import { Latest } from '../../core/start';
import { VariablesStateService } from '../../core/texts';
import type { Slide, SliderBlock } from '../../main-page/data';
import type { CartItem } from '../../order/cart';
import { RecommendedProducts } from '../../order/gate';
import { CartStateService } from '../../order/params';

/** Sliders under one heading. `isFromCart`: their slides have names and price buttons. */
interface Recommendation {
  title: string;
  sliders: { block: SliderBlock; isFromCart: boolean }[];
}

const PICTURE = 200;

/** What goes well with the cart. It is settled when the page is entered, so that no slide moves under a finger. */
@Injectable()
export class CartRecommendations {
  private readonly api = inject(ApiService);
  private readonly products = inject(RecommendedProducts);
  private readonly texts = inject(VariablesStateService);
  private readonly cartState = inject(CartStateService);

  private readonly latest = new Latest();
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

  /** From the calculation that has just come. All sliders show at once: none pushes another down. */
  async build(items: CartItem[]): Promise<void> {
    const isLatest = this.latest.begin();
    const blocks = (this.cartState.calcedCart.blocks ?? []) as (SliderBlock | null)[];
    const related = items.length ? await this.findRelated(items) : undefined;
    const menu = related || blocks.length ? await this.products.loadMenu() : undefined;
    if (!isLatest()) return;
    this.prepareKorvalaRecommendation(blocks, menu);
    if (related) this.related.set({ title: related.title, sliders: this.relatedSlider(related.block, menu) });
  }

  private prepareKorvalaRecommendation(blocks: (SliderBlock | null)[], menu?: ServerProduct[]): void {
    const title = this.texts.getVariable('showCartPage.addToOrderTitle');
    const sliders = blocks.flatMap((block) => {
      if (!block) return [];
      const { slider_options, style, cashbox_products } = block;
      const image_param = { width: PICTURE, height: PICTURE };
      const slides = slidesOf(block).map((slide) => ({ ...this.asSold(slide, menu), name: slide.name }));
      return slider({ title, slider_options, style, image_param }, slides, !!cashbox_products);
    });
    this.addToOrder.set({ title, sliders });
  }

  /** The suggestions are optional, so a failure is only logged here. */
  private async findRelated(items: CartItem[]): Promise<ProductRecommendation | undefined> {
    const products_ids = items.map(({ product }) => product.id);
    try {
      const { data } = await this.api.relatedProductsRecommendation({ products_ids });
      return data?.block ? data : undefined;
    } catch (error) {
      console.warn(error);
      return undefined;
    }
  }

  /** One slide for each product; none when the menu cannot be had. */
  private relatedSlider(
    block: ProductRecommendation['block'],
    menu?: ServerProduct[],
  ): Recommendation['sliders'] {
    const slides = new Map((block.slider_content ?? []).map((slide) => [slide.action_params, slide]));
    return slider(block, menu ? [...slides.values()].map((slide) => this.asSold(slide, menu)) : [], true);
  }

  /** Named as the menu names it, at the price of what a tap puts into the cart. */
  private asSold(slide: Slide, menu: ServerProduct[] = []): Slide {
    const product = menu.find(({ id }) => id === slide.action_params);
    if (!product) return slide;
    return { ...slide, name: product.name, price: slide.price && this.products.costOf(product) };
  }
}

/** None without slides. */
function slider(
  frame: Omit<SliderBlock, 'type'>,
  slides: Slide[],
  isFromCart: boolean,
): Recommendation['sliders'] {
  return slides.length ? [{ block: { ...frame, type: 'slider', slider_content: slides }, isFromCart }] : [];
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
