import { digitsOf, ForgivenDigit } from '../../src/shared/phone-number';
import { setStyles } from '../dom/node';
import { setCaretAfterDigits } from './caret';
import type { FieldProps } from './field-element-component';
import { WRONG_VALUE } from './input-element-component';
import { russianNumber } from './russian-number';
import { TextElementComponent } from './text-element-component';

const PLACES = 10;
const UNFILLED = '+7 (___) ___ - __ - __';
const PHONE = /^\+\d \(\d{3}\) \d{3} - \d{2} - \d{2}$/;

/** A phone number in a mask: "+7 (912) 345 - 67 - 89". */
export class PhoneTextElementComponent extends TextElementComponent<FieldProps> {
  private readonly forgiven = new ForgivenDigit();

  override connect(): void {
    super.connect();
    this.control.inputMode = 'tel';
    this.control.autocomplete = 'tel';
    this.listenToMask(
      () => this.setCaretPositionToPhoneEnd(),
      (isPasted) => this.checkPhoneInputMask(isPasted),
    );
    // A browser that fills the form in presses no keys.
    this.listen(this.control, 'change', () => this.rewrite(masked(this.control.value)));
  }

  checkPhoneInputMask(isPasted = false): void {
    const { value } = this.control;
    const text = this.forgiven.asTyped(isPasted ? value.replace('+7', '') : value);
    this.rewrite(masked(text, russianNumber(text) ?? this.forgiven.numberIn(text, '7', PLACES)));
    this.setCaretPositionToPhoneEnd();
  }

  setCaretPositionToPhoneEnd(): void {
    this.control.value ||= UNFILLED; // or the first digit would be taken for the country's
    setCaretAfterDigits(this.control, 1);
  }

  /** A number that comes from another field is a record, or digits alone. */
  protected override get firstText(): string {
    const text = phoneOf(this.props.defaultValue);
    return digitsOf(text) ? masked(text.replace(/^7/, '+7')) : text;
  }

  protected override get firstValue(): string {
    return completeNumber(this.firstText);
  }

  protected override reportValue(): void {
    setStyles(this.element, { color: this.phoneColor });
    this.report(completeNumber(this.control.value));
  }

  protected override isAcceptable(): boolean {
    if (PHONE.test(this.control.value)) return true;
    if (!this.isUntouched) this.errorMessage = WRONG_VALUE;
    return this.isUntouched && !this.isRequired;
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    setStyles(this.element, { color: this.phoneColor });
  }

  private get isUntouched(): boolean {
    return [this.firstText, UNFILLED].includes(this.control.value);
  }

  private get phoneColor(): string | undefined {
    return this.isUntouched ? this.props.placeholderColor : this.props.textColor;
  }
}

/** The number in a default value: a text, or a country's record with its `phone`. */
export function phoneOf(defaultValue: unknown): string {
  if (typeof defaultValue === 'string') return defaultValue;
  return (defaultValue as { phone?: string } | undefined)?.phone ?? '';
}

function completeNumber(text: string): string {
  const number = russianNumber(text);
  return number?.length === PLACES ? `7${number}` : '';
}

/** A number of another country stays as it is, and is refused. */
function masked(text: string, number = russianNumber(text)): string {
  const digits = digitsOf(text);
  if (number === undefined && digits) return `+${digits}`;
  return (number ?? '').padEnd(PLACES, '_').replace(/^(...)(...)(..)(..)$/, '+7 ($1) $2 - $3 - $4');
}
