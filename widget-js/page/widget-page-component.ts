import type { ListenersService } from '../dom/listeners-service';
import { createNode, px, setStyles } from '../dom/node';
import type { ElementPage } from '../elements/element-page';
import { TimerElementComponent } from '../elements/timer-element-component';
import type { WidgetElementComponent } from '../elements/widget-element-component';
import { inputIdOf, ownName } from '../names';
import {
  WidgetPageEventType,
  type PageSize,
  type WidgetDataItem,
  type WidgetPageEvents,
} from '../records/widget-events';
import { WidgetElementType } from '../records/widget-element-type';
import type {
  PageStyleProps,
  Sides,
  WidgetElementCustomProps,
  WidgetElementProps,
} from '../records/widget-props';
import { elementClassOf } from './element-classes';
import { fillPlaceholders } from './fill-placeholders';
import { needUpdateValue } from './need-update-value';
import { calcExtremeCoords, scaledSize, type Box } from './page-layout';
import { isTooltip, setTooltip, showOnHover } from './tooltips';

const READY_AFTER_MS = 1000;

export interface WidgetPageOptions {
  pageId: string;
  elementsProps: WidgetElementProps[];
  elementsCustomProps: WidgetElementCustomProps[];
  widget: HTMLElement;
  widgetMargins: Sides;
  styleProps: PageStyleProps;
  isImage: boolean;
}

/** One page of a widget: its elements in their places, and what they have to tell. */
export class WidgetPageComponent implements ElementPage {
  readonly pageId: string;
  readonly widget: HTMLElement;
  readonly isImage: boolean;
  readonly styleProps: PageStyleProps;
  readonly wrapper = createNode('div', ownName('widget__wrapper'));
  /** Elements that have been built anew stand at the end. */
  elements: readonly WidgetElementComponent[] = [];
  /** Whether the page has fully appeared and is not leaving. */
  isShowed = false;

  private readonly box: Box;
  /** At first nobody may listen yet. */
  private doValuesWait = true;
  private waitingEvents: { dataId: string | undefined; raise: () => void }[] = [];
  private readonly content = createNode('div', ownName('widget__content'));

  constructor(
    private readonly options: WidgetPageOptions,
    readonly listeners: ListenersService,
  ) {
    this.pageId = options.pageId;
    this.widget = options.widget;
    this.isImage = options.isImage;
    this.styleProps = options.styleProps;
    this.box = calcExtremeCoords(options.elementsProps);
  }

  create(): HTMLElement {
    const { left, top, width, height } = this.box;
    setStyles(this.wrapper, { width: px(width), height: px(height) });
    setStyles(this.content, { left: px(-left), top: px(-top) });
    this.wrapper.append(this.content);
    this.options.elementsProps.forEach((props, index) => this.createPageElement(props, index));
    if (!this.isImage) {
      this.elements.forEach((element) => this.connectTooltips(element));
      const resize = () => this.dispatchEvent(WidgetPageEventType.WRAPPER_SCALE, this.getInitialSize());
      this.listeners.add({ element: window, event: 'resize', method: resize });
    }
    setTimeout(() => this.becomeReady(), READY_AFTER_MS);
    return this.wrapper;
  }

  getInitialSize(): PageSize {
    return scaledSize(this.box, this.options.widgetMargins);
  }

  dispatchEvent<Type extends keyof WidgetPageEvents>(
    type: Type,
    detail: WidgetPageEvents[Type],
    waitUntilReady = false,
  ): void {
    const copy = detail && { ...detail };
    const raise = () => this.wrapper.dispatchEvent(new CustomEvent(type, { detail: copy }));
    const dataId = type === WidgetPageEventType.DATA_CHANGE ? (detail as WidgetDataItem).id : undefined;
    if (waitUntilReady && this.doValuesWait) {
      this.waitingEvents.push({ dataId, raise });
      return;
    }
    // A visitor may be faster than the first value, which must not undo their answer.
    if (dataId) this.waitingEvents = this.waitingEvents.filter((event) => event.dataId !== dataId);
    raise();
  }

  getElementCustomProp<Field extends keyof WidgetElementCustomProps>(
    elementId: string,
    field: Field,
  ): WidgetElementCustomProps[Field] | undefined {
    return this.options.elementsCustomProps.find(({ id }) => id === elementId)?.[field];
  }

  /** Only the last timer of a page counts. */
  startTimer(): void {
    const timers = this.elements.filter((element) => element instanceof TimerElementComponent);
    timers.at(-1)?.startTimer();
  }

  /** Takes over what the visitor has entered elsewhere: as values of inputs, and inside texts. */
  updateElementsValuesFromSources(data: readonly WidgetDataItem[]): void {
    for (const element of this.elements) {
      const { elementType, sourceElementId } = element.props;
      if (elementType === WidgetElementType.ARBITRARY_TEXT) {
        const { textContent = '' } = element.props as { textContent?: string };
        this.updatePageElement(element, fillPlaceholders(textContent, data));
      } else if (sourceElementId) {
        const source = data.find(({ id }) => id === inputIdOf(sourceElementId.trim()));
        const own = data.find(({ id }) => id === element.inputId);
        if (!source || !own || !needUpdateValue(source.value, own.value, elementType)) continue;
        const isPhone = elementType === WidgetElementType.PHONE_INPUT;
        this.updatePageElement(element, (isPhone && source.meta) || source.value);
      }
    }
  }

  /** From now on no value waits. */
  handOverValues(): void {
    this.doValuesWait = false;
    const events = this.waitingEvents;
    this.waitingEvents = [];
    events.forEach(({ raise }) => raise());
  }

  private becomeReady(): void {
    this.handOverValues();
    this.dispatchEvent(WidgetPageEventType.PAGE_READY, null);
  }

  private createPageElement(props: WidgetElementProps, index: number): WidgetElementComponent | undefined {
    const ElementClass = elementClassOf(props);
    if (!ElementClass) return undefined;
    const element = new ElementClass(props as never, index, this);
    this.elements = [...this.elements, element];
    this.content.append(element.createElement());
    element.connect();
    return element;
  }

  private updatePageElement(element: WidgetElementComponent, defaultValue: unknown): void {
    element.disconnect();
    element.element.remove();
    this.elements = this.elements.filter((other) => other !== element);
    const rebuilt = this.createPageElement({ ...element.props, defaultValue }, element.index);
    if (!rebuilt) return;
    rebuilt.setElementVisibility(element.getElementVisibility()); // a radio button may have changed it
    this.connectTooltips(rebuilt);
  }

  /** An element may be a tooltip itself, and have some. */
  private connectTooltips(element: WidgetElementComponent): void {
    const { elementsProps } = this.options;
    const anchor = elementsProps.find(({ id }) => id === element.props.tooltip?.elementId);
    if (anchor && isTooltip(element.props)) setTooltip(element, anchor);
    for (const { id, tooltip } of elementsProps.filter(isTooltip)) {
      if (tooltip?.elementId !== element.props.id) continue;
      showOnHover(element, () => this.elements.find(({ props }) => props.id === id));
    }
  }
}
