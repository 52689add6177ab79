import type { FieldProps } from './field-element-component';
import { TextElementComponent } from './text-element-component';

interface NumberElementProps extends FieldProps {
  numberProps?: { min?: number | string; max?: number | string; fractional?: boolean };
}

const MOST_DIGITS = 20;

export class NumberElementComponent extends TextElementComponent<NumberElementProps> {
  override connect(): void {
    super.connect();
    this.control.step = this.props.numberProps?.fractional ? '0.01' : '1';
    this.control.inputMode = 'decimal';
    this.listen(this.control, 'keyup', () => this.checkNumberInputMask());
    this.listen(this.control, 'blur', () => this.checkNumberInputProps());
  }

  checkNumberInputMask(): void {
    this.rewrite(this.control.value.replace(/[^\d.,-]/g, ''));
  }

  /** Brings the number into its bounds. */
  checkNumberInputProps(): void {
    const { min, max, fractional } = this.props.numberProps ?? {};
    const { numberProps } = this.props;
    const number = Math.min(
      Math.max(readNumber(this.control.value) ?? 0, readNumber(min) ?? -Infinity),
      readNumber(max) ?? Infinity,
    );
    const maximumFractionDigits = !numberProps ? MOST_DIGITS : fractional ? 3 : 0;
    this.rewrite(number.toLocaleString('en', { useGrouping: false, maximumFractionDigits }));
  }

  protected override isAcceptable(): boolean {
    return !this.isRequired || readNumber(this.control.value) !== undefined;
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
