import { vi } from 'vitest';
import { ListenersService } from '../dom/listeners-service';
import { inputIdOf, ownName } from '../names';
import { WidgetPageComponent } from '../page/widget-page-component';
import { readWidgetProps } from '../records/read-widget-props';
import { WidgetPageEventType, type WidgetDataItem } from '../records/widget-events';
import type { WidgetElementCustomProps } from '../records/widget-props';

vi.stubGlobal(
  'ResizeObserver',
  class {
    observe = () => undefined;
  },
);

/** A page with these elements, as a test sees and uses it. Ids are "1", "2" … unless given. */
export function pageOf(elements: object[], elementsCustomProps: WidgetElementCustomProps[] = []) {
  const widgetProps = readWidgetProps({
    elementsProps: elements.map((props, index) => ({ id: String(index + 1), ...props })),
  });
  const widget = document.createElement('div');
  const options = { pageId: 'page', widget, widgetMargins: widgetProps.margins, isImage: false };
  const page = new WidgetPageComponent(
    { ...options, elementsProps: widgetProps.elementsProps, elementsCustomProps, styleProps: widgetProps },
    new ListenersService(),
  );
  const events: [type: string, detail: unknown][] = [];
  for (const type of Object.values(WidgetPageEventType)) {
    page.wrapper.addEventListener(type, (event) => events.push([type, (event as CustomEvent).detail]));
  }
  widget.append(page.create());
  document.body.replaceChildren(widget);

  const box = (id: string) => document.getElementById(ownName(id)) as HTMLElement;
  const control = (id: string) => document.getElementById(inputIdOf(id)) as HTMLInputElement;
  const leave = (id: string) => control(id).dispatchEvent(new Event('blur'));
  const press = (id: string) => control(id).dispatchEvent(new Event('keyup'));
  return {
    page,
    events,
    box,
    control,
    /** Writes the text at the end of what is there, or in place of it, key by key as a visitor would, and leaves. */
    type(id: string, text: string, inPlace = false): void {
      if (inPlace) control(id).value = '';
      for (const key of text) {
        const { value, selectionEnd } = control(id);
        const caret = selectionEnd ?? value.length;
        control(id).value = value.slice(0, caret) + key + value.slice(caret);
        control(id).dispatchEvent(new Event('input'));
        press(id);
      }
      leave(id);
    },
    leave,
    /** what the visitor reads under the input, if anything */
    error(id: string): string {
      const node = box(id).querySelector<HTMLElement>(`.${ownName('widget-element__input-error')}`);
      return node?.style.display === 'block' ? (node.textContent ?? '') : '';
    },
    /** the values reported by the elements, oldest first */
    values: () =>
      events.flatMap(([type, detail]) =>
        type === WidgetPageEventType.DATA_CHANGE ? [(detail as WidgetDataItem).value] : [],
      ),
  };
}
