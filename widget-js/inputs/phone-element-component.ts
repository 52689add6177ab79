import { digitsOf, ForgivenDigit, numberIn } from '../../src/shared/phone-number';
import { createNode, setStyles } from '../dom/node';
import { ownName } from '../names';
import { setCaretAfterDigits } from './caret';
import { COUNTRIES, NUMBER_LENGTHS, type Country } from './countries';
import { FieldElementComponent, type FieldProps } from './field-element-component';
import { WRONG_VALUE } from './input-element-component';
import { phoneOf } from './phone-text-element-component';
import { russianNumber } from './russian-number';

interface PhoneElementProps extends FieldProps {
  /** the country to start with */
  mask?: Partial<Country>;
  maskColor?: string;
}

const CLASS = 'widget-phone-element';
const HOME_CODE = '+7';
const MOST_DIGITS = 15;

/** A phone number behind its country: a fixed one, or one of a list. */
export class PhoneElementComponent extends FieldElementComponent<PhoneElementProps> {
  private readonly isInternational = this.props.elementSubtype === 'international';
  private mask: Partial<Country> & { code: string } = this.firstMask();
  private readonly forgiven = new ForgivenDigit();
  protected readonly control = createNode('input', `${CLASS}__input`, {
    type: this.props.type ?? 'tel',
    value: this.withPlus(phoneOf(this.props.defaultValue)),
    inputMode: 'tel',
  });
  private readonly select = this.createSelect();

  override connect(): void {
    super.connect();
    this.listen(this.select, 'change', () => this.onMaskChange());
    this.listenToMask(
      () => this.setCaretPositionToPhoneEnd(),
      (isPasted) => this.checkPhoneInputMask(isPasted),
    );
    // A browser that fills the form in presses no keys.
    this.listen(this.control, 'change', () => this.rewrite(this.withPlus(this.control.value)));
  }

  checkPhoneInputMask(isPasted = false): void {
    const { value } = this.control;
    this.rewrite(this.withPlus(isPasted ? value.replace(this.mask.code, '') : value));
    this.setCaretPositionToPhoneEnd();
  }

  setCaretPositionToPhoneEnd(): void {
    setCaretAfterDigits(this.control, 1);
  }

  protected override validationHighlightHandler(): void {
    const { parentElement } = this.errorNode;
    if (parentElement) parentElement.style.border = this.valid ? '0px solid transparent' : this.invalidBorder;
  }

  protected override get firstValue(): string {
    return this.digits;
  }

  protected override reportValue(): void {
    this.setMaskStyle();
    this.report(this.digits);
  }

  protected override get meta(): object {
    return { ...this.mask, phone: this.digits };
  }

  protected isAcceptable(): boolean {
    const length = NUMBER_LENGTHS[this.code];
    const form = length ? new RegExp(`^\\${this.code}\\d{${length}}$`) : /^\+\d{11,15}$/;
    if (form.test(this.control.value)) return true;
    if (!this.isUnfilled) this.errorMessage = WRONG_VALUE;
    return this.isUnfilled && !this.isRequired;
  }

  protected override fieldNode(icons: HTMLElement[]): HTMLElement {
    if (icons.length) this.select.classList.add(ownName(`phone__${this.props.icon?.position}`));
    this.control.classList.remove(ownName('input__left')); // a left icon stands before the selector
    this.control.placeholder = this.mask.code;
    const field = createNode('div', CLASS, {}, this.select, ...icons, this.control);
    return createNode('div', ownName('widget-element__content'), {}, field, this.errorNode);
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    this.setMaskStyle();
  }

  private get isUnfilled(): boolean {
    return this.control.value === this.mask.code;
  }

  /** A country's code alone is no number yet. */
  private get digits(): string {
    return this.isUnfilled ? '' : digitsOf(this.control.value);
  }

  private setMaskStyle(): void {
    setStyles(this.element, { color: this.isUnfilled ? this.props.maskColor : this.props.textColor });
  }

  private firstMask(): Partial<Country> & { code: string } {
    const { defaultValue, mask } = this.props;
    const { value, code, label } = { ...mask, ...(defaultValue as object | undefined) } as Partial<Country>;
    return { value, code: code || HOME_CODE, label };
  }

  /** That of the numbers; the field of a Russian one may be set up with any other record. */
  private get code(): string {
    return this.isInternational ? this.mask.code : HOME_CODE;
  }

  /** A number that the country can't have stays as it is, and is refused. */
  private withPlus(text: string): string {
    const typed = this.forgiven.asTyped(text);
    const number = this.numberIn(typed);
    const digits = digitsOf(typed).slice(0, MOST_DIGITS);
    if (number === undefined && digits) return `+${digits}`;
    return number ? this.code + number : this.mask.code;
  }

  private numberIn(text: string): string | undefined {
    const code = digitsOf(this.code);
    const length = NUMBER_LENGTHS[this.code] ?? MOST_DIGITS - code.length;
    const number = this.isInternational ? numberIn(text, code, length) : russianNumber(text);
    return number ?? this.forgiven.numberIn(text, code, length);
  }

  private onMaskChange(): void {
    this.mask = COUNTRIES.find(({ value }) => value === this.select.value) ?? this.mask;
    this.control.value = this.mask.code;
    this.control.dispatchEvent(new Event('input')); // the code may be the same, the country is not
    this.setCaretPositionToPhoneEnd();
  }

  private createSelect(): HTMLSelectElement {
    const countries = this.isInternational
      ? COUNTRIES.map(({ value }) => [value, value])
      : [[HOME_CODE, 'RU']];
    const options = countries.map(([value, text]) => createNode('option', '', { value, textContent: text }));
    const select = createNode('select', `${CLASS}__select`, { ariaLabel: 'Страна' }, ...options);
    if (this.isInternational) {
      select.value = this.mask.value ?? ''; // a country that is not in the list leaves the choice open
    } else {
      select.disabled = true;
      select.classList.add(`${CLASS}__select_disabled`);
    }
    return select;
  }
}
