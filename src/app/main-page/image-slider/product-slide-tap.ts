import { DestroyRef, inject, Injectable } from '@angular/core';
import { AuthService } from '../../core/identity';
import { ModalCtrlService } from '../../core/modals';
import { LibraryFunctionService } from '../../core/product';
import { DeliveryOverrideService } from '../../order/override';

/** The same tap opens the product by its id, where the shop allows it. This is how long that takes. */
const OPENED_BY_ID_MS = 100;

/** A tap on the picture of a product opens it for a buyer, if the way by its id has not. Guests have that way alone. */
@Injectable({ providedIn: 'root' })
export class ProductSlideTap {
  private readonly auth = inject(AuthService);
  private readonly modals = inject(ModalCtrlService);
  private readonly products = inject(LibraryFunctionService);
  private readonly override = inject(DeliveryOverrideService);

  async open(productId: string, fromMainRecommendation: boolean, owner: DestroyRef): Promise<void> {
    if (!this.auth.isLogged() || this.override.isNeedOverride) return;
    await new Promise((resolve) => setTimeout(resolve, OPENED_BY_ID_MS));
    const isObsolete = () => owner.destroyed || this.modals.getIsOpenStatus();
    if (isObsolete()) return;
    const product = await this.products.getProductFromProductId(owner, productId);
    if (!product || isObsolete()) return;
    const properties = { product, fromMainRecommendation };
    await this.modals.openModal('ShopProductViewModal', { cssClass: 'auto-height' }, properties);
  }
}
