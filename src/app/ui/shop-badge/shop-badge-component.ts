import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { InlineCssComponent } from '../../core/inline-css';

/** The badge picture over the card of a product or category. The server's own CSS places it; without any, the corner. */
@Component({
  selector: 'app-shop-badge',
  template: `
    @if (badge_is_active() && (viewType() === 'row' || viewType() === 'column')) {
      <div class="badge_element">
        <div [class.badge-item]="viewType() === 'row'">
          <img class="badge_img" [alt]="badge_name()" [src]="badge_image()" />
        </div>
      </div>
    }
  `,
  styles: `
    :host {
      position: absolute;
      z-index: 1;
      inset: 5px 0 auto;
      height: 100%;
      pointer-events: none;
    }
    .badge_element,
    .badge_element > div {
      height: 100%;
    }
    .badge_img {
      max-height: 100%;
      object-fit: contain;
    }
    :host(.plain) .badge_img {
      height: 28px;
      margin: 7px var(--s3);
    }
  `,
  host: { '[class.plain]': '!badge_style()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopBadgeComponent extends InlineCssComponent {
  readonly badge_is_active = input<boolean | undefined>(false);
  /** For a screen reader: the picture says it. */
  readonly badge_name = input<string | undefined>('');
  readonly badge_image = input<string | undefined>('');
  readonly badge_style = input<string | undefined>('');
  readonly viewType = input<string>();

  override inlineCss(): string | undefined {
    return this.badge_style();
  }
}
