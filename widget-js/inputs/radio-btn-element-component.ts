import type { FontProps } from '../elements/widget-element-component';
import {
  ChoiceGroupElementComponent,
  type ChoiceLook,
  type ChoiceOption,
} from './choice-group-element-component';
import type { InputProps } from './input-element-component';
import { uniqueName } from './unique-name';

interface RadioBtnProps extends InputProps, FontProps {
  radio: ChoiceLook & {
    size?: number;
    /** `elementId` names an element that is seen only while this button is chosen */
    availableBtns: (ChoiceOption & { elementId?: string })[];
  };
  textColor?: string;
}

export class RadioBtnElementComponent extends ChoiceGroupElementComponent<RadioBtnProps> {
  protected readonly kind = 'radio';
  protected readonly controlProps = { type: 'radio', name: uniqueName(this.props.name) };
  protected readonly options = this.props.radio.availableBtns;
  protected readonly look = {
    ...this.props.radio,
    markSize: this.props.radio.size,
    textColor: this.props.textColor,
  };

  override connect(): void {
    this.report('', true);
    super.connect();
  }

  protected onChoice({ value }: HTMLInputElement): void {
    this.showLinkedElement(value);
    this.report(value);
  }

  protected isAcceptable(): boolean {
    return !this.isRequired || this.getSelectedValues().length > 0;
  }

  protected override validationHighlightHandler(): void {
    const border = this.valid ? '2px solid rgb(204, 204, 204)' : this.invalidBorder;
    for (const { mark } of this.choices) mark.style.border = border;
  }

  private showLinkedElement(chosen: string): void {
    const target = this.options.find(({ value }) => String(value) === chosen)?.elementId;
    const linked = this.options.map(({ elementId }) => elementId).filter(Boolean);
    for (const element of this.page.elements) {
      if (!linked.includes(element.props.id)) continue;
      element.setElementVisibility(element.props.id === target ? 'visible' : 'hidden');
    }
  }
}
