import { createNode } from '../dom/node';
import { WidgetElementType } from '../records/widget-element-type';
import { FieldElementComponent, type FieldProps } from './field-element-component';
import { WRONG_VALUE } from './input-element-component';

const EMAIL = /.+@.+\..+/;

/** A single line of text, or an e-mail address. */
export class TextElementComponent<
  Props extends FieldProps = FieldProps,
> extends FieldElementComponent<Props> {
  /** A browser's own number field drops a comma where its language has a decimal point: "2,5" would be 25. */
  private readonly isNumeric =
    this.props.type === 'number' || this.props.elementType === WidgetElementType.NUM_INPUT;
  protected readonly control = createNode('input', '', {
    type: this.isNumeric ? 'text' : (this.props.type ?? 'text'),
    value: this.firstText,
  });

  override connect(): void {
    super.connect();
    if (!this.isNumeric) return;
    this.control.inputMode = 'decimal';
    this.listen(this.control, 'input', () =>
      this.rewrite(this.control.value.replace(',', '.').replace(/[^\d.-]/g, '')),
    );
  }

  protected get firstText(): string {
    return String(this.props.defaultValue ?? '');
  }

  protected isAcceptable(): boolean {
    const text = this.control.value;
    if (!text) return !this.isRequired;
    if (this.props.elementType !== WidgetElementType.EMAIL_INPUT || EMAIL.test(text)) return true;
    this.errorMessage = WRONG_VALUE;
    return false;
  }
}
