import { inject, Injectable } from '@angular/core';
import { ImageService } from '../../core/images';
import { LibraryFunctionService } from '../../core/product';
import type { ProductModifiers, ServerProduct } from '../../core/server';
import { ShopCartService } from '../../order/shop-cart';
import type { CatalogueProduct, ProductRow } from './product-row';

/** By product id. Numeric ids come first and rising, as in every record of the language. */
type ServerProducts = Record<string, ServerProduct> | null | undefined;

/** The size at which the pictures of tiles and cards are asked for. */
export const CARD_PICTURE = { width: 200, height: 200, coefficient: 2 };

const alphabet = new Intl.Collator();

/** Makes rows of the server's products, and tells the cart what their modifiers cost. The reply stays as it is. */
@Injectable({ providedIn: 'root' })
export class ProductRowsService {
  private readonly cart = inject(ShopCartService);
  private readonly functions = inject(LibraryFunctionService);
  private readonly images = inject(ImageService);

  /** A category's page: pictures at the size of a card, what is on sale first. */
  forList(products: ServerProducts): ProductRow[] {
    return this.toRows(products, ({ images_url }) => ({
      images_url: images_url?.length ? images_url.map((url) => this.atCardSize(url)) : [''],
    })).sort((a, b) => Number(!a.product.is_active) - Number(!b.product.is_active));
  }

  /** The whole menu on one page: the modifiers of each group by name. */
  forSlider(products: ServerProducts): ProductRow[] {
    const rows = this.toRows(products, () => ({ is_hidden: undefined }));
    Object.values(products ?? {}).forEach((source, index) =>
      setWhenRead(rows[index].product, 'modifiers', () => modifiersByName(source)),
    );
    return rows;
  }

  /** Search results keep every field of the server. */
  forSearch(products: ServerProducts): ProductRow[] {
    return this.toRows(
      products,
      ({ modifiers: _modifiers, allowed_physical_sale_points: _places, ...rest }) => rest,
    );
  }

  private toRows(
    products: ServerProducts,
    ownFields: (source: ServerProduct) => Partial<CatalogueProduct>,
  ): ProductRow[] {
    const sources = Object.values(products ?? {});
    this.cart.saveModifiersDataInfo(Object.assign({}, ...sources.map((source) => source.modifiers_info)));
    return sources.map((source) => {
      const { description, external_id, images_url, modifiers, old_price } = source;
      const entry = this.functions.getProduct(source);
      const more = { description, external_id, images_url, old_price, modifiers: modifiers ?? {} };
      const product = Object.assign(entry.product, more, ownFields(source)); // a copy of each holds a long menu up
      const row: ProductRow = { ...entry, product, pictures: [] };
      setWhenRead(row, 'pictures', () => this.picturesOf(source));
      return row;
    });
  }

  private picturesOf({ image_url, images_url }: ServerProduct): string[] {
    if (!image_url) return [];
    const listed = (images_url ?? []).filter(Boolean);
    return (listed.length ? listed : [image_url]).map((url) => this.atCardSize(url));
  }

  private atCardSize(url: string): string {
    return this.images.resizeCover({ ...CARD_PICTURE, url, format: 'jpg' }) ?? '';
  }
}

/** For what only a card in sight needs: a menu has hundreds of products, and opens with a few of them. */
function setWhenRead<Item, Key extends keyof Item>(item: Item, key: Key, work: () => Item[Key]): void {
  let value: Item[Key] | undefined;
  Object.defineProperty(item, key, {
    enumerable: true, // whoever copies the record gets the value
    get: () => (value ??= work()),
    set: (given: Item[Key]) => (value = given),
  });
}

function modifiersByName({ modifiers, modifiers_info }: ServerProduct): ProductModifiers {
  if (!modifiers?.groups) return modifiers ?? {};
  const groups = Object.values(modifiers.groups).map((group) => ({
    ...group,
    modifiers: Object.values(group.modifiers ?? [])
      .map((modifier) => ({ ...modifier, name: modifiers_info?.[modifier.id]?.name ?? modifier.name }))
      .sort((a, b) => alphabet.compare(a.name ?? '', b.name ?? '')),
  }));
  return { ...modifiers, groups };
}
