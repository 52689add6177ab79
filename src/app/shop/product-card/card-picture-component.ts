/*
 * Chooses between three views by the number of pictures: a slider with dots for several, a plain
 * image for one, and an icon for none. The slider reports its active slide, which lights the
 * matching dot. A single image that fails to load clears its own address, and that brings up the
 * icon.
 */
import { ChangeDetectionStrategy, Component, input, linkedSignal, signal } from '@angular/core';
import { SliderComponent } from '../../ui/slider';

/** The picture of a tile or card on its ground. Several can be leafed through; without any, cutlery stands there. */
@Component({
  selector: 'app-card-picture',
  imports: [SliderComponent],
  template: `
    @if (pictures().length > 1) {
      <app-slider plain [count]="pictures().length" (active)="active.set($event)">
        @for (address of pictures(); track $index) {
          <img class="swiper-slide" alt="" decoding="async" [src]="address" />
        }
      </app-slider>
      <span class="dots">
        @for (address of pictures(); track $index) {
          <span [class.on]="$index === active()"></span>
        }
      </span>
    } @else if (single(); as address) {
      <img alt="" decoding="async" [src]="address" (error)="single.set('')" />
    } @else {
      <i class="app-icon-spoon"></i>
    }
  `,
  styles: `
    :host {
      width: 100%;
      height: 100%;
      cursor: pointer;
    }
    :host(.contain) img {
      object-fit: contain;
    }
    app-slider,
    i {
      position: absolute;
      inset: 0;
    }
    app-slider {
      display: grid;
      grid-template: 100% / 100%;
    }
    i {
      --size: 48px;
      margin: auto;
      color: var(--ink-3);
    }
    .dots {
      position: absolute;
      inset: var(--s4) var(--s4) auto auto;
      display: flex;
      gap: var(--s1);
      padding: var(--s1);
      border-radius: var(--pill);
      background: var(--raised);
    }
    .dots > * {
      padding: 3px;
      border-radius: inherit;
      background: var(--ink);
      opacity: 0.25;
    }
    .dots > .on {
      opacity: 1;
    }
  `,
  host: { class: 'pic' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CardPictureComponent {
  readonly pictures = input.required<readonly string[]>();

  /**
   * Writable, so that a failed load can blank it, yet still tied to the input: a new list of
   * pictures resets it to the first address and the image is tried again. An empty list gives
   * undefined, which also leads to the icon.
   */
  protected readonly single = linkedSignal(() => this.pictures().at(0));
  /**
   * Index of the slide on show, counted from 0 like the dots it is compared with.
   */
  protected readonly active = signal(0);
}
