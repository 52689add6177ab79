/*
 * Forwards calls to the services that do the cart's work and keeps no state of its own. Each group
 * injects one of them into a private field and publishes some of its members, mostly as functions
 * bound to it. Field initialisers run from top to bottom, so an `inject` line has to stay above
 * the bindings that read it. Building this service also builds the ten behind it, so none of them
 * can inject it back while it is being constructed without a circular dependency error.
 */
import { inject, Injectable } from '@angular/core';
import { CartCalculation } from '../cart/cart-calculation';
import { CartReports } from '../cart/cart-reports';
import { LocalCart } from '../cart/local-cart';
import { ModifierPriceList } from '../cart/modifier-price-list';
import { SavedCart } from '../cart/saved-cart';
import { CartStore } from '../params/cart-store';
import { OrderEnding } from '../placing/order-ending';
import { OrderPayment } from '../placing/order-payment';
import { OrderPlacing } from '../placing/order-placing';
import { OrderRequest } from '../placing/order-request';

/**
 * Screens reach the cart through this service, from the first product to the paid order. Other services do the work.
 */
@Injectable({ providedIn: 'root' })
export class ShopCartService {
  private readonly saved = inject(SavedCart);
  /**
   * Runs the same `load` as `loadCart`. The two are separately bound functions, so calling both
   * loads twice.
   */
  readonly init = this.saved.load.bind(this.saved);
  readonly loadCart = this.saved.load.bind(this.saved);
  readonly saveCart = this.saved.save.bind(this.saved);

  private readonly lines = inject(LocalCart);
  /**
   * The binding keeps `this` on the cart service even when a screen passes the function on as a
   * bare callback. It is made once, so a method replaced on that service later, as by a test spy,
   * is not seen here.
   */
  readonly getCart = this.lines.getCart.bind(this.lines);
  readonly countProduct = this.lines.countProduct.bind(this.lines);
  readonly countFeature = this.lines.countFeature.bind(this.lines);
  readonly getDefaultFeature = this.lines.getDefaultFeature.bind(this.lines);
  readonly getModifiersForProductId = this.lines.getModifiersForProductId.bind(this.lines);
  readonly getModifiersForForKitItemByProductId = this.lines.getModifiersForForKitItemByProductId.bind(
    this.lines,
  );
  readonly costOf = this.lines.costOf.bind(this.lines);
  readonly handleAddItem = this.lines.handleAddItem.bind(this.lines);
  readonly add = this.lines.add.bind(this.lines);
  readonly remove = this.lines.remove.bind(this.lines);
  readonly handleUpdateMetrics = this.lines.handleUpdateMetrics.bind(this.lines);
  readonly recalcCart = this.lines.recalcCart.bind(this.lines);
  readonly clear = this.lines.clear.bind(this.lines);
  readonly clearProducts = this.lines.clearProducts.bind(this.lines);
  readonly increasePersons = this.lines.increasePersons.bind(this.lines);
  readonly decreasePersons = this.lines.decreasePersons.bind(this.lines);
  readonly applyCutlery = this.lines.applyCutlery.bind(this.lines);

  private readonly prices = inject(ModifierPriceList);
  /**
   * The name differs from the `save` behind it, which belongs to the price list and not to
   * `saveCart`.
   */
  readonly saveModifiersDataInfo = this.prices.save.bind(this.prices);

  private readonly reports = inject(CartReports);
  readonly setCartDataToWexor = this.reports.content.bind(this.reports);

  private readonly calculation = inject(CartCalculation);
  readonly remoteCalcCart = this.calculation.remoteCalcCart.bind(this.calculation);
  /**
   * A read-only view of a writable signal: readers follow its changes, but only the holder of the
   * original can set it.
   */
  readonly calculationFailure = this.calculation.failure.asReadonly();
  readonly priceAgain = this.calculation.priceAgain.bind(this.calculation);
  readonly followOrder = this.calculation.follow.bind(this.calculation);
  readonly removeItem = this.calculation.removeItem.bind(this.calculation);
  readonly prepareItemsForCart = this.calculation.prepareItemsForCart.bind(this.calculation);
  readonly spawnRequestItems = this.calculation.spawnRequestItems.bind(this.calculation);
  readonly getOrderParams = this.calculation.getOrderParams.bind(this.calculation);
  readonly getDeliveryDate = this.calculation.getDeliveryDate.bind(this.calculation);
  readonly getWriteOffType = this.calculation.getWriteOffType.bind(this.calculation);

  private readonly request = inject(OrderRequest);
  readonly getIsAllowBindCard = this.request.getIsAllowBindCard.bind(this.request);

  private readonly placing = inject(OrderPlacing);
  readonly placeOrder = this.placing.placeOrder.bind(this.placing);
  /**
   * Handed over without `bind`, so this holds whatever `isBusy` was when the service was built.
   * Assigning a new value to the field in `OrderPlacing` would not show here.
   */
  readonly isBusy = this.placing.isBusy;

  private readonly payment = inject(OrderPayment);
  readonly processContinuePayment = this.payment.processContinuePayment.bind(this.payment);

  private readonly ending = inject(OrderEnding);
  readonly setOrderIdToState = this.ending.setOrderIdToState.bind(this.ending);
  readonly finishOrderProcessing = this.ending.finishOrderProcessing.bind(this.ending);

  private readonly cartStore = inject(CartStore);
  /**
   * Goes straight to the store, whereas `clear` above goes to `LocalCart`.
   */
  readonly deleteOrderValue = this.cartStore.clearTypeAndPlace.bind(this.cartStore);
}
