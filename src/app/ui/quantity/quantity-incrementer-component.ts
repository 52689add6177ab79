import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  input,
  type OnChanges,
  output,
  signal,
  type SimpleChanges,
  viewChild,
} from '@angular/core';

/**
 * A quantity between its minus and plus buttons; at 0 a single button that adds the first. Classes: "on" fills it with
 * the brand's colour, "tall" stands beside a main button, "round" shrinks that single button to its plus.
 */
@Component({
  selector: 'app-quantity-incrementer',
  templateUrl: './quantity-incrementer-component.html',
  styleUrl: './quantity-incrementer-component.css',
  host: { class: 'qty', role: 'group', '[attr.aria-label]': 'label()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QuantityIncrementerComponent implements OnChanges {
  readonly value = input<number>();
  /** The range of what the screen sets. The buttons do not look at it: the screen disables them. */
  readonly min = input<number>();
  readonly max = input<number>();
  /** May be a fraction, for goods sold by weight. */
  readonly step = input(1);
  readonly suffix = input('');
  /** Stands in place of value and suffix: 3 units of 100 g read "0.3 кг". */
  readonly text = input('');
  readonly incrementDisabled = input(false);
  readonly decrementDisabled = input(false);
  /** What is counted, for a screen reader: "Количество, Ваниль". */
  readonly label = input('Количество');

  // eslint-disable-next-line @angular-eslint/no-output-native -- nothing inside fires the native event of this name
  readonly change = output<number>();
  readonly increment = output<number>();
  readonly decrement = output<number>();

  protected readonly checkedValue = signal(0);
  private readonly plus = viewChild.required<ElementRef<HTMLElement>>('plus');

  ngOnChanges({ value, min, max }: SimpleChanges<this>): void {
    if (!value && !min && !max) return;
    const wanted = value ? (this.value() ?? 0) : this.checkedValue();
    this.checkedValue.set(Math.min(Math.max(wanted, this.min() ?? 0), this.max() ?? 99));
    if (value?.firstChange || min || max) this.change.emit(this.checkedValue());
  }

  protected add(): void {
    this.increment.emit(this.moveBy(this.step()));
    this.change.emit(this.checkedValue());
  }

  protected remove(): void {
    this.decrement.emit(this.moveBy(-this.step()));
    if (!this.checkedValue()) this.plus().nativeElement.focus(); // the minus button goes
    this.change.emit(this.checkedValue());
  }

  /** Rounded, as 0.2 + 0.1 is not 0.3 in binary fractions. */
  private moveBy(step: number): number {
    this.checkedValue.update((quantity) => Math.round((quantity + step) * 100) / 100);
    return this.checkedValue();
  }
}
