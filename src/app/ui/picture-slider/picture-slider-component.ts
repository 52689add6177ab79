import { ChangeDetectionStrategy, Component, input, signal } from '@angular/core';
import { NgTemplateOutlet } from '@angular/common';
import { SliderComponent } from '../slider';

/** The pictures of one thing: a single one stands still, several can be leafed through. It is as high as its place. */
@Component({
  selector: 'app-picture-slider',
  imports: [NgTemplateOutlet, SliderComponent],
  template: `
    <ng-template #picture let-address>
      <img
        [src]="address"
        [alt]="alt()"
        [style.object-fit]="fit()"
        (load)="loaded.set(true)"
        (error)="loaded.set(true)"
      />
    </ng-template>
    @if (pictures().length > 1) {
      <app-slider [count]="pictures().length">
        @for (address of pictures(); track $index) {
          <div class="swiper-slide">
            <ng-container *ngTemplateOutlet="picture; context: { $implicit: address }" />
          </div>
        }
      </app-slider>
    } @else if (pictures().length) {
      <ng-container *ngTemplateOutlet="picture; context: { $implicit: pictures()[0] }" />
    }
  `,
  styles: `
    :host,
    app-slider {
      display: block;
      height: 100%;
    }
    :host {
      --c: var(--ground, var(--ground-1));
      border-radius: inherit;
    }
    img {
      width: 100%;
      height: 100%;
    }
  `,
  host: { '[class.bone]': '!loaded()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PictureSliderComponent {
  readonly pictures = input.required<readonly string[]>();
  readonly alt = input('');
  readonly fit = input<'cover' | 'contain'>('cover');
  protected readonly loaded = signal(false);
}
