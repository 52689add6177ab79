import { CELVARO_DEPOSIT_CATEGORY } from '../../src/deployment/brands';
import { content } from '../brand/content';
import { allProducts, productsOf, type PictureAddress, type ProductRecord } from '../brand/products';
import { PANTRY } from '../brand/sale-points';
import { pictures, Refusal, type Call, type Endpoints } from '../endpoint';

/** The café's presents stand for what a brand sells in a category of its own. */
const STAND_INS: Record<string, string> = { [CELVARO_DEPOSIT_CATEGORY]: '9' };

interface Asked {
  product_showcase_id?: string | null;
  physical_sale_point_id?: string | null;
}

export const catalogue: Endpoints = {
  'shop-root-category-list-page': ({ origin, body }: Call<Asked>) => ({
    category_list: categoriesIn(body.product_showcase_id === PANTRY ? PANTRY : undefined, pictures(origin)),
  }),
  'shop-product-list-page': ({ origin, body }: Call<Asked & { category_id: string }>) => {
    const wanted = STAND_INS[body.category_id] ?? body.category_id;
    const category = categories(pictures(origin)).find(({ id }) => id === wanted);
    if (!category) throw new Refusal('Категория не найдена');
    return {
      category,
      category_list: categoriesIn(category.id, pictures(origin)),
      product_list: byId(atSalePoint(productsOf(category.id, pictures(origin)), body)),
    };
  },
  'shop-product-search-list-page': ({ origin, body }: Call<Asked & { product_name: string }>) => {
    const wanted = body.product_name.trim().toLowerCase();
    const matches = ({ name }: { name: string }) => name.toLowerCase().includes(wanted);
    const pantry = categoriesIn(PANTRY, pictures(origin));
    const [menu, products] =
      body.product_showcase_id === PANTRY
        ? [pantry, pantry.flatMap(({ id }) => productsOf(id, pictures(origin)))]
        : [categories(pictures(origin)), allProducts(pictures(origin))];
    return {
      category_list: menu.filter(matches),
      product_list: byId(atSalePoint(products.filter(matches), body)),
    };
  },
  'product-list-no-auth-hierarchical': ({ origin, body }: Call<Asked | undefined>) =>
    Object.fromEntries(
      (body?.product_showcase_id === PANTRY
        ? categoriesIn(PANTRY, pictures(origin))
        : categories(pictures(origin))
      ).map((category) => [
        category.id,
        { ...category, products: byId(productsOf(category.id, pictures(origin))) },
      ]),
    ),
  'related-products-recommendation': ({ origin, body }: Call<{ products_ids: string[] }>) => ({
    data: {
      title: 'С этим берут',
      block: recommendationBlock('related-products', suggestFor(body.products_ids, pictures(origin))),
    },
  }),
};

function categories(picture: PictureAddress) {
  return content.categories.map((category) => ({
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
  }));
}

function categoriesIn(parent: string | undefined, picture: PictureAddress) {
  return categories(picture).filter(({ parent_id }) => parent_id === parent);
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
function suggestFor(productIds: string[], picture: PictureAddress): ProductRecord[] {
  const counter = ['roll', 'cookie', 'cheesecake', 'eclair', 'lemonade', 'croissant'];
  return allProducts(picture)
    .filter(({ id }) => counter.includes(id) && !productIds.includes(id))
    .slice(0, 4);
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
