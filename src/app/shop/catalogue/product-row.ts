import type { Product, ProductEntry } from '../../core/product';
import type { ProductModifiers, ServerProduct } from '../../core/server';

export type ViewType = 'column' | 'row';

/** A product as the catalogue's cards hold it, and hand it to the product sheets and the cart. */
export interface CatalogueProduct
  extends
    Omit<ServerProduct, 'allowed_physical_sale_points'>,
    Pick<Product, 'allowed_physical_sale_points' | 'is_active' | 'is_hidden'> {
  modifiers: ProductModifiers;
}

/** What one card shows. */
export interface ProductRow extends Omit<ProductEntry, 'product'> {
  product: CatalogueProduct;
  /** At the size of a card. */
  pictures: string[];
}
