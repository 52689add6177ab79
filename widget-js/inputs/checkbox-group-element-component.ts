import type { FontProps } from '../elements/widget-element-component';
import {
  ChoiceGroupElementComponent,
  type ChoiceLook,
  type ChoiceOption,
} from './choice-group-element-component';
import type { InputProps } from './input-element-component';

interface CheckboxGroupProps extends InputProps, FontProps {
  group: ChoiceLook & { items: ChoiceOption[]; checkboxSize?: number; textColor?: string };
  /** how many must be checked */
  requiredCheckboxes?: { from?: number | string; to?: number | string };
}

export class CheckboxGroupElementComponent extends ChoiceGroupElementComponent<CheckboxGroupProps> {
  protected readonly kind = 'checkbox-group';
  protected readonly controlProps = { type: 'checkbox', name: this.props.name ?? '' };
  protected readonly options = this.props.group.items;
  protected readonly look = { ...this.props.group, markSize: this.props.group.checkboxSize };

  override connect(): void {
    this.report([], true);
    super.connect();
  }

  protected onChoice(): void {
    this.report(this.getSelectedValues(), true);
  }

  protected isAcceptable(): boolean {
    const { from, to } = this.props.requiredCheckboxes ?? {};
    const fewest = from === '' ? 1 : Number(from ?? 1); // 0 is a limit, too
    const most = Number(to || this.options.length);
    const checked = this.getSelectedValues().length;
    this.errorMessage = `Отметьте от ${fewest} до ${most} вариантов`;
    return !this.isRequired || (checked >= fewest && checked <= most);
  }

  protected override validationHighlightHandler(): void {
    for (const { mark } of this.choices) mark.style.outline = this.valid ? 'none' : this.invalidBorder;
  }
}
