import type { Sheet } from '../core/modals';
import type { CartKitGroup, CartModifiers, CartProductRecord } from '../core/order-records';
import type { KitGroup, ProductKitItem } from '../core/server';

declare module '../core/modals' {
  interface Sheets {
    /** Answers with what went into the cart. When a page has opened below, it says so, and the first product goes too. */
    RelatedProductModal: Sheet<
      { productId: string; relatedTo: string },
      CartProductRecord | 'isActionAndCloseModals'
    >;
    /** Answers null for a choice that the guest takes back. */
    ShopProductKitSelectModalComponent: Sheet<
      { products: ProductKitItem[]; selectedProduct: ProductKitItem | null; required: boolean },
      { product: ProductKitItem | null }
    >;
    ShopProductViewComboItemModal: Sheet<
      {
        group: KitGroup;
        comboProductId: string;
        chosenItem?: ProductKitItem;
        chosenModifiers?: CartKitGroup['modifiers'];
      },
      { item: ProductKitItem; comboModifiers?: CartModifiers }
    >;
    ShopProductViewComboModal: Sheet<{
      product: CartProductRecord;
      viewType?: string;
      hideProduct?: boolean;
    }>;
  }
}
