import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { answerOf, injectSheet, ModalCtrlService } from '../../core/modals';
import type { CartKitGroup, CartModifiers } from '../../core/order-records';
import type { KitGroup, ProductKitItem } from '../../core/server';
import { AppSettingsStateService } from '../../core/store';
import { cutText, plainText, VarTextPipe } from '../../core/texts';
import { SheetComponent } from '../../ui/sheet';
import { ItemCardComponent } from '../kits/item-card-component';

const ROWS = { list: 'list', view: 'horizontal', noteLength: 35 } as const;
const TILES = { list: 'grid', view: 'vertical', noteLength: 25 } as const;

/** The items of one group of a combo. Closes with the marked one and its modifiers when the guest confirms. */
@Component({
  selector: 'app-shop-product-view-combo-item',
  imports: [ItemCardComponent, SheetComponent, VarTextPipe],
  template: `
    <app-sheet [title]="group().name ?? ''" [name]="'global.selectLabel' | var_text">
      <div [class]="layout.list">
        @for (card of cards(); track $index) {
          <app-item-card
            [view]="layout.view"
            [picture]="card.item.image_url"
            [name]="card.item.name"
            [note]="card.note"
            [selected]="card.isChosen"
            [buttonLabel]="(card.isChosen ? 'global.selectLabelVar1' : 'global.selectLabel') | var_text"
            (buttonClick)="card.isChosen ? changeModifiers(card.item) : chooseProduct(card.item)"
          />
        }
      </div>
      <button footer type="button" class="button main" [disabled]="!marked()" (click)="submitChoose()">
        {{ 'global.confirmSelection' | var_text }}
      </button>
    </app-sheet>
  `,
  styleUrl: '../kits/item-cards.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopProductViewComboItemModal {
  readonly group = input.required<KitGroup>();
  readonly comboProductId = input.required<string>();
  /** The group's item so far, and its modifiers. */
  readonly chosenItem = input<ProductKitItem>();
  readonly chosenModifiers = input<CartKitGroup['modifiers']>();

  private readonly sheet = injectSheet<'ShopProductViewComboItemModal'>();
  private readonly modals = inject(ModalCtrlService);
  /** What the guest chooses in this sheet. An item that is only confirmed keeps its modifiers. */
  private readonly comboModifiers = new Map<ProductKitItem, CartModifiers>();

  /** As in the catalogue. */
  protected readonly layout = inject(AppSettingsStateService).menuViewRow ? ROWS : TILES;
  protected readonly marked = linkedSignal(() => this.chosenItem());
  protected readonly cards = computed(() =>
    this.group().items.map((item) => ({
      item,
      note: cutText(plainText(item.description), this.layout.noteLength),
      isChosen: item.id === this.marked()?.id,
    })),
  );

  protected async chooseProduct(item: ProductKitItem): Promise<void> {
    this.comboModifiers.delete(item);
    if (checkIsModifiers(item)) await this.changeModifiers(item);
    else this.marked.set(item);
  }

  protected async changeModifiers(item: ProductKitItem): Promise<void> {
    if (!checkIsModifiers(item)) return;
    const before = item.id === this.chosenItem()?.id ? this.chosenModifiers() : undefined;
    const modifiers = answerOf(
      await this.modals.openModal(
        'ShopProductViewModal',
        { cssClass: 'auto-height' },
        {
          product: { ...item, comboModifiers: this.comboModifiers.get(item) ?? before },
          fromKit: true,
          fromCart: true,
          comboProductId: this.comboProductId(),
          groupId: this.group().id,
        },
      ),
    );
    if (!modifiers) return;
    this.comboModifiers.set(item, modifiers);
    this.marked.set(item);
  }

  protected submitChoose(): void {
    const item = this.marked();
    if (item) void this.sheet.close({ item, comboModifiers: this.comboModifiers.get(item) });
  }
}

/** Whether the item has modifiers to ask for; an empty list of them counts as yes. */
function checkIsModifiers({ modifiers }: ProductKitItem): boolean {
  return !!(modifiers?.groups ?? modifiers?.single);
}
