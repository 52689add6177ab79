import { UNIQ_ID } from '../names';
import { ecomPageObject, type GamificationPage } from '../page-object';
import { readWidgetProps } from '../records/read-widget-props';
import type { NextWidget } from '../records/widget-actions';
import { WidgetModeType, type WidgetElementCustomProps, type WidgetProps } from '../records/widget-props';
import { LINE_LOST, WidgetsApiService } from '../server/widgets-api-service';
import type { WidgetsTrackService } from '../tracking/widgets-track-service';
import type { ContainerEnv } from '../widget/container-env';
import { WidgetComponent, type WidgetOptions } from '../widget/widget-component';
import { customElementEnv, documentEnv } from './container-envs';

type ShowId = string | null;

interface WidgetRequest extends Omit<WidgetOptions, 'props' | 'widgetsTrackService'> {
  hash: string;
  /** asked for when the container is there */
  showId: () => ShowId | Promise<ShowId>;
}

const WITHOUT_BODY_MS = 500;
/** A widget comes again only when more than this has passed since its last close. */
const REST_MS = 2000;

/** Decides whether a widget may be shown, fetches it, and keeps the open ones. */
export class WidgetsManagerService {
  private readonly widgetsApiService = new WidgetsApiService();
  /** popups and parts of the page */
  private widgets: readonly WidgetComponent[] = [];
  private testWidget?: WidgetComponent;
  private imageWidget?: WidgetComponent;
  /** the show id that was registered last */
  private widgetShowId?: ShowId;
  /** hashes of popups on their way to the screen */
  private readonly opening = new Set<string>();
  private containerEnv?: ContainerEnv;
  private ready?: Promise<unknown>;

  constructor(private readonly widgetsTrackService: WidgetsTrackService) {}

  /** Prepares the place for popups; what is to be shown earlier waits for it. */
  init(useDocument = false): void {
    this.ready = new Promise((done) => setTimeout(done, document.body ? 0 : WITHOUT_BODY_MS)).then(() =>
      this.getContainerEnv(useDocument),
    );
  }

  setWidgetShowId(showId: string): void {
    this.widgetShowId = showId;
  }

  async showWidget(
    hash: string,
    showId: ShowId = null,
    gamificationPage?: GamificationPage,
    elementsCustomProps: WidgetElementCustomProps[] = [],
    isWanted?: () => boolean,
  ): Promise<void> {
    if (!this.canShowWidget(hash)) return;
    await this.open({
      hash,
      showId: () => this.registerWidget(hash, showId),
      elementsCustomProps,
      mode: WidgetModeType.BASIC,
      gamificationId: gamificationPage?.gamification_id,
      gamificationPageId: gamificationPage?.id,
      isWanted,
    });
  }

  async embedWidget(
    hash: string,
    containerId: string,
    elementsCustomProps: WidgetElementCustomProps[] = [],
  ): Promise<void> {
    await this.open({
      hash,
      showId: () => this.registerWidget(hash, null),
      elementsCustomProps,
      mode: WidgetModeType.STATIC,
      containerId,
      container: document.getElementById(containerId),
    });
  }

  async previewWidget(hash: string, elementsCustomProps: WidgetElementCustomProps[] = []): Promise<void> {
    this.closeAllWidgets();
    await this.open({ hash, showId: () => null, elementsCustomProps, mode: WidgetModeType.TEST });
  }

  async manualPreviewWidget(
    widgetProps: WidgetProps,
    elementsCustomProps: WidgetElementCustomProps[] = [],
  ): Promise<void> {
    this.closeAllWidgets();
    const key = `${UNIQ_ID}${Date.now()}`;
    Object.assign(widgetProps, { id: 0, hash: key, showId: key });
    await this.ready;
    await this.manualCreateWidget(widgetProps, elementsCustomProps, WidgetModeType.TEST).show();
  }

  /** Draws the first page behind the host's own; at once, since the host waits for the node. */
  getWidgetPreviewImage(widgetProps: WidgetProps): HTMLElement | undefined {
    this.imageWidget = this.manualCreateWidget(widgetProps, [], WidgetModeType.IMAGE, true);
    this.imageWidget.show().catch(console.warn);
    return this.imageWidget.getFirstPageWrapper();
  }

