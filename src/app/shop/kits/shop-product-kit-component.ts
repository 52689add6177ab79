/*
 * Shows the item chosen for each group of a kit and lets the guest swap it in a select sheet. The
 * choice starts from the cart's stored kit, completed with defaults, and later answers replace one
 * group at a time. Both paths end in the same private method, which keeps the signal behind the
 * rows and the parent's copy equal.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  type OnInit,
  output,
  signal,
} from '@angular/core';
import { answerOf, ModalCtrlService } from '../../core/modals';
import type { CartProductRecord } from '../../core/order-records';
import type { KitGroup } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { type KitChoice, kitGroupsOf, restoreChoice, withItem, withRequiredItems } from '../../order/choices';
import { OrderCartStateService } from '../../order/params';
import { ShopProductKitItemComponent } from './shop-product-kit-item-component';

/** What a kit is made of, a row for each group. The cart keeps its own until the guest puts the kit in. */
@Component({
  selector: 'app-shop-product-kit',
  imports: [ShopProductKitItemComponent, VarTextPipe],
  template: `
    <div class="list">
      @for (group of groups(); track $index) {
        <app-shop-product-kit-item
          [product]="groupsValue()[group.id]?.item"
          [buttonLabel]="'global.changeLabel' | var_text"
          (buttonClick)="onProductChange(group)"
        />
      }
    </div>
  `,
  styleUrl: './item-cards.css',
  styles: `
    .list:not(:empty) {
      margin-top: var(--s6);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopProductKitComponent implements OnInit {
  readonly product = input.required<CartProductRecord>();
  /** The whole choice, also once at the start. */
  // eslint-disable-next-line @angular-eslint/no-output-native -- nothing inside fires the native event of this name
  readonly change = output<KitChoice>();

  private readonly orderCart = inject(OrderCartStateService);
  private readonly modals = inject(ModalCtrlService);
  private readonly destroyRef = inject(DestroyRef);

  /** The required ones first. */
  protected readonly groups = computed(() =>
    kitGroupsOf(this.product()).sort((a, b) => Number(!a.required) - Number(!b.required)),
  );
  protected readonly groupsValue = signal<KitChoice>({});

  ngOnInit(): void {
    // Stored items go first and defaults only fill the gaps. For a required group offering A and
    // B, a stored B stays, while a stored C that is no longer offered becomes A. An optional group
    // may stay empty.
    const stored = restoreChoice(this.groups(), this.orderCart.products[this.product().id]?.kit);
    this.onGroupsValueChange(withRequiredItems(this.groups(), stored));
  }

  protected async onProductChange({ id, items, required }: KitGroup): Promise<void> {
    const answer = answerOf(
      await this.modals.openModal(
        'ShopProductKitSelectModalComponent',
        { cssClass: 'large-height' },
        { products: items, selectedProduct: this.groupsValue()[id]?.item ?? null, required: !!required },
      ),
    );
    // The test is on the answer and not on its product, because a null product is an answer too
    // and empties the group. The host may be gone by the time the sheet closes, and emitting from
    // a destroyed component throws.
    if (answer && !this.destroyRef.destroyed)
      this.onGroupsValueChange(withItem(this.groupsValue(), id, answer.product));
  }

  private onGroupsValueChange(choice: KitChoice): void {
    // Set before the emit, so a listener that causes a read of the rows finds the new choice.
    this.groupsValue.set(choice);
    this.change.emit(choice);
  }
}
