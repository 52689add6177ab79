import { createNode, setStyles } from '../dom/node';
import { FieldElementComponent, type FieldProps } from './field-element-component';

interface TextAreaProps extends FieldProps {
  color?: string;
}

export class TextAreaElementComponent extends FieldElementComponent<TextAreaProps, HTMLTextAreaElement> {
  protected readonly control = createNode('textarea', '', {
    value: String(this.props.defaultValue ?? ''),
    required: this.isRequired,
  });
  protected override readonly iconName = 'text-area__icon';

  protected isAcceptable(): boolean {
    return !this.isRequired || this.control.value !== '';
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    setStyles(this.element, { color: this.props.color });
  }
}
