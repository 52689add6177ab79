import { WidgetElementType } from '../records/widget-element-type';

function isEmpty(value: unknown): boolean {
  return value === undefined || value === null || value === '' || (Array.isArray(value) && !value.length);
}

/** Whether an element takes over the value of its source. What the visitor has entered stays, but for numbers. */
export function needUpdateValue(source: unknown, own: unknown, elementType: WidgetElementType): boolean {
  switch (elementType) {
    case WidgetElementType.EMAIL_INPUT:
    case WidgetElementType.TEXT_INPUT:
    case WidgetElementType.PHONE_INPUT:
    case WidgetElementType.TEXT_AREA:
    case WidgetElementType.DATEPICKER:
    case WidgetElementType.TIMEPICKER:
    case WidgetElementType.MULTISELECT:
      return isEmpty(own) && !isEmpty(source);
    case WidgetElementType.STAR_RATING:
      return !own && !!source;
    case WidgetElementType.NUM_INPUT:
      return own !== source;
    case WidgetElementType.HIDDEN_INPUT:
      return true;
    default:
      return false;
  }
}
