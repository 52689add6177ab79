/*
 * Lists the screens of the shop: categories, product lists, search, brands and the sheets of
 * products, kits and combos. `openShop` does the common part, stopping the clock, laying on
 * settings and opening a route with a cart, and the helpers here go on from there to a sheet, an
 * added product or a search. The look of a list is switched by `app` settings, so the same route
 * appears in several entries. A `reach` that ends in a sheet leaves it open.
 */
import type { Page } from '@playwright/test';
import { twoBrands } from '../../platform/brand/variants';
import { pictures } from '../../platform/endpoint';
import { DEMO_PHONE } from '../../platform/guests';
import { openApp } from '../buyer';
import type { Stand } from '../fixtures';
import { chooseForCombo, openProduct } from '../steps';
import { openShop, scrollTo, setUpCafe, tapRow } from './ordering';
import type { Screen } from './screen';
import { see, tap, topSheet } from './taps';

/**
 * Goes to `openShop` without '#/', which is put in front there.
 */
const CATEGORIES = 'shop/category-list';

/**
 * `category` is the last part of the route and `product` a name within it. The name is looked for
 * in the top sheet, since the list underneath shows it too.
 */
async function openSheetOf(page: Page, stand: Stand, category: string, product: string): Promise<void> {
  await openShop(page, stand, `shop/product-list/${category}`);
  await openProduct(page, product);
  await see(topSheet(page), product);
}

/**
 * Opens the set from the category page, with `menu_type` 2, and not from a product list.
 * 'Изменить' in the sheet means that the parts of the set are there to be changed.
 */
async function openSetFromSlider(page: Page, stand: Stand): Promise<void> {
  await openShop(page, stand, CATEGORIES, { app: { menu_type: 2 } });
  await openProduct(page, 'Доброе утро');
  await see(topSheet(page), 'Изменить');
}

async function add(page: Page, name: string): Promise<void> {
  // The search for the button stays inside the product's own card, as other cards may have an
  // 'Добавить' too. The order button afterwards shows that the cart has taken the product.
  await page.getByRole('article', { name }).getByRole('button', { name: 'Добавить' }).click();
  await see(page, 'Оформить заказ');
}

async function search(page: Page, stand: Stand, words: string): Promise<void> {
  await openShop(page, stand, 'shop/product-list/desserts');
  // Waits for a product of the category before typing, so the search starts from a drawn list. The
  // caller must wait for the result, which differs between found and not found.
  await see(page, 'Медовик');
  await page.getByRole('searchbox').fill(words);
}

export const SHOP_SCREENS: Screen[] = [
  {
    name: 'shop/category-list',
    async reach(page, stand) {
      await openShop(page, stand, CATEGORIES);
      await see(page, 'Завтраки');
    },
  },
  {
    name: 'shop/category-list slider',
    async reach(page, stand) {
      await openShop(page, stand, CATEGORIES, { app: { menu_type: 2 } });
      await see(page, 'Сырники');
    },
  },
  {
    name: 'shop/category-list as main page',
    async reach(page, stand) {
      await setUpCafe(page, stand, { app: { main_page_type: 2, menu_type: 3 } });
      // No route is given: with `main_page_type` 2 the categories themselves are the first page,
      // and the guest's balance stands on it.
      await openApp(page, { as: DEMO_PHONE });
      await see(page, 'Баланс: 1240');
    },
  },
  {
    name: 'shop/product-list',
    async reach(page, stand) {
      await openShop(page, stand, 'shop/product-list/desserts');
      await add(page, 'Медовик');
    },
  },
  {
    name: 'shop/product-list rows',
    async reach(page, stand) {
      await openShop(page, stand, 'shop/product-list/desserts', { app: { menu_view: 2 } });
      await add(page, 'Медовик');
    },
  },
  {
    name: 'shop/product-list sub-categories',
    async reach(page, stand) {
      await openShop(page, stand, 'shop/product-list/pantry', { app: { menu_type: 3 } });
      await see(page, 'К чаю');
    },
  },
  {
    name: 'shop/product-list found',
    async reach(page, stand) {
      await search(page, stand, 'суп');
      await see(page, 'Тыквенный');
    },
  },
  {
    name: 'shop/product-list nothing found',
    async reach(page, stand) {
      await search(page, stand, 'шаурма');
      await see(page, 'ничего не найдено');
    },
  },
  {
    name: 'brands/list',
    async reach(page, stand) {
      // The pictures are built on `stand.origin`, so their addresses follow the stand that this
      // test runs against.
      await setUpCafe(page, stand, { shop: twoBrands(pictures(stand.origin)) });
      await openApp(page, { at: '#/brands/list', as: DEMO_PHONE });
      await see(page, 'Лавка');
    },
  },
  { name: 'ShopProductViewModal', reach: (page, stand) => openSheetOf(page, stand, 'coffee', 'Капучино') },
  {
    name: 'ShopProductViewModal modifiers',
    async reach(page, stand) {
      await openSheetOf(page, stand, 'coffee', 'Капучино');
      await page.getByRole('group', { name: 'Ваниль' }).getByRole('button', { name: 'Добавить' }).click();
      // `check` leaves the box ticked even if it was so already, where a click would clear it.
      await page.getByRole('checkbox', { name: 'Маршмеллоу' }).check();
    },
  },
  {
    name: 'ShopProductViewModal pictures',
    reach: (page, stand) => openSheetOf(page, stand, '12', 'Большая коробка'),
  },
  {
    name: 'RelatedProductModal over the first product',
    async reach(page, stand) {
      await openSheetOf(page, stand, 'coffee', 'Капучино');
      await topSheet(page).getByRole('button', { name: 'Булочка' }).click();
      // `topSheet` is asked again after the tap, as the related product opens over the first one.
      // The price in the button tells the two sheets apart.
      await see(topSheet(page), 'В корзину за 190 ₽');
    },
  },
  {
    name: 'ShopProductViewModal kit',
    async reach(page, stand) {
      await openSetFromSlider(page, stand);
      // The kit lies further down in the sheet; `scrollTo` brings it to the middle of the view.
      await scrollTo(page, 'app-shop-product-kit');
    },
  },
  {
    name: 'ShopProductKitSelectModalComponent',
    async reach(page, stand) {
      await openSetFromSlider(page, stand);
      // Each part of the set may have its own 'Изменить', so the first is taken. 'Шакшука' is one
      // of the dishes offered in its place.
      await topSheet(page).getByRole('button', { name: 'Изменить' }).first().click();
      await see(topSheet(page), 'Шакшука');
    },
  },
  {
    name: 'ShopProductViewComboModal',
    async reach(page, stand) {
      await openSheetOf(page, stand, 'breakfast', 'Доброе утро');
      // Chooses the drink and its option in one step, and ends back on the combo with the choice
      // made.
      await chooseForCombo(page, { row: 'Напиток', item: 'Капучино', option: 'Кокосовое' });
    },
  },
  {
    name: 'ShopProductViewComboItemModal',
    async reach(page, stand) {
      await openSheetOf(page, stand, 'breakfast', 'Доброе утро');
      await tapRow(page, 'Напиток');
      await tapRow(page, 'Выбрать: Капучино');
      await see(topSheet(page), 'Кокосовое');
      await tap(page, 'Подтвердить выбор');
      // Confirming closes the drink's own sheet. Waiting until its tag has left the page keeps a
      // sheet that is still closing out of the finished screen.
      await page.locator('app-shop-product-view-modal').waitFor({ state: 'detached' });
    },
  },
];
