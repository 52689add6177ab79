import { ChangeDetectionStrategy, Component, model } from '@angular/core';

/** One to five stars. */
@Component({
  selector: 'app-rating-stars',
  template: `
    @for (name of names; track name) {
      @let stars = $index + 1;
      <label [id]="'feedback-rate-' + name + '-star'" [class.on]="stars <= rating()">
        <input
          type="radio"
          name="rating"
          [attr.aria-label]="stars + ' из 5'"
          [checked]="stars === rating()"
          (change)="rating.set(stars)"
        />
        <svg viewBox="0 0 24 24" aria-hidden="true">
          <path d="m12 3.2 2.7 5.5 6.1.9-4.4 4.3 1 6-5.4-2.8-5.4 2.8 1-6-4.4-4.3 6.1-.9z" />
        </svg>
      </label>
    }
  `,
  styles: `
    :host {
      display: flex;
      justify-content: space-evenly;
      padding: var(--s2);
      border-radius: var(--r2);
      box-shadow: inset 0 0 0 2px var(--soft);
    }
    label {
      position: relative;
      display: grid;
      width: clamp(var(--touch), 12.4vw, 48px);
      aspect-ratio: 1;
      color: color-mix(in srgb, var(--ink) 14%, var(--page));
      transition: color var(--fast);
    }
    label.on {
      color: #f2c94c;
    }
    input {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      border-radius: var(--r2);
      appearance: none;
      cursor: pointer;
    }
    svg {
      fill: currentColor;
      stroke: currentColor;
      stroke-width: 2;
      stroke-linejoin: round;
    }
  `,
  host: { role: 'radiogroup', 'aria-label': 'Оценка' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RatingStarsComponent {
  readonly rating = model.required<number>();
  protected readonly names = ['one', 'two', 'three', 'four', 'five'];
}
