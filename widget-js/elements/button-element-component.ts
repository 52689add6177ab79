import type { WidgetButtonAction, WidgetHoverAction } from '../records/widget-actions';
import { WidgetPageEventType, type DataProps } from '../records/widget-events';
import { StateButtonElementComponent, type StateButtonProps } from './state-button-element-component';

interface ButtonProps extends StateButtonProps {
  buttonAction?: WidgetButtonAction;
  buttonActionHover?: WidgetHoverAction;
  /** "submit" reports the form as soon as the page is shown */
  buttonActionShow?: { type?: string };
}

export class ButtonElementComponent extends StateButtonElementComponent<ButtonProps> {
  override connect(): void {
    super.connect();
    if (this.props.buttonActionHover) this.listenToHover(this.props.buttonActionHover);
  }

  override getDataProps(): DataProps {
    return { id: this.inputId, type: 'button', value: this.props.label };
  }

  protected get needsValidPage(): boolean {
    return this.props.buttonAction?.type === 'submit';
  }

  protected onClick(): void {
    const { buttonAction } = this.props;
    if (buttonAction) this.page.dispatchEvent(WidgetPageEventType.BUTTON_CLICK, buttonAction);
  }
}
