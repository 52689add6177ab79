import { CELVARO_DEPOSIT_CATEGORY } from '../../src/deployment/brands';
import { type CategoryContent, content } from '../brand/content';
import { ownDish, productsHere } from '../brand/local-menu';
import { productsOf, type ProductRecord } from '../brand/products';
import { PANTRY } from '../brand/sale-points';
import { pictures, Refusal, type Call, type Endpoints } from '../endpoint';

/** The café's presents stand for what a brand sells in a category of its own. */
const STAND_INS: Record<string, string> = { [CELVARO_DEPOSIT_CATEGORY]: '9' };

interface Asked {
  product_showcase_id?: string | null;
  physical_sale_point_id?: string | null;
}

export const catalogue: Endpoints = {
  'shop-root-category-list-page': (call: Call<Asked>) => ({
    category_list: categoriesIn(call.body.product_showcase_id === PANTRY ? PANTRY : undefined, call),
  }),
  'shop-product-list-page': (call: Call<Asked & { category_id: string }>) => {
    const { body } = call;
    const wanted = STAND_INS[body.category_id] ?? body.category_id;
    const category = categories(call).find(({ id }) => id === wanted);
    if (!category) throw new Refusal('Категория не найдена');
    return {
      category,
      category_list: categoriesIn(category.id, call),
      product_list: byId(atSalePoint(productsOf(category.id, productsHere(call)), body)),
    };
  },
  'shop-product-search-list-page': (call: Call<Asked & { product_name: string }>) => {
    const { body } = call;
    const wanted = wordsOf(body.product_name);
    const matches = ({ name }: { name: string }) =>
      wanted.every((word) => wordsOf(name).join(' ').includes(word));
    const pantry = categoriesIn(PANTRY, call);
    const all = productsHere(call);
    const [menu, products] =
      body.product_showcase_id === PANTRY
        ? [pantry, pantry.flatMap(({ id }) => productsOf(id, all))]
        : [categories(call), all];
    return {
      category_list: menu.filter(matches),
      product_list: byId(atSalePoint(products.filter(matches), body)),
    };
  },
  'product-list-no-auth-hierarchical': (call: Call<Asked | undefined>) =>
    Object.fromEntries(
      (call.body?.product_showcase_id === PANTRY ? categoriesIn(PANTRY, call) : categories(call)).map(
        (category) => [
          category.id,
          { ...category, products: byId(productsOf(category.id, productsHere(call))) },
        ],
      ),
    ),
  'related-products-recommendation': (call: Call<{ products_ids: string[] }>) => ({
    data: {
      title: 'С этим берут',
      block: recommendationBlock('related-products', suggestFor(call.body.products_ids, productsHere(call))),
    },
  }),
};

/** The platform finds a dish however it is spelled. */
const wordsOf = (text: string) =>
  text
    .toLowerCase()
    .replaceAll('ё', 'е')
    .match(/[а-яa-z\d]+/g) ?? [];

function categories(call: Call<unknown>) {
  const picture = pictures(call.origin);
  const own = ownDish(call);
  return [...content.categories, ...(own ? [{ ...own, description: '', picture: 'medovik.svg' }] : [])].map(
    categoryRecord,
  );

  function categoryRecord(category: CategoryContent) {
    return {
      id: category.id,
      name: category.name,
      description: category.description,
      parent_id: category.parent,
      raw_image_url: category.picture && picture(category.picture),
      image_url: category.picture && picture(category.picture),
      is_external_url: !!category.link,
      external_url: category.link ?? '',
      external_id: `sd-${category.id}`,
      active: true,
      hidden: false,
      error_message: '',
    };
  }
}

function categoriesIn(parent: string | undefined, call: Call<unknown>) {
  return categories(call).filter(({ parent_id }) => parent_id === parent);
}

/** What the sale point of the request does not have is listed, but not on sale. */
function atSalePoint(products: ProductRecord[], { physical_sale_point_id: place }: Asked): ProductRecord[] {
  return products.map((product) => {
    const places = product.allowed_physical_sale_points;
    const isSold = !place || !places.length || places.some(({ id }) => id === place);
    return isSold ? product : { ...product, active: false, error_message: 'В этом кафе не продаётся' };
  });
}

function byId(products: ProductRecord[]): Record<string, ProductRecord> {
  return Object.fromEntries(products.map((product) => [product.id, product]));
}

/** Something from the counter: simple to add, and not in the cart yet. */
function suggestFor(productIds: string[], menu: ProductRecord[]): ProductRecord[] {
  const counter = ['roll', 'cookie', 'cheesecake', 'eclair', 'lemonade', 'croissant'];
  return menu.filter(({ id }) => counter.includes(id) && !productIds.includes(id)).slice(0, 4);
}

function recommendationBlock(id: string, products: ProductRecord[]) {
  return {
    type: 'slider',
    id,
    title: '',
    slider_options: { slides_per_view: '2', slides_offset: '50', space_between: '8', free_mode: true },
    image_param: { width: 200, height: 200 },
    style: {},
    slider_content: products.map((product) => ({
      file: product.image_url,
      name: product.name,
      price: product.price,
      action_code: 'shop_product',
      action_params: product.id,
      image_width: 200,
      image_height: 200,
      parent_slider_id: id,
      element_code: `recommended-${product.id}`,
    })),
  };
}
