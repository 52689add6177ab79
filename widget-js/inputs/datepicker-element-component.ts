import { createNode } from '../dom/node';
import { ownName } from '../names';
import { FieldElementComponent } from './field-element-component';

const HIGHEST_YEAR = 3000;
const HIGHEST_DATE = `${HIGHEST_YEAR}-01-01`;

/** A date: the control holds year-month-day, the widget's values are day-month-year. */
export class DatepickerElementComponent extends FieldElementComponent {
  protected readonly control = createNode('input', '', {
    type: 'date',
    max: HIGHEST_DATE,
    value: turned(String(this.props.defaultValue ?? '')),
  });

  override connect(): void {
    this.listen(this.control, 'input', () => this.validateDateInput()); // first, so that the capped date is reported
    super.connect();
  }

  protected override reportValue(): void {
    this.report(turned(this.control.value));
  }

  protected isAcceptable(): boolean {
    return !this.isRequired || this.control.value !== '';
  }

  protected override fieldNode(icons: HTMLElement[]): HTMLElement {
    if (icons.length) this.control.classList.add(ownName(`datepicker__icon-${this.props.icon?.position}`));
    return super.fieldNode(icons);
  }

  private validateDateInput(): void {
    if (Number(this.control.value.split('-')[0]) > HIGHEST_YEAR) this.control.value = HIGHEST_DATE;
  }
}

function turned(date: string): string {
  return date.split('-').reverse().join('-');
}
