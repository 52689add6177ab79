import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { VarTextPipe } from '../../core/texts';
import type { Present } from '../../order/presents';
import { GetImageUrlPipe } from '../../ui/pictures';

/** A unit in the cart that costs nothing. */
@Component({
  selector: 'app-cart-present',
  imports: [GetImageUrlPipe, VarTextPipe],
  template: `
    <div class="row cart-line">
      <span
        class="pic s"
        [class.whole]="isContainImageDisplay()"
        [style.background-image]="picture() | getImageUrl"
      ></span>
      <div class="mid">
        <span class="two">{{ present().name }}</span>
        <div class="ends-row">
          <button type="button" class="link" (click)="showPresents.emit()">
            {{ 'shop.cart.presetLinkLabel' | var_text }}
          </button>
          @if (removable()) {
            <button
              type="button"
              class="icon-button quiet"
              aria-label="Убрать подарок"
              (click)="remove.emit()"
            >
              <i class="app-icon-close" style="--size: 20px" aria-hidden="true"></i>
            </button>
          }
        </div>
      </div>
    </div>
  `,
  styleUrl: './cart-line.css',
  styles: `
    :host {
      display: block;
      padding-block: 10px;
    }
    .link {
      min-height: var(--touch);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartPresentComponent {
  readonly present = input.required<Present>();
  readonly isContainImageDisplay = input(false);
  readonly removable = input(true);
  readonly showPresents = output();
  readonly remove = output();

  protected readonly picture = computed(() => ({ image_url: this.present().images_url }));
}
