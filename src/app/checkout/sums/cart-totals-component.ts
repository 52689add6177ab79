import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { VariablesStateService } from '../../core/texts';
import { roundTo2, SERVICE_ITEM, stepOf } from '../../order/cart';
import { CartStateService, OrderCartStateService } from '../../order/params';
import { MoneyPipe } from './money-pipe';
import { prepareServices } from './service-lines';

const CART_TITLES = {
  positions: 'shop.cart.total.positionsTitle',
  amount: 'shop.cart.total.orderAmount',
  discount: 'shop.cart.total.discountTitle',
  bonuses: 'shop.cart.total.payByBonusesTitle',
  total: 'shop.cart.total.totalAmount',
};

/** These texts come without their colon. */
const ORDER_TITLES: typeof CART_TITLES = {
  positions: 'shop.order.totals.positionsLabel',
  amount: 'shop.order.totals.sumTotalTitle',
  discount: 'shop.order.totals.discountTitle',
  bonuses: 'shop.order.totals.bonusesToWriteOffTitle',
  total: 'shop.order.totals.totalPaymentAmount',
};

/** What the cart comes to, by the server's last calculation. */
@Component({
  selector: 'app-cart-totals',
  imports: [MoneyPipe],
  template: `
    @let sums = cartState.calcedCart;
    @if (isShown()) {
      <dl class="totals" [attr.aria-busy]="cartState.loading">
        <div>
          <dt>{{ title('positions') }}</dt>
          <dd [class]="doubt()">{{ positions() }}</dd>
        </div>
        <div>
          <dt>{{ title('amount') }}</dt>
          <dd>{{ sums.purchaseAmount | money }}</dd>
        </div>
        @if (sums.discountKorvala) {
          <div>
            <dt>{{ title('discount') }}</dt>
            <dd>-{{ sums.discountKorvala | money }}</dd>
          </div>
        }
        @if ((sums.writeOffBonus ?? 0) > 0) {
          <div>
            <dt>{{ title('bonuses') }}</dt>
            <dd>-{{ sums.writeOffBonus | money }}</dd>
          </div>
        }
        @if (ofOrder()) {
          @for (service of services(); track service.id) {
            <div>
              <dt>{{ service.name }}:</dt>
              <dd [class]="doubt()">{{ service.amount | money }}</dd>
            </div>
          }
        }
        <div class="all">
          <dt>{{ title('total') }}</dt>
          <dd>{{ sums.paymentAmount | money }}</dd>
        </div>
      </dl>
    }
  `,
  styleUrl: './pending.css',
  styles: `
    dd {
      white-space: nowrap;
    }
    .refused {
      color: var(--bad);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartTotalsComponent {
  /** As the order page words them, with the charges, which the cart page has among its rows. */
  readonly ofOrder = input(false, { transform: booleanAttribute });

  /** Only where the lines alone would not explain what is to pay. */
  readonly ifReduced = input(false, { transform: booleanAttribute });

  private readonly texts = inject(VariablesStateService);
  private readonly orderCart = inject(OrderCartStateService);
  protected readonly cartState = inject(CartStateService);

  protected readonly isShown = computed(() => {
    const { discountKorvala, writeOffBonus = 0 } = this.cartState.calcedCart;
    return !this.ifReduced() || !!discountKorvala || writeOffBonus > 0;
  });
  protected readonly services = computed(() => prepareServices(this.orderCart.products));
  protected readonly positions = computed(() => {
    const goods = Object.values(this.orderCart.products).filter(
      ({ product }) => product.type !== SERVICE_ITEM,
    );
    return roundTo2(goods.reduce((steps, { count, product }) => steps + count / stepOf(product), 0));
  });
  /** The order page marks what the server is working out anew, or has something against. */
  protected readonly doubt = computed(() => {
    const { loading, calcedCart } = this.cartState;
    return this.ofOrder() ? { pending: loading, refused: !!calcedCart.errorMessages?.length } : {};
  });

  protected title(row: keyof typeof CART_TITLES): string {
    return this.ofOrder()
      ? `${this.texts.getVariable(ORDER_TITLES[row])}:`
      : this.texts.getVariable(CART_TITLES[row]);
  }
}
