import { ChangeDetectionStrategy, Component, input, linkedSignal, type OnInit, output } from '@angular/core';

export interface ToggleOption<T = unknown> {
  value: T;
  /** The icon's class: "app-icon-list". */
  icon?: string;
  label?: string;
  /** What a button without a label is called by a screen reader. */
  name?: string;
}

/** Square buttons of which one is chosen. It tells the starting choice too. */
@Component({
  selector: 'app-buttons-toggle',
  template: `
    @for (option of options(); track option.value) {
      <button
        type="button"
        [attr.aria-pressed]="option.value === selected()"
        [attr.aria-label]="option.label ? null : option.name"
        (click)="choose(option.value)"
      >
        @if (option.icon) {
          <i [class]="option.icon" style="--size: 20px" aria-hidden="true"></i>
        }
        {{ option.label }}
      </button>
    }
  `,
  styleUrl: './buttons-toggle-component.css',
  host: { role: 'group' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ButtonsToggleComponent<T> implements OnInit {
  readonly options = input<readonly ToggleOption<T>[]>([]);
  readonly value = input<T>();
  /** Whether one must stay chosen; else a tap on the chosen button clears it. */
  readonly required = input(true);
  // eslint-disable-next-line @angular-eslint/no-output-native -- nothing inside fires the native event of this name
  readonly change = output<T | undefined>();

  protected readonly selected = linkedSignal(() => this.value());

  ngOnInit(): void {
    const [first] = this.options();
    if (!this.options().some(({ value }) => value === this.selected()))
      this.selected.set(this.required() ? first?.value : undefined);
    this.change.emit(this.selected());
  }

  protected choose(value: T): void {
    this.selected.update((selected) => (selected === value && !this.required() ? undefined : value));
    this.change.emit(this.selected());
  }
}
