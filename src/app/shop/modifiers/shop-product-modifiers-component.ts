import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  type OnInit,
  output,
  signal,
} from '@angular/core';
import type { CartKitGroup, CartModifiers, CartProductRecord } from '../../core/order-records';
import { VariablesStateService } from '../../core/texts';
import { cartKeyOf } from '../../order/cart';
import {
  groupControls,
  type ModifierChoice,
  type ModifierControl,
  modifiersInfoOf,
  type OfferedGroup,
  offeredModifiers,
  onlyChosen,
  singleControls,
  startChoice,
  type StoredChoice,
} from '../../order/choices';
import { OrderCartStateService } from '../../order/params';
import { ShopCartService } from '../../order/shop-cart';
import { QuantityIncrementerComponent } from '../../ui/quantity';
import { ModifiersStateService } from './modifiers-state-service';

interface ModifierRow extends ModifierControl {
  name: string;
  /** "+40 ₽"; empty for what costs nothing. */
  price: string;
}

let count = 0;

/** A product's sauces, sizes and extras. The cart keeps its own until the guest puts the product in. */
@Component({
  selector: 'app-shop-product-modifiers',
  imports: [QuantityIncrementerComponent],
  templateUrl: './shop-product-modifiers-component.html',
  styleUrl: './shop-product-modifiers-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopProductModifiersComponent implements OnInit {
  readonly product = input.required<CartProductRecord & { comboModifiers?: CartKitGroup['modifiers'] }>();
  readonly fromCart = input(false);
  /** The product is an item of a combo. It has nothing to do with the same product bought by itself. */
  readonly fromKit = input(false);
  readonly comboProductId = input('');
  readonly groupId = input('');
  readonly disable = input(false);

  /** The whole choice, also once at the start. */
  // eslint-disable-next-line @angular-eslint/no-output-native -- the native event of this name is stopped inside
  readonly change = output<CartModifiers>();

  /** Of all radio buttons with one name only one stays checked, and another sheet below may have such buttons, too. */
  protected readonly radioName = `modifiers-${count++}`;
  private readonly cart = inject(ShopCartService);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly modifiersState = inject(ModifiersStateService);
  private readonly texts = inject(VariablesStateService);

  private readonly offered = computed(() => offeredModifiers(this.product()));
  private readonly modifiersInfo = computed(() => modifiersInfoOf(this.product(), this.fromCart()));
  private readonly modifiersValue = signal<ModifierChoice>({ single: {}, groups: {} });

  /** The groups, and after them the modifiers that stand in none. */
  protected readonly lists = computed(() => {
    const { groups, single } = this.offered();
    const value = this.modifiersValue();
    const lists = [
      ...groups.map((group) => ({
        group,
        title: group.name && `${group.name}:`,
        rows: this.labelled(groupControls(group, value.groups[group.id])),
      })),
      {
        group: undefined,
        title: this.texts.getVariable('modal.productModifiers.additionalModifiersLabel'),
        rows: this.labelled(singleControls(single, value.single)),
      },
    ];
    return lists.filter(({ rows }) => rows.length);
  });

  ngOnInit(): void {
    if (!this.fromKit()) this.rememberInfo();
    this.onValueChange(startChoice(this.offered(), this.storedChoice()));
  }

  protected setQuantity(group: OfferedGroup | undefined, id: string, quantity: number): void {
    const { single, groups } = this.modifiersValue();
    if (!group) return this.onValueChange({ single: { ...single, [id]: quantity }, groups });
    const quantities =
      group.type === 'radio'
        ? onlyChosen(group, quantity ? id : undefined)
        : { ...groups[group.id], [id]: quantity };
    this.onValueChange({ single, groups: { ...groups, [group.id]: quantities } });
  }

  /** Also for a radio button, which the browser by itself never lets go. */
  protected toggle(group: OfferedGroup | undefined, { id, quantity, canAdd, canRemove }: ModifierRow): void {
    if (quantity ? canRemove : canAdd) this.setQuantity(group, id, quantity ? 0 : 1);
  }

  private onValueChange(value: ModifierChoice): void {
    this.modifiersValue.set(value);
    this.change.emit(value);
  }

  private storedChoice(): StoredChoice {
    const product = this.product();
    if (!this.fromKit()) return this.cart.getModifiersForProductId(cartKeyOf(product));
    if (product.comboModifiers) return product.comboModifiers;
    const [comboId, groupId] = [this.comboProductId(), this.groupId()];
    // What the cart has for this group belongs to one item: another one starts with its own defaults.
    const isInCart = this.orderCart.products[comboId]?.kit?.groups?.[groupId]?.id === product.id;
    return isInCart ? this.cart.getModifiersForForKitItemByProductId(comboId, groupId) : null;
  }

  /** Tells the cart what the modifiers cost: it has not met those of a product that was looked up by its id. */
  private rememberInfo(): void {
    const info = this.modifiersInfo();
    this.modifiersState.setModifiers(this.product().id, info);
    this.cart.saveModifiersDataInfo(
      Object.fromEntries(Object.entries(info).filter(([, { price }]) => price !== '')),
    );
  }

  private labelled(controls: ModifierControl[]): ModifierRow[] {
    const seenBefore = this.fromKit() ? undefined : this.modifiersState.getModifiers()[this.product().id];
    const sign = this.texts.getVariable('global.currencySign');
    return controls.map((control) => {
      const [info, earlier] = [this.modifiersInfo()[control.id], seenBefore?.[control.id]];
      const price = Number(info.price || earlier?.price);
      return {
        ...control,
        name: info.name || earlier?.name || '',
        price: price ? `${price > 0 ? '+' : ''}${price} ${sign}` : '',
      };
    });
  }
}
