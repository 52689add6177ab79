import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { ModalCtrlService } from '../../core/modals';
import { DatexPipe } from '../dates';

/**
 * A date that is chosen on a wheel in a sheet, as "yyyy-MM-dd". The field shows only what it is given: the form may make
 * another date of the choice.
 */
@Component({
  selector: 'app-date-field',
  imports: [DatexPipe],
  template: `
    <button type="button" [disabled]="readonly()" (click)="choose()">
      <span class="small second">{{ label() }}{{ required() ? '*' : '' }}</span>
      @if (value()) {
        <span>{{ value() | datex: 'dd.MM.yyyy' }}</span>
      } @else {
        <span class="second">{{ placeholder() }}</span>
      }
    </button>
  `,
  styles: `
    button {
      width: 100%;
      min-height: var(--touch);
      text-align: start;
    }
    span {
      display: block;
    }
  `,
  host: { class: 'entry', '[class.ro]': 'readonly()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DateFieldComponent {
  readonly label = input.required<string>();
  readonly placeholder = input('');
  readonly required = input(false, { transform: booleanAttribute });
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly min = input<string>();
  readonly max = input<string>();
  readonly wheelClass = input('');
  readonly locale = input<string>();
  readonly cancelText = input<string>();
  readonly selectText = input<string>();
  readonly value = input<string | null>();
  /** Only another date: a mere look at the wheel changes nothing. */
  readonly valueChange = output<string>();

  private readonly modals = inject(ModalCtrlService);

  protected async choose(): Promise<void> {
    const picked = await this.modals.openModal(
      'DateWheelModal',
      { cssClass: 'auto-height' },
      {
        title: this.label(),
        value: this.value(),
        min: this.min(),
        max: this.max(),
        wheelClass: this.wheelClass(),
        locale: this.locale(),
        cancelText: this.cancelText(),
        selectText: this.selectText(),
      },
    );
    const date = typeof picked === 'string' && picked.slice(0, 'yyyy-MM-dd'.length);
    if (date && date !== this.value()) this.valueChange.emit(date);
  }
}
