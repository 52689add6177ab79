import { TestBed } from '@angular/core/testing';
import { allProducts } from '../../../../platform/brand/products';
import { priceCart } from '../../../../platform/cart/price-cart';
import type { Call } from '../../../../platform/endpoint';
import { cart as cartEndpoints, type CartBody } from '../../../../platform/endpoints/cart';
import { newGuest } from '../../../../platform/guests';
import { OrderType } from '../../core/platform';
import type { ProductKitItem } from '../../core/server';
import { loadAllTexts } from '../../core/texts';
import { ProductRowsService } from '../../shop/catalogue/product-rows-service';
import { ShopProductViewComboModal } from '../../shop/combo/shop-product-view-combo-modal';
import { CardLabelsService } from '../../shop/product-card/card-labels-service';
import { ShopProductViewModal } from '../../shop/product-view/shop-product-view-modal';
import { drawSheet } from '../../../testing/draw-sheet';
import { OPEN_SALE_POINT, OPEN_SHOP, settle, startOrderEngine } from '../../../testing/start-order-engine';
import { ShopCartButtonComponent } from '../cart-button';
import { startKit } from '../choices';
import { RecommendedProducts } from '../gate';
import { GetProductPricePipe } from '../product-price';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';

const PLACE = 'baumana'; // sells everything
const menu = allProducts((file) => `https://pictures.example/${file}`);
const onSale = menu.filter(({ active, available_today }) => active && available_today);

/** What the server asks for these items from a guest without presents who fetches them. */
function priceOf(items: CartBody['items']): number {
  const terms = { products: menu, presents: [], balance: 0, maxShareOfOrderPercent: 0, writeOff: 0 };
  return priceCart(items, terms).total;
}

/** The shop as the demo's server plays it, which prices a cart when it is told to. */
async function start() {
  const guest = newGuest(1, new Date(), {});
  let isLate = false;
  let answer = (): void => undefined;
  const engine = await startOrderEngine({
    shop: { ...OPEN_SHOP, allow_change_write_off_bonus_amount: true }, // else the bonuses of a new guest would pay
    replies: {
      'shop-calc-cart': async ({ body }) => {
        if (isLate) await new Promise<void>((resolve) => (answer = resolve));
        const call = { body, origin: '', device: { guest, order: { type: 'takeaway' } } };
        return cartEndpoints['shop-calc-cart'](call as Call<CartBody> as never) as object;
      },
    },
    sheets: {
      // the first item, as its own sheet proposes it
      ShopProductViewComboItemModal: ({ group }) => {
        const [item] = (group as { items: ProductKitItem[] }).items;
        const kit = startKit({ kit: { groups: [{ id: 'only', required: true, items: [item] }] } });
        const modifiers = kit?.groups['only'].modifiers;
        return { item, comboModifiers: Array.isArray(modifiers) ? undefined : modifiers };
      },
    },
  });
  await loadAllTexts();
  engine.get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_TAKE_AWAY, 'Самовывоз'));
  engine.get(OrderSalePointStateService).setOrderSalePoint({ ...OPEN_SALE_POINT, id: PLACE });
  return { ...engine, hold: () => (isLate = true), release: () => ((isLate = false), answer(), settle()) };
}

beforeEach(() => localStorage.clear());

const sumIn = (text: string | null | undefined) => Number(/([\d.]+)\s₽/.exec(text ?? '')?.[1] ?? 0);

function onCartButton(): number {
  const fixture = TestBed.createComponent(ShopCartButtonComponent);
  fixture.detectChanges();
  const sum = sumIn(fixture.nativeElement.textContent);
  fixture.destroy();
  return sum;
}

// One test for each: all of them in one would last as long as a minute on a busy machine.
it.each(
  onSale.flatMap((record) => [
    { record, from: 'a list', fromSlider: false },
    { record, from: 'the slider', fromSlider: true },
  ]),
)('$record.name costs the same from its card in $from to the order', async ({ record, fromSlider }) => {
  const { cart, get, hold, release } = await start();
  const rows = get(ProductRowsService)[fromSlider ? 'forSlider' : 'forList']({
    [record.id]: record,
  } as never);
  expect(rows).toHaveLength(1);
  const [row] = rows;
  const { product } = row;
  const feature_id = cart.getDefaultFeature(product).feature_id;
  const bare = (count: number) => priceOf([{ id: product.id, feature_id, count }]);
  const cards = (['column', 'row'] as const).map((viewType) =>
    sumIn(get(CardLabelsService).labelsOf({ row, viewType, fromSlider }, 0, 0).price),
  );

  hold();
  const isCombo = !!product.kit && !fromSlider;
  const sheet = await drawSheet(isCombo ? ShopProductViewComboModal : ShopProductViewModal, { product });
  if (isCombo) for (const { name } of product.kit!.groups) await sheet.tap(name!);
  const label = isCombo ? 'Добавить в корзину за' : 'В корзину за';
  const onSheet = sumIn(sheet.names(label)[0]);
  await sheet.tap(label);
  const before = onCartButton();
  await release();
  const [line] = cart.prepareItemsForCart();
  const order = priceOf(cart.spawnRequestItems(cart.getCart()!.products) as CartBody['items']);
  const onSlide = get(RecommendedProducts).costOf(record as never);
  const linePrice = TestBed.runInInjectionContext(() => new GetProductPricePipe());
  const inCart = Number(linePrice.transform(line));
  const least = product.price_unit ? Number(product.quantity_min) : 1;
  expect([...cards, onSheet, onSlide, before, onCartButton(), inCart]).toEqual([
    bare(1),
    bare(least),
    order,
    order,
    order,
    order,
    order,
  ]);
});
