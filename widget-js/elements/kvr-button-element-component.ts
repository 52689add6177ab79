import type { WidgetButtonAction } from '../records/widget-actions';
import { WidgetPageEventType, type DataProps } from '../records/widget-events';
import { StateButtonElementComponent, type StateButtonProps } from './state-button-element-component';

export interface KvrButtonProps extends StateButtonProps {
  kvrButtonActionRegistered?: WidgetButtonAction;
  kvrButtonActionExists?: WidgetButtonAction;
  registrationChannel?: { id: string };
  buyerGroup?: { id: string };
}

/** Registers the visitor with the loyalty platform. */
export class KvrButtonElementComponent extends StateButtonElementComponent<KvrButtonProps> {
  protected readonly needsValidPage = true;

  override getDataProps(): DataProps {
    return { id: this.inputId, type: 'kvrButton', value: this.props.label };
  }

  setLabel(text = this.props.title ?? ''): void {
    this.label.textContent = text;
  }

  protected onClick(): void {
    this.page.dispatchEvent(WidgetPageEventType.KVR_BUTTON_CLICK, this.props);
  }
}
