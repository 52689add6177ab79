import { createNode } from '../dom/node';
import { setCaretAfterDigits } from './caret';
import { FieldElementComponent } from './field-element-component';
import { WRONG_VALUE } from './input-element-component';

const MASK = '__:__';

/** A time of day, typed into the mask "__:__". */
export class TimepickerElementComponent extends FieldElementComponent {
  private readonly defaultText = String(this.props.defaultValue || MASK)
    .split(':', 2)
    .join(':');
  protected readonly control = createNode('input', '', {
    type: 'text',
    value: this.defaultText,
    inputMode: 'numeric',
  });

  override connect(): void {
    super.connect();
    this.listenToMask(
      () => this.setCaretPositionToEnd(),
      () => this.checkInputMask(),
    );
  }

  checkInputMask(): void {
    const places = acceptedPlaces(this.control.value.replace(/\D/g, '').slice(0, 4)).padEnd(4, '_');
    this.rewrite(`${places.slice(0, 2)}:${places.slice(2)}`);
    this.setCaretPositionToEnd();
  }

  setCaretPositionToEnd(): void {
    setCaretAfterDigits(this.control, 0);
  }

  protected override get firstValue(): string {
    return String(this.props.defaultValue || '');
  }

  protected override reportValue(): void {
    this.report(this.isComplete ? `${this.control.value}:00` : '');
  }

  protected isAcceptable(): boolean {
    if (this.isComplete) return true;
    const isUnfilled = [this.defaultText, MASK].includes(this.control.value);
    if (!isUnfilled) this.errorMessage = WRONG_VALUE;
    return isUnfilled && !this.isRequired;
  }

  private get isComplete(): boolean {
    return /^\d\d:\d\d$/.test(this.control.value);
  }
}

/** Refuses the last digit when it makes no time. */
function acceptedPlaces(digits: string): string {
  const fits = [digits <= '2', digits <= '23', digits[2] <= '5', digits.slice(2) <= '59'];
  return fits[digits.length - 1] ? digits : `${digits.slice(0, -1)}_`;
}
