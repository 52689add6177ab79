import { createNode } from '../dom/node';
import { borderStyle, WidgetElementComponent } from '../elements/widget-element-component';
import { ownName } from '../names';
import { WidgetPageEventType } from '../records/widget-events';
import type { Border, WidgetElementProps } from '../records/widget-props';

export interface InputProps extends WidgetElementProps {
  required?: { use: boolean; message?: string };
  invalidBorder?: Border;
}

export const WRONG_VALUE = 'Некорректное значение';
const INVALID_BORDER: Border = { size: 1, color: 'rgba(255, 0, 0, 1)' };

/** An element that asks the visitor for something: it checks the answer and reports it to the widget. */
export abstract class InputElementComponent<
  Props extends InputProps = InputProps,
> extends WidgetElementComponent<Props> {
  protected valid = false;
  /** Nobody is told of a mistake before they had a chance to make it. */
  protected touched = false;
  protected errorMessage = '';
  protected readonly errorNode = createNode('div', ownName('widget-element__input-error'), { role: 'alert' });

  override createElement(): HTMLElement {
    super.createElement();
    this.validateInput();
    return this.element;
  }

  validateInput(): void {
    this.errorMessage = this.props.required?.message ?? '';
    this.valid = this.isAcceptable();
    this.errorNode.textContent = this.errorMessage;
    this.errorNode.style.display = this.touched && !this.valid ? 'block' : 'none';
    if (this.touched) this.validationHighlightHandler();
  }

  markInputAsTouched(): void {
    this.touched = true;
    this.validateInput();
  }

  getValid(): boolean {
    return this.valid;
  }

  /** A later answer has taken this one out of sight. */
  get isForgone(): boolean {
    return this.touched && this.getElementVisibility() === 'hidden';
  }

  /** The single field of this input, where it has one. */
  getElementInput(): HTMLInputElement | HTMLTextAreaElement | undefined {
    return undefined;
  }

  /** Shows at the input itself whether its answer is accepted. */
  protected validationHighlightHandler(): void {
    // some inputs have only their message
  }

  /** Whether the present answer may be sent. May set a more telling message than that of the settings. */
  protected abstract isAcceptable(): boolean;

  protected get isRequired(): boolean {
    return !!this.props.required?.use;
  }

  protected get invalidBorder(): string {
    return borderStyle(this.props.invalidBorder ?? INVALID_BORDER) as string;
  }

  /** What the widget keeps beside the value. */
  protected get meta(): object | undefined {
    return undefined;
  }

  /** The first value waits until the widget listens. */
  protected report(value: unknown, waitUntilReady = false): void {
    const item = { ...this.getDataProps(), value, ...(this.meta && { meta: this.meta }) };
    this.page.dispatchEvent(WidgetPageEventType.DATA_CHANGE, item, waitUntilReady);
  }
}
