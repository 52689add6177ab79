/*
 * Adapts a kit item to the general item card: it shortens the texts, fills in for a missing item
 * and adds a small button that opens the description. That button is projected into the card's
 * picture box, beside the card's own button and not inside it, so a click on it never counts as
 * choosing the item.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { AlertService } from '../../core/alerts';
import type { ProductKitItem } from '../../core/server';
import { plainText, VariablesStateService } from '../../core/texts';
import { TruncatePipe } from '../../ui/texts';
import { ItemCardComponent } from './item-card-component';

/** An item of a kit, or the empty place for one; its description comes on request. */
@Component({
  selector: 'app-shop-product-kit-item',
  imports: [ItemCardComponent, TruncatePipe],
  template: `
    @let item = product();
    <app-item-card
      [picture]="item?.image_url"
      [name]="item?.name ?? placeholder() | truncate: 30 : true"
      [note]="plainText(item?.short_description) | truncate: 40 : true"
      [buttonLabel]="buttonLabel()"
      [view]="view()"
      [selected]="selected()"
      (buttonClick)="buttonClick.emit(item)"
    >
      @if (item?.description; as description) {
        <button
          type="button"
          [attr.aria-label]="'Описание: ' + item?.name"
          (click)="showDescription(description)"
        >
          <b aria-hidden="true">i</b>
        </button>
      }
    </app-item-card>
  `,
  styles: `
    :host {
      display: grid;
    }
    button {
      position: absolute;
      z-index: 1;
      inset: 0 0 auto auto;
      display: grid;
      place-items: start end;
      width: var(--touch);
      height: var(--touch);
      padding: var(--s1);
      outline-offset: -3px;
    }
    .vertical button {
      padding: 10px;
    }
    b {
      width: 24px;
      line-height: 24px;
      border-radius: var(--pill);
      background: var(--raised);
      box-shadow: var(--shadow-1);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopProductKitItemComponent {
  /**
   * Undefined means an empty place: the card then shows the placeholder as its name, and there is
   * no description button.
   */
  readonly product = input<ProductKitItem>();
  readonly buttonLabel = input('Выбрать');
  readonly placeholder = input('Не выбрано');
  readonly view = input<'horizontal' | 'vertical'>('horizontal');
  readonly selected = input(false);
  /**
   * Carries the item shown at the click, or undefined for an empty place. Both the kit list and
   * the select sheet ignore the value and use the group or item of their own loop.
   */
  readonly buttonClick = output<ProductKitItem | undefined>();

  /**
   * A template reaches only members of its class, so the imported function needs a field to be
   * called there.
   */
  protected readonly plainText = plainText;
  private readonly alerts = inject(AlertService);
  private readonly texts = inject(VariablesStateService);

  protected showDescription(message: string): void {
    // The label is looked up at the click, so it follows the texts loaded by then. The result is
    // not awaited, as nothing here depends on how the dialog is closed.
    void this.alerts.confirm({ message, noText: this.texts.getVariable('global.closeLabel'), yesText: '' });
  }
}
