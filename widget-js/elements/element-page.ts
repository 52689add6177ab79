import type { ListenersService } from '../dom/listeners-service';
import type { WidgetPageEvents } from '../records/widget-events';
import type { WidgetElementCustomProps } from '../records/widget-props';
import type { WidgetElementComponent } from './widget-element-component';

/** What an element may ask of the page on which it stands. */
export interface ElementPage {
  readonly pageId: string;
  /** A picture for an editor: nobody will fill it in. */
  readonly isImage: boolean;
  /** The widget's root, which tells when pages come and go. */
  readonly widget: HTMLElement;
  readonly elements: readonly WidgetElementComponent[];
  readonly listeners: ListenersService;

  /** Tells the widget. What waits until the page is ready is heard by nobody before that. */
  dispatchEvent<Type extends keyof WidgetPageEvents>(
    type: Type,
    detail: WidgetPageEvents[Type],
    waitUntilReady?: boolean,
  ): void;

  /** What the host gave for this element with the show. */
  getElementCustomProp<Field extends keyof WidgetElementCustomProps>(
    elementId: string,
    field: Field,
  ): WidgetElementCustomProps[Field] | undefined;
}
