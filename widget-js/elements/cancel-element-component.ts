import { createNode, px, setStyles } from '../dom/node';
import { ownName } from '../names';
import type { WidgetCancelAction } from '../records/widget-actions';
import { WidgetPageEventType, type DataProps } from '../records/widget-events';
import type { WidgetElementProps } from '../records/widget-props';
import { WidgetElementComponent } from './widget-element-component';

interface CancelProps extends WidgetElementProps {
  /** the name of a glyph, such as "01-cancel" */
  icon?: string;
  iconColor?: string;
  iconSize?: number;
  backgroundColor?: string;
  cancelAction?: WidgetCancelAction;
}

/** The cross that closes a widget. */
export class CancelElementComponent extends WidgetElementComponent<CancelProps> {
  override connect(): void {
    this.listen(this.element, 'click', () => {
      this.page.dispatchEvent(WidgetPageEventType.EXTRA_DATA_CHANGE, this.getDataProps());
      this.page.dispatchEvent(WidgetPageEventType.CANCEL_CLICK, this.props.cancelAction ?? {});
    });
  }

  override getDataProps(): DataProps {
    return { id: this.inputId, type: 'button', value: this.props.label };
  }

  protected createElementContent(): HTMLElement {
    const { icon = '01-cancel', label } = this.props;
    const classes = `${ownName('widget-element__content')} ${ownName(`icon-${icon}`)}`;
    return createNode('button', classes, { type: 'button', ariaLabel: label || 'Закрыть' });
  }

  protected override setElementStyles(): void {
    super.setElementStyles();
    const { backgroundColor, iconSize, iconColor } = this.props;
    setStyles(this.element, { backgroundColor, fontSize: px(iconSize), color: iconColor, cursor: 'pointer' });
  }
}
