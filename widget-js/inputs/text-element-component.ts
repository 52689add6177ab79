import { createNode } from '../dom/node';
import { WidgetElementType } from '../records/widget-element-type';
import { FieldElementComponent, type FieldProps } from './field-element-component';
import { WRONG_VALUE } from './input-element-component';

const EMAIL = /.+@.+\..+/;

/** A single line of text, or an e-mail address. */
export class TextElementComponent<
  Props extends FieldProps = FieldProps,
> extends FieldElementComponent<Props> {
  protected readonly control = createNode('input', '', {
    type: this.props.type ?? 'text',
    value: this.firstText,
  });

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
