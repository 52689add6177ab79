import type { FieldProps } from './field-element-component';
import { WRONG_VALUE } from './input-element-component';
import { TextElementComponent } from './text-element-component';

interface NumberElementProps extends FieldProps {
  numberProps?: { min?: number | string; max?: number | string; fractional?: boolean };
}

const MOST_DIGITS = 20;

export class NumberElementComponent extends TextElementComponent<NumberElementProps> {
  override connect(): void {
    super.connect();
    this.control.step = this.props.numberProps?.fractional ? '0.01' : '1';
    this.listen(this.control, 'blur', () => this.checkNumberInputProps());
  }

  /** Rounds the number. One that is out of its bounds stays for the visitor to mend. */
  checkNumberInputProps(): void {
    const { numberProps } = this.props;
    const maximumFractionDigits = !numberProps ? MOST_DIGITS : numberProps.fractional ? 3 : 0;
    const number = readNumber(this.control.value);
    if (number === undefined) return;
    this.rewrite(number.toLocaleString('en', { useGrouping: false, maximumFractionDigits }));
  }

  protected override isAcceptable(): boolean {
    if (!this.control.value) return !this.isRequired;
    const number = readNumber(this.control.value);
    const min = readNumber(this.props.numberProps?.min) ?? -Infinity;
    const max = readNumber(this.props.numberProps?.max) ?? Infinity;
    if (number === undefined) this.errorMessage = WRONG_VALUE;
    else if (number < min) this.errorMessage = `Не меньше ${min}`;
    else if (number > max) this.errorMessage = `Не больше ${max}`;
    else return true;
    return false;
  }

  protected override reportValue(): void {
    this.report(readNumber(this.control.value) ?? 0);
  }
}

/** "2,5" is two and a half; what is no number counts as nothing. */
function readNumber(value: string | number | undefined): number | undefined {
  const text = String(value ?? '').replace(',', '.');
  const number = Number(text);
  return text && Number.isFinite(number) ? number : undefined;
}
