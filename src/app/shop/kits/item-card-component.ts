/*
 * Draws a picture, a name, an optional note and one button from its inputs, and reports clicks on
 * that button. It keeps no state: the parent decides what is selected, and may project more
 * content into the picture box.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/** An item of a set meal, as a row or as a tile. A tap anywhere on it presses its button. */
@Component({
  selector: 'app-item-card',
  template: `
    <div class="pic" [class.none]="!picture()">
      @if (picture(); as address) {
        <img alt="" loading="lazy" decoding="async" [src]="address" />
      }
      <ng-content />
    </div>
    <div class="words">
      <b class="two">{{ name() }}</b>
      @if (note()) {
        <span class="note small second">{{ note() }}</span>
      }
    </div>
    <button
      type="button"
      class="button small-button"
      [attr.aria-label]="buttonLabel() + ': ' + name()"
      (click)="buttonClick.emit()"
    >
      {{ buttonLabel() }}
    </button>
  `,
  styleUrl: './item-card-component.css',
  host: { '[class]': 'view()', '[class.selected]': 'selected()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ItemCardComponent {
  readonly picture = input<string>();
  readonly name = input.required<string>();
  readonly note = input('');
  readonly buttonLabel = input.required<string>();
  /**
   * The value itself becomes a class of the host, and styles elsewhere select on it, such as
   * ".vertical button" in the kit item, so a renamed value must be renamed there too.
   */
  readonly view = input<'horizontal' | 'vertical'>('horizontal');
  readonly selected = input(false);
  readonly buttonClick = output<void>();
}
