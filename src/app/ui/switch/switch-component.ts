import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';

export interface SwitchOption<T> {
  value: T;
  label: string;
  /** A class of the icons. */
  icon?: string;
  /** The `data-action` by which a brand's CSS and its own tests find the option. */
  marker?: string;
}

let count = 0;

/** A few choices side by side, one of them chosen: `<app-switch label="Пол" [options]="genders" [(value)]="gender" />`. */
@Component({
  selector: 'app-switch',
  template: `
    @for (option of options(); track option.value) {
      <label
        [class.on]="option.value === value()"
        [attr.data-location]="location()"
        [attr.data-action]="option.marker"
      >
        <input
          type="radio"
          [name]="group"
          [checked]="option.value === value()"
          (change)="value.set(option.value)"
        />
        @if (option.icon) {
          <i [class]="option.icon" style="--size: 20px" aria-hidden="true"></i>
        }
        {{ option.label }}
      </label>
    }
  `,
  styles: `
    label {
      position: relative;
      display: flex;
      align-items: center;
      justify-content: center;
      gap: var(--s2);
      min-height: var(--touch);
      padding: 0 var(--s2);
      border-radius: var(--pill);
      color: var(--ink-2);
      font-weight: var(--w-strong);
      text-align: center;
      cursor: pointer;
    }
    i {
      pointer-events: none;
    }
    input {
      position: absolute;
      inset: 0;
      margin: 0;
      border-radius: inherit;
      appearance: none;
      cursor: inherit;
    }
  `,
  host: { class: 'switch', role: 'radiogroup', '[attr.aria-label]': 'label()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SwitchComponent<T> {
  readonly label = input.required<string>();
  readonly options = input.required<readonly SwitchOption<T>[]>();
  /** The `data-location` that goes with the markers. */
  readonly location = input<string>();
  readonly value = model<T>();
  protected readonly group = `switch-${count++}`;
}
