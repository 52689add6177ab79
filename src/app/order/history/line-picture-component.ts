import { ChangeDetectionStrategy, Component, inject, input, linkedSignal } from '@angular/core';
import { ImageService } from '../../core/images';

/** The picture of a bought product, or a cart when there is no picture any more. */
@Component({
  selector: 'app-line-picture',
  template: `
    @if (address(); as shown) {
      <img alt="" loading="lazy" [src]="shown" (error)="address.set(null)" />
    } @else {
      <i class="app-icon-shop-cart second" aria-hidden="true"></i>
    }
  `,
  styles: `
    :host(.pic) {
      display: grid;
      place-items: center;
    }
  `,
  host: { class: 'pic s' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LinePictureComponent {
  readonly url = input.required<string | null | undefined>();
  /** In px. */
  readonly size = input(64);

  private readonly images = inject(ImageService);
  protected readonly address = linkedSignal(() =>
    this.images.resizeCover({ url: this.url(), width: this.size(), height: this.size(), coefficient: 3 }),
  );
}
