import { computed, inject, Injectable, signal } from '@angular/core';
import { NavigationActionCode } from '../../core/platform';
import { ApiService, type ProductRecommendation } from '../../core/server';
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
/** As the page's own edge, where the server sets none. */
const MARGIN = { marginHorizontal: 16 };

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
    const hasBlocks = !!this.cartState.calcedCart.blocks?.[0];
    return [this.related(), hasBlocks ? this.addToOrder() : null].flatMap((found) =>
      found?.sliders.length ? found : [],
    );
  });

  /** From the calculation that has just come. */
  build(items: CartItem[]): void {
    this.prepareKorvalaRecommendation();
    // The suggestions are optional, so a failure is only logged here.
    if (items.length) this.loadRecommendation(items).catch(console.warn);
  }

  private prepareKorvalaRecommendation(): void {
    const title = this.texts.getVariable('showCartPage.addToOrderTitle');
    const blocks = (this.cartState.calcedCart.blocks ?? []) as (SliderBlock | null)[];
    const sliders = blocks.flatMap((block) => {
      if (!block) return [];
      const { slider_options, style, cashbox_products } = block;
      const image_param = { width: PICTURE, height: PICTURE };
      return slider({ title, slider_options, style, image_param }, slidesOf(block), !!cashbox_products);
    });
    this.addToOrder.set({ title, sliders });
  }

  private async loadRecommendation(items: CartItem[]): Promise<void> {
    const isLatest = this.latest.begin();
    const products_ids = items.map(({ product }) => product.id);
    const { data } = await this.api.relatedProductsRecommendation({ products_ids });
    if (!data?.block) return;
    const slides = await this.loadProductsAndPrepare(data);
    if (isLatest()) this.related.set({ title: data.title, sliders: slider(data.block, slides, true) });
  }

  /** One slide for each product, named as the menu names it. */
  private async loadProductsAndPrepare({ block }: ProductRecommendation): Promise<Slide[]> {
    const slides = new Map<string, Slide>(
      (block.slider_content ?? []).map((slide) => [slide.action_params, slide]),
    );
    const menu = await this.products.loadMenu();
    if (!menu) return [];
    return [...slides].map(([id, slide]) => ({
      ...slide,
      name: menu.find((product) => product.id === id)?.name ?? slide.name,
    }));
  }
}

/** None without slides. */
function slider(
  frame: Omit<SliderBlock, 'type'>,
  slides: Slide[],
  isFromCart: boolean,
): Recommendation['sliders'] {
  const style = { ...MARGIN, ...frame.style };
  return slides.length
    ? [{ block: { ...frame, type: 'slider', style, slider_content: slides }, isFromCart }]
    : [];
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
