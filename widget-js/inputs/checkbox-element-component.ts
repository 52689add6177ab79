import { createNode, px, setStyles } from '../dom/node';
import { ownName } from '../names';
import { InputElementComponent, type InputProps } from './input-element-component';

interface CheckboxProps extends InputProps {
  checkbox?: {
    /** pixels */
    size?: number;
    checked?: boolean;
    backgroundColor?: string;
    color?: string;
    checkedColor?: string;
  };
  /** checkboxes that follow this one */
  subordinateElementsIds?: string[];
}

export class CheckboxElementComponent extends InputElementComponent<CheckboxProps> {
  private readonly control = createNode('input', ownName('checkbox__input'), {
    type: 'checkbox',
    id: this.inputId,
    name: this.props.name ?? '',
    checked: !!this.props.checkbox?.checked,
    ariaLabel: this.props.label || null,
  });
  private readonly mark = createNode('span', ownName('checkbox__label'));
  private readonly wrapper = createNode(
    'label',
    ownName('checkbox__label-wrapper'),
    {},
    this.control,
    this.mark,
  );

  override getElementInput(): HTMLInputElement {
    return this.control;
  }

  override connect(): void {
    this.report(this.control.checked, true);
    this.listen(this.control, 'change', () => this.onChange(new Set()));
    this.listenToHover();
  }

  /** By an outline, since a border would move the mark. */
  protected override validationHighlightHandler(): void {
    this.mark.style.outline = this.valid ? 'none' : this.invalidBorder;
  }

  setElementLabelStyles(isChecked: boolean): void {
    const { backgroundColor, color, checkedColor } = this.props.checkbox ?? {};
    const ink = isChecked ? checkedColor : color;
    setStyles(this.mark, { backgroundColor, color: ink, borderColor: ink });
  }

  protected isAcceptable(): boolean {
    return !this.isRequired || this.control.checked;
  }

  protected createElementContent(): HTMLElement {
    const box = createNode(
      'div',
      `${ownName('widget-element__input')} ${ownName('checkbox')}`,
      {},
      this.wrapper,
    );
    return createNode('div', ownName('widget-element__content'), {}, box, this.errorNode);
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    const size = this.props.checkbox?.size;
    setStyles(this.element, { overflow: this.isRequired ? 'visible' : undefined, fontSize: px(size) });
    setStyles(this.wrapper, { width: size && px(Number(size) + 2) });
    this.setElementLabelStyles(this.control.checked);
  }

  /** Its subordinates follow, and theirs; `reached` ends the round where boxes name each other. */
  private onChange(reached: Set<string>): void {
    reached.add(this.props.id);
    this.setElementLabelStyles(this.control.checked);
    this.markInputAsTouched();
    this.report(this.control.checked);
    for (const id of this.props.subordinateElementsIds ?? []) {
      const subordinate = this.page.elements.find(({ props }) => props.id === id);
      if (reached.has(id) || !(subordinate instanceof CheckboxElementComponent)) continue;
      subordinate.control.checked = this.control.checked;
      subordinate.onChange(reached);
    }
  }
}
