import { createNode } from '../dom/node';
import { WidgetElementComponent } from '../elements/widget-element-component';
import { ownName } from '../names';
import { WidgetPageEventType } from '../records/widget-events';
import type { WidgetElementProps } from '../records/widget-props';

interface HiddenInputProps extends WidgetElementProps {
  hiddenInput?: string;
}

/** A value that the form sends along. */
export class HiddenInputElementComponent extends WidgetElementComponent<HiddenInputProps> {
  /** What comes from a source keeps its form: a list stays a list. */
  private readonly value =
    (this.props.defaultValue ?? '') === '' ? (this.props.hiddenInput ?? '') : this.props.defaultValue;

  override connect(): void {
    const item = { ...this.getDataProps(), value: this.value };
    this.page.dispatchEvent(WidgetPageEventType.DATA_CHANGE, item, true);
  }

  protected createElementContent(): HTMLElement {
    return createNode('input', ownName('widget-element__input'), {
      type: 'hidden',
      id: this.inputId,
      name: this.props.name ?? '',
      value: String(this.value),
    });
  }
}
