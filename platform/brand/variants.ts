// Other ways in which a brand may set up its shop, for the demo's command line and for tests.
import { everywhere } from '../odd';
import { colours, DARK_COLOURS } from './colours';
import { content } from './content';
import { type PictureAddress, SHOWCASE_ID } from './products';
import { allSalePointRecords, BRAND_ID, CITY, CITY_IDS, OTHER_CITY, PANTRY } from './sale-points';
import { appSettings, loginSettings, organizationsAbroad, shopOverrides } from './settings';

const LARGE = { category: 'large', products: 300, salePoints: 200 };

/** Each has cafés of its own. */
export function twoBrands(picture: PictureAddress): object {
  return {
    sale_points: allSalePointRecords(picture),
    is_brands_enabled: true,
    brands: [
      { id: BRAND_ID, name: content.cafe.name, img: picture('croissant.svg') },
      { id: PANTRY, name: 'Лавка', img: picture('cookie.svg') },
    ],
    showcases: [
      { id: SHOWCASE_ID, client_organization_brand_id: BRAND_ID, city_ids: CITY_IDS },
      { id: PANTRY, client_organization_brand_id: PANTRY, city_ids: CITY_IDS },
    ],
  };
}

export function twoCities(picture: PictureAddress): object {
  const cities = Object.fromEntries([CITY, OTHER_CITY].map(({ id, name }) => [id, name]));
  return { sale_points: allSalePointRecords(picture), cities };
}

/** Each changes the café for as long as the process lives. */
export const VARIANTS: Record<string, { tells: string; begin(): void }> = {
  rows: { tells: 'the menu in rows', begin: () => (appSettings.menu_view = 2) },
  slider: { tells: 'the menu as one page under a slider', begin: () => (appSettings.menu_type = 2) },
  list: { tells: 'the menu as a list', begin: () => (appSettings.menu_type = 3) },
  'menu-first': { tells: 'the menu is the main page', begin: () => (appSettings.main_page_type = 2) },
  map: { tells: 'the cafés are the main page', begin: () => (appSettings.main_page_type = 3) },
  email: { tells: 'login by e-mail', begin: () => (loginSettings.login_email_enabled = true) },
  countries: {
    tells: 'two countries to choose from',
    begin: () => organizationsAbroad.push({ id: 'sdobrina-kz', name: 'Казахстан', countryCode: 'KZ' }),
  },
  brands: { tells: 'two brands in one app', begin: () => shopOverrides.push(twoBrands) },
  cities: { tells: 'two cities to choose from', begin: () => shopOverrides.push(twoCities) },
  'address-form': { tells: 'addresses are typed, no map', begin: () => (appSettings.add_address_type = 1) },
  'pay-at-table': {
    tells: 'each order at a table is paid by itself',
    begin: () => shopOverrides.push(() => ({ is_add_order_allow: false })),
  },
  large: { tells: `${LARGE.products} more products, ${LARGE.salePoints} sale points`, begin: enlarge },
  odd: { tells: 'a server that writes loosely', begin: () => (everywhere.odd = true) },
  dark: { tells: 'dark colours', begin: () => Object.assign(colours, DARK_COLOURS) },
};

function enlarge(): void {
  const { categories, products, cafe } = content;
  categories.push({ id: LARGE.category, name: 'Всё сразу', description: '', picture: 'set-lunch.svg' });
  products.push(
    ...copies(products, LARGE.products).map((product) => ({ ...product, category: LARGE.category })),
  );
  const places = copies(cafe.salePoints, LARGE.salePoints - cafe.salePoints.length);
  cafe.salePoints.push(
    // in a spiral around the first ones
    ...places.map(({ coordinates: [latitude, longitude], ...place }, n) => ({
      ...place,
      coordinates: [latitude + Math.sin(n) * (n + 20) * 0.0002, longitude + Math.cos(n) * (n + 20) * 0.0004],
    })),
  );
}

function copies<Item extends { id: string; name: string }>(items: Item[], count: number): Item[] {
  return Array.from({ length: count }, (_, n) => {
    const item = items[n % items.length];
    return { ...item, id: `${item.id}-${n + 1}`, name: `${item.name} № ${n + 1}` };
  });
}
