import { createNode, px, setStyles } from '../dom/node';
import { fontStyles, type FontProps } from '../elements/widget-element-component';
import { ownName } from '../names';
import { InputElementComponent, type InputProps } from './input-element-component';

export interface ChoiceOption {
  label?: string;
  value: string;
}

export interface ChoiceLook {
  flexDirection?: 'row' | 'column';
  /** pixels */
  spaceBetweenBtn?: number;
  /** the edge of the marks */
  color?: string;
  /** the fill of a mark that is not chosen */
  backgroundColor?: string;
  checkedColor?: string;
}

interface Choice {
  control: HTMLInputElement;
  /** drawn in place of the control */
  mark: HTMLElement;
  container: HTMLElement;
}

/** Options in a line, each a mark and a text; all of it can be tapped. */
export abstract class ChoiceGroupElementComponent<
  Props extends InputProps & FontProps,
> extends InputElementComponent<Props> {
  protected choices: readonly Choice[] = [];

  protected abstract readonly kind: 'checkbox-group' | 'radio';
  protected abstract readonly controlProps: Partial<HTMLInputElement>;
  protected abstract readonly options: readonly ChoiceOption[];
  protected abstract readonly look: ChoiceLook & { markSize?: number; textColor?: string };

  override connect(): void {
    for (const { control } of this.choices) {
      this.listen(control, 'click', () => {
        this.fillMarks();
        this.markInputAsTouched();
        this.onChoice(control);
      });
    }
    this.listenToHover();
  }

  protected abstract onChoice(control: HTMLInputElement): void;

  protected getSelectedValues(): string[] {
    return this.choices.filter(({ control }) => control.checked).map(({ control }) => control.value);
  }

  protected createElementContent(): HTMLElement {
    this.choices = this.options.map((option, index) => this.createChoice(option, index));
    const box = createNode('div', ownName('widget-element__input'), {
      role: this.kind === 'radio' ? 'radiogroup' : 'group',
      ariaLabel: this.props.label || null,
    });
    box.append(...this.choices.map(({ container }) => container));
    box.style.flexDirection = this.look.flexDirection ?? '';
    const classes = `${ownName('widget-element__content')} ${ownName(this.kind)}`;
    return createNode('div', classes, {}, box, this.errorNode);
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    const { flexDirection, spaceBetweenBtn, textColor, markSize, color } = this.look;
    const isColumn = flexDirection === 'column';
    this.element.style.overflow = 'visible';
    this.choices.forEach(({ container, mark }, index) => {
      const space = isColumn || index < this.choices.length - 1 ? px(spaceBetweenBtn) : undefined;
      const margin = isColumn ? { marginBottom: space } : { marginRight: space };
      setStyles(container, { ...margin, color: textColor, ...fontStyles(this.props) });
      setStyles(mark, { fontSize: px(markSize), borderColor: color });
    });
    this.fillMarks();
  }

  private createChoice(option: ChoiceOption, index: number): Choice {
    const control = createNode('input', ownName(`${this.kind}__input`), {
      ...this.controlProps,
      id: `${this.inputId}-${index}`,
      value: option.value,
    });
    const mark = createNode('span', ownName(`${this.kind}__label`));
    const text = createNode('span', ownName(`${this.kind}__text`), { textContent: option.label ?? '' });
    const container = createNode('label', ownName(`${this.kind}__container`), {}, control, mark, text);
    return { control, mark, container };
  }

  private fillMarks(): void {
    const { checkedColor, backgroundColor } = this.look;
    for (const { control, mark } of this.choices) {
      mark.style.backgroundColor = (control.checked ? checkedColor : backgroundColor) ?? '';
    }
  }
}
