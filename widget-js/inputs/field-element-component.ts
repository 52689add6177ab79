import { createNode, px, setStyles } from '../dom/node';
import {
  borderStyle,
  fontStyles,
  iconNodes,
  type FontProps,
  type Icon,
} from '../elements/widget-element-component';
import { ownName } from '../names';
import type { Border, Sides } from '../records/widget-props';
import { InputElementComponent, type InputProps } from './input-element-component';

export interface FieldProps extends InputProps, FontProps {
  type?: string;
  textAlign?: string;
  placeholder?: string;
  placeholderColor?: string;
  textColor?: string;
  backgroundColor?: string;
  border?: Border;
  paddingsProps?: Sides;
  icon?: Icon;
}

const PADDINGS: Sides = { top: 2, right: 2, bottom: 2, left: 2 };

/** An input into which the visitor types: a bordered field, perhaps with an icon. */
export abstract class FieldElementComponent<
  Props extends FieldProps = FieldProps,
  Control extends HTMLInputElement | HTMLTextAreaElement = HTMLInputElement,
> extends InputElementComponent<Props> {
  protected abstract readonly control: Control;
  /** Begins the class names of the icon and its sides. */
  protected readonly iconName: string = 'input__icon';

  override getElementInput(): Control {
    return this.control;
  }

  protected override validationHighlightHandler(): void {
    const border = this.valid ? borderStyle(this.props.border) : this.invalidBorder;
    this.control.style.border = border ?? '';
  }

  override connect(): void {
    this.report(this.firstValue, true);
    this.listen(this.control, 'input', () => {
      this.validateInput();
      this.reportValue();
    });
    // Not earlier: the first letters of a right answer are no mistake.
    this.listen(this.control, 'blur', () => this.markInputAsTouched());
    this.listenToHover();
  }

  protected get firstValue(): unknown {
    return this.props.defaultValue;
  }

  protected reportValue(): void {
    this.report(this.control.value);
  }

  protected createElementContent(): HTMLElement {
    const { icon, name, label, placeholder, paddingsProps } = this.props;
    const icons = iconNodes(
      icon,
      `${ownName(this.iconName)} ${ownName(`${this.iconName}_${icon?.position}`)}`,
    );
    this.control.id = this.inputId;
    this.control.name = name ?? '';
    this.control.placeholder = placeholder ?? '';
    this.control.ariaLabel = label || placeholder || null;
    this.control.classList.add(ownName('widget-element__input'));
    if (icons.length) this.control.classList.add(ownName(`input__${icon?.position}`));
    const { top, right, bottom, left } = { ...PADDINGS, ...paddingsProps };
    this.control.style.padding = [top, right, bottom, left].map(px).join(' ');
    return this.fieldNode(icons);
  }

  protected fieldNode(icons: HTMLElement[]): HTMLElement {
    const classes = `${ownName('widget-element__content')} ${ownName('input__wrapper')}`;
    return createNode('div', classes, {}, ...icons, this.control, this.errorNode);
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    const { border, textAlign, textColor, backgroundColor, placeholderColor } = this.props;
    setStyles(this.element, {
      overflow: 'visible',
      cursor: 'text',
      border: borderStyle(border),
      textAlign,
      color: textColor,
      backgroundColor,
      ...fontStyles(this.props),
      '--field-border': px(border?.size),
      '--placeholder': placeholderColor,
    });
  }

  /** The visitor types where the digits end, whether they came to the field by a tap or by the keyboard. */
  protected listenToMask(placeCaret: () => void, checkMask: (isPasted?: boolean) => void): void {
    this.listen(this.control, 'focusin', placeCaret);
    const isSelecting = () => this.control.selectionStart !== this.control.selectionEnd; // to type over it
    this.listen(this.control, 'click', () => isSelecting() || placeCaret());
    this.listen<KeyboardEvent>(this.control, 'keyup', ({ key, isComposing }) => {
      if (key !== 'Tab' && !isComposing && !isSelecting()) checkMask(); // who just arrives has not typed anything
    });
    this.listen<InputEvent>(this.control, 'input', ({ inputType }) => {
      if (inputType === 'insertFromPaste') checkMask(true); // a phone's menu presses no key
    });
  }

  /** Writes a text as if the visitor had typed it. */
  protected rewrite(text: string): void {
    if (text === this.control.value) return; // the caret would jump for nothing
    this.control.value = text;
    this.control.dispatchEvent(new Event('input'));
  }
}