  /** A host never hears the show id of a widget that it embeds, so there the hash is enough. */
  closeWidget(hash: string, showId: ShowId): void {
    const named = this.widgets.filter(
      (widget) =>
        widget.getHash() === hash && (widget.getShowId() === showId || (!showId && widget.isEmbedded)),
    );
    const widget = named.find(({ isOnPage }) => !isOnPage) ?? named[0];
    void widget?.close();
  }

  closeAllWidgets(): void {
    for (const widget of [...this.widgets, this.testWidget, this.imageWidget]) widget?.closeImmediately();
  }

  private canShowWidget(hash: string): boolean {
    const ofThisHash = (moment: { hash: string }) => moment.hash === hash;
    const shows = this.widgetsTrackService.getShowedWidgets().filter(ofThisHash);
    const closes = this.widgetsTrackService.getClosedWidgets().filter(ofThisHash);
    const isOpen = this.opening.has(hash) || shows.length !== closes.length;
    return !isOpen && (!closes.length || Date.now() - closes[0].time > REST_MS);
  }

  /** A widget is shown without an id rather than not at all. */
  private async registerWidget(hash: string, showId: ShowId): Promise<ShowId> {
    if (showId) return showId;
    try {
      const sessionKey = ecomPageObject().getSessionKey?.();
      if (sessionKey === undefined) return showId;
      this.widgetShowId = await this.widgetsApiService.getWidgetShowId(hash, showId, sessionKey);
      return this.widgetShowId;
    } catch {
      return showId;
    }
  }

  /** Nothing that goes wrong here reaches the host. */
  private async open(request: WidgetRequest): Promise<void> {
    const isPopup = request.mode === WidgetModeType.BASIC;
    if (isPopup) this.opening.add(request.hash);
    try {
      await this.ready;
      const widget = await this.createWidget(request);
      await widget.show();
    } catch (error) {
      console.warn(error);
      const isOff = (error as Error).cause !== LINE_LOST; // the service may say so by a page of text, too
      if (isOff) request.container?.dispatchEvent(new Event('ecom-widget-is-off'));
    } finally {
      if (isPopup) this.opening.delete(request.hash);
    }
  }

  private async createWidget(request: WidgetRequest): Promise<WidgetComponent> {
    const { hash, mode } = request;
    const showId = await request.showId();
    const props = await this.widgetsApiService.getWidgetProps(hash, showId);
    const widget: WidgetComponent = new WidgetComponent(
      {
        ...request,
        props: {
          ...props,
          closeCallback: () => this.forget(widget),
          nextCallback: (next) => this.openNext(next, request, showId),
        },
        widgetsTrackService: this.widgetsTrackService,
      },
      this.getContainerEnv(),
    );
    this.keep(widget, mode);
    return widget;
  }

  private manualCreateWidget(
    widgetProps: WidgetProps,
    elementsCustomProps: WidgetElementCustomProps[],
    mode: WidgetModeType,
    widgetHidden = false,
  ): WidgetComponent {
    const { widgetsTrackService } = this;
    const options = { props: readWidgetProps(widgetProps), elementsCustomProps, mode, widgetsTrackService };
    const widget = new WidgetComponent(options, this.getContainerEnv(), widgetHidden);
    this.keep(widget, mode);
    return widget;
  }

  /** Where this widget stood, on whichever page is asked for. */
  private openNext(
    next: NextWidget,
    { mode, elementsCustomProps, containerId, container }: WidgetRequest,
    showId: ShowId,
  ): void {
    const register = async () => {
      const registered = await this.widgetsApiService.getWidgetShowId(next.hash, this.widgetShowId || showId);
      this.widgetShowId = undefined;
      return registered;
    };
    void this.open({ ...next, showId: register, mode, elementsCustomProps, containerId, container });
  }

  private keep(widget: WidgetComponent, mode: WidgetModeType): void {
    if (mode === WidgetModeType.TEST) {
      this.testWidget?.closeImmediately(); // one at a time, however fast the previews follow each other
      this.testWidget = widget;
    } else if (mode !== WidgetModeType.IMAGE) {
      this.widgets = [...this.widgets, widget];
    }
  }

  private forget(widget: WidgetComponent): void {
    this.widgets = this.widgets.filter((other) => other !== widget);
    if (this.testWidget === widget) this.testWidget = undefined;
  }

  private getContainerEnv(useDocument = false): ContainerEnv {
    return (this.containerEnv ??= useDocument ? documentEnv() : customElementEnv());
  }
}
