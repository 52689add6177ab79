/*
 * Lets the guest fill each group of a combo in a sheet and put the result in the cart. The choice
 * sits in one signal keyed by group id, and the rows, the readiness and the total are computed
 * from it, so a change to one group refreshes them together. It starts from the kit the cart holds
 * for this product, a second sheet answers with the item and modifiers for one group, and the
 * finished kit goes through the gate before the cart is touched.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  type OnInit,
  signal,
} from '@angular/core';
import { answerOf, injectSheet, ModalCtrlService } from '../../core/modals';
import type { CartProductRecord } from '../../core/order-records';
import type { KitGroup } from '../../core/server';
import { cutText, plainText, VarTextPipe } from '../../core/texts';
import { firstStepOf } from '../../order/cart';
import { type KitChoice, kitGroupsOf, restoreChoice, toCartKit, withItem } from '../../order/choices';
import { ProductGate } from '../../order/gate';
import { CartStore, OrderCartStateService } from '../../order/params';
import { ShopCartService } from '../../order/shop-cart';
import { trackVisit } from '../../shell/events';
import { SheetComponent } from '../../ui/sheet';
import { ItemCardComponent } from '../kits/item-card-component';

/** Puts a combo together, an item for every group. If the cart has it already, all its units change. */
@trackVisit('shop-product-view-combo-modal')
@Component({
  selector: 'app-shop-product-view-combo',
  imports: [ItemCardComponent, SheetComponent, VarTextPipe],
  templateUrl: './shop-product-view-combo-modal.html',
  styleUrls: ['../kits/item-cards.css', './shop-product-view-combo-modal.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopProductViewComboModal implements OnInit {
  readonly product = input.required<CartProductRecord>();
  /** A card opens this sheet with the same inputs as that of a product; here these two change nothing. */
  readonly viewType = input<string>();
  readonly hideProduct = input<boolean>();

  private readonly sheet = injectSheet<'ShopProductViewComboModal'>();
  private readonly modals = inject(ModalCtrlService);
  private readonly cart = inject(ShopCartService);
  private readonly gate = inject(ProductGate);
  private readonly orderCart = inject(OrderCartStateService);
  protected readonly cartStore = inject(CartStore);

  private readonly groups = computed(() => kitGroupsOf(this.product()));
  private readonly chosenKit = signal<KitChoice>({});
  /**
   * A group without a choice still gets its row, with an undefined item and a note made from no
   * description.
   */
  protected readonly rows = computed(() =>
    this.groups().map((group) => {
      const item = this.chosenKit()[group.id]?.item;
      return { group, item, note: cutText(plainText(item?.description), 30) };
    }),
  );
  /**
   * Each group needs an item here, whether it is required or not. A combo without groups counts as
   * ready, since every() is true for an empty list.
   */
  protected readonly isComboReady = computed(() => this.rows().every(({ item }) => item));
  protected readonly inCart = computed(() => this.cart.countProduct(this.product().id));
  /** For as many as the cart will have. */
  protected readonly kitTotal = computed(() => {
    const product = this.product();
    // A count of 0 falls through to the first step, so the total shows what the first tap would
    // cost; with 2 in the cart it is the cost of 2.
    const count = this.inCart() || firstStepOf(product);
    return this.cart.costOf({ product, count, kit: toCartKit(this.chosenKit()) });
  });

  ngOnInit(): void {
    // Required inputs can't be read in the constructor, so the choice is restored here. A group
    // whose stored item is no longer offered starts empty.
    this.chosenKit.set(restoreChoice(this.groups(), this.orderCart.products[this.product().id]?.kit));
  }

  protected async addItem(group: KitGroup): Promise<void> {
    const { item: chosenItem, modifiers: chosenModifiers } = this.chosenKit()[group.id] ?? {};
    const answer = answerOf(
      await this.modals.openModal(
        'ShopProductViewComboItemModal',
        { cssClass: 'large-height' },
        { group, comboProductId: this.product().id, chosenItem, chosenModifiers },
      ),
    );
    // Without an answer the choice stays as it was. update() works on the choice as it is after
    // the wait, so only this group is replaced.
    if (answer)
      this.chosenKit.update((choice) => withItem(choice, group.id, answer.item, answer.comboModifiers));
  }

  protected async addToCart(): Promise<void> {
    const item = { product: this.product(), kit: toCartKit(this.chosenKit()) };
    const enter = () => {
      // The count is read when the gate runs this callback, not at the tap, so it decides between
      // changing and adding by the cart of that moment.
      if (this.cart.countProduct(item.product.id)) this.cart.handleUpdateMetrics(item);
      else this.cart.add(item);
    };
    // The sheet stays open, with the choice intact, unless the gate reports success.
    if (await this.gate.put(item, { enter })) await this.sheet.close();
  }
}
