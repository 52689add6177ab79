import { inputIdOf } from '../names';
import type { WidgetDataItem } from '../records/widget-events';

/** Puts what the visitor has entered in place of "{{12}}", the id of its element; nothing where there is nothing. */
export function fillPlaceholders(
  text: string,
  data: readonly WidgetDataItem[],
  write: (value: string) => string = (value) => value,
): string {
  return text.replace(/\{\{\s*(\d+)\s*\}\}/g, (_, elementId: string) => {
    const value = data.find(({ id }) => id === inputIdOf(elementId))?.value;
    return value ? write(String(value)) : '';
  });
}
