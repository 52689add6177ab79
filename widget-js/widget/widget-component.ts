import { animate, NO_ANIMATION } from '../animations/animate';
import { ListenersService } from '../dom/listeners-service';
import { createNode } from '../dom/node';
import { arePicturesLost } from '../dom/pictures';
import type { WidgetElementComponent } from '../elements/widget-element-component';
import { ownName, STATIC_BOX } from '../names';
import { checkLogoEnabled } from '../page/page-layout';
import { isTooltip } from '../page/tooltips';
import { WidgetPageComponent } from '../page/widget-page-component';
import type { NextWidget } from '../records/widget-actions';
import {
  WidgetEventType,
  WidgetPageEventType,
  type PageSize,
  type PageToggle,
} from '../records/widget-events';
import { AVAILABLE_ELEMENTS, NO_SIZE_ELEMENTS, WidgetElementType } from '../records/widget-element-type';
import {
  WidgetModeType,
  type PageStyleProps,
  type WidgetElementCustomProps,
  type WidgetElementProps,
  type WidgetPage,
  type WidgetProps,
} from '../records/widget-props';
import type { WidgetsTrackService } from '../tracking/widgets-track-service';
import { calcAnimationDistance } from './animation-distance';
import type { ContainerEnv } from './container-env';
import { WidgetActions, type ActingWidget } from './widget-actions';
import { WidgetPlacement } from './widget-placement';
import { reportsOf, type WidgetReports } from './widget-reports';

export interface WidgetOptions {
  props: WidgetProps;
  elementsCustomProps: WidgetElementCustomProps[];
  widgetsTrackService: WidgetsTrackService;
  mode: WidgetModeType;
  /** the page to show first */
  pageId?: string;
  /** the host's element, for a widget that is part of the page */
  containerId?: string;
  /** That element as it was asked for: when it has gone, another one may have taken over its id. */
  container?: HTMLElement | null;
  gamificationId?: string;
  gamificationPageId?: string;
  /** asked when a popup is ready to appear */
  isWanted?: () => boolean;
}

const EVERY_PAGE_ID = ownName('page');
/** For so long nobody has seen a popup that has come: a tap was meant for what stood there before. */
const UNSEEN_MS = 700;

/** One shown widget: builds its pages, changes between them and goes away again. */
export class WidgetComponent implements ActingWidget {
  currentPageId: string | undefined;

  private widget?: HTMLElement;
  private widgetStatic?: HTMLElement;
  private closeButton?: HTMLElement;
  private placement?: WidgetPlacement;
  private widgetPages: readonly WidgetPageComponent[] = [];
  /** One after the other: what is asked for while a page still comes happens once it is there. */
  private pageChanges: Promise<void> = Promise.resolve();
  /** A widget that was closed before it had appeared was never shown. */
  private wasShown = false;
  /** What had the keyboard when a popup came. */
  private focusBefore?: HTMLElement | null;
  /** Whether a popup has come just now. */
  private isUnseen = false;
  private readonly listenersService = new ListenersService();
  private readonly props: WidgetProps;
  private readonly mode: WidgetModeType;
  private readonly reports: WidgetReports;
  private readonly actions: WidgetActions;

  constructor(
    private readonly options: WidgetOptions,
    private readonly containerEnv: ContainerEnv,
    private readonly widgetHidden = false,
  ) {
    const { props, mode, widgetsTrackService } = options;
    this.props = props;
    this.mode = mode;
    this.reports = reportsOf(mode, widgetsTrackService, props.hash, props.showId);
    this.actions = new WidgetActions(this, this.reports, {
      ...options,
      kvrOrganizationId: props.kvrOrganizationId,
    });
  }

  get elements(): readonly WidgetElementComponent[] {
    return this.widgetPages.flatMap(({ elements }) => elements);
  }

  getHash(): string {
    return this.props.hash;
  }

  getShowId(): string | null {
    return this.props.showId;
  }

  get isEmbedded(): boolean {
    return this.mode === WidgetModeType.STATIC;
  }

  /** An embedded widget goes from the page together with its place. */
  get isOnPage(): boolean {
    return !!this.widget?.isConnected;
  }

  getFirstPageWrapper(): HTMLElement | undefined {
    return this.widgetPages[0]?.wrapper;
  }

  /** Resolves when the first page has appeared. A widget that can't be drawn leaves nothing behind. */
  async show(): Promise<void> {
    if (this.widget) return;
    try {
      this.initWidget();
      this.createPages();
      const first =
        this.widgetPages.find(({ pageId }) => pageId === this.options.pageId) ?? this.widgetPages[0];
      if (this.isDialog && !(await this.isReadyToAppear(first))) return this.closeImmediately();
      this.pageChanges = this.togglePage(first, true);
      await this.pageChanges;
    } catch (error) {
      this.remove();
      throw error;
    }
    if (!this.widget) return; // closed meanwhile
    this.wasShown = true;
    this.reports.show();
    const later = this.widgetPages.filter(({ isShowed }) => !isShowed);
    for (const { wrapper } of later) void arePicturesLost(wrapper); // they have theirs when they are asked for
    if (this.mode === WidgetModeType.TEST) this.initCloseButton();
  }

  /** Waits until the page has fully appeared, except where nobody can see it leave. */
  async close(next?: NextWidget): Promise<void> {
    if (!this.isOnPage || !this.currentPage) return this.closeImmediately();
    this.currentPage.wrapper.inert = true;
    this.pageChanges = this.pageChanges.then(async () => {
      if (!this.currentPage) return; // closed already
      await this.togglePage(this.currentPage, false);
      if (!this.widget) return; // closed at once meanwhile
      this.remove();
      if (next) this.props.nextCallback?.(next);
    });
    await this.pageChanges;
  }

  closeImmediately(): void {
    if (this.widget) this.remove();
  }

  closeWithDelay(milliseconds: number): void {
    setTimeout(() => void this.close(), milliseconds);
  }

  async changePage(pageId: string | undefined, isAskedFor = false): Promise<void> {
    const next = this.widgetPages.find((page) => page.pageId === pageId);
    if (!next) return console.warn(`Page "${pageId}" is undefined`);
    const page = this.currentPage;
    if (!page || page.wrapper.inert) return; // it leaves already
    page.wrapper.inert = true;
    this.pageChanges = this.pageChanges.then(async () => {
      if (this.widget) await this.togglePage(page, false);
      if (!this.widget) return;
      const hasAppeared = this.togglePage(next, true);
      if (isAskedFor) this.placement?.showBeginning();
      await hasAppeared;
    });
    await this.pageChanges;
  }

  handOverValues(): void {
    this.widgetPages.forEach((page) => page.handOverValues());
  }

  get isSettled(): boolean {
    return !!this.currentPage?.isShowed && !this.isUnseen;
  }

  /** A popup that somebody is to see. */
  private get isDialog(): boolean {
    return !this.isEmbedded && this.mode !== WidgetModeType.IMAGE;
  }

  private get currentPage(): WidgetPageComponent | undefined {
    return this.widgetPages.find(({ pageId }) => pageId === this.currentPageId);
  }

  private initWidget(): void {
    const { containerId = '', container } = this.options;
    const root = createNode('div', ownName('widget'), { id: `${ownName('widget')}-${this.props.hash}` });
    if (this.widgetHidden) root.style.zIndex = '-1';
    if (this.isEmbedded) {
      const host = container ?? document.getElementById(containerId);
      if (!host?.isConnected) throw new Error(`Container "${containerId}" is undefined`);
      this.widgetStatic = createNode('div', STATIC_BOX, {}, root);
      host.append(this.widgetStatic);
    } else {
      this.containerEnv.appendMethod(Object.assign(root, { dismiss: () => this.close() }));
    }
    this.widget = root;
    this.placement = new WidgetPlacement(
      root,
      this.widgetStatic,
      this.listenersService,
      () => this.isSettled && void this.close(), // whoever taps earlier has meant what lies beneath
    );
  }

  /** Nobody wants a dimmed screen without anything on it. */
  private async isReadyToAppear(page: WidgetPageComponent): Promise<boolean> {
    const { wrapper } = page;
    const areLost = await arePicturesLost(wrapper);
    if (!this.widget || this.options.isWanted?.() === false) return false;
    if (areLost && !wrapper.textContent && !wrapper.querySelector('input, textarea')) {
      throw new Error('The pictures of a widget are lost');
    }
    const { activeElement } = this.widget.getRootNode() as ShadowRoot; // of another popup
    this.focusBefore = (activeElement ?? document.activeElement) as HTMLElement | null;
    tellHost(this.widget, 'ecom-popup-opens', this.props.hash);
    this.ignoreTaps(page);
    return true;
  }

  /** Until the popup can have been seen. Keys, "back" and timers do their work all the same. */
  private ignoreTaps(page: WidgetPageComponent): void {
    const delays = this.movingParts(page).map(({ animation: { appearance, appearanceDelay } }) =>
      appearance === 'none' ? 0 : appearanceDelay,
    );
    const setUnseen = (isUnseen: boolean) => {
      this.isUnseen = isUnseen;
      for (const { wrapper } of this.widgetPages) wrapper.style.pointerEvents = isUnseen ? 'none' : '';
    };
    setUnseen(true);
    setTimeout(setUnseen, Math.min(...delays) + UNSEEN_MS, false);
  }

  private createPages(): void {
    const available = this.props.elementsProps.filter(({ elementType }) => {
      const isKnown = AVAILABLE_ELEMENTS.includes(elementType);
      if (!isKnown) console.warn(`Element of type "${elementType}" is not implemented`);
      return isKnown;
    });
    const { pages } = this.props;
    if (!pages?.length) {
      const elementsProps = available.map((element) => ({ ...element, pageId: EVERY_PAGE_ID }));
      this.createPage({ id: EVERY_PAGE_ID }, elementsProps);
    } else if (this.mode === WidgetModeType.IMAGE) {
      this.createPage(pages[0], available);
    } else {
      pages.forEach((page) => this.createPage(page, available));
    }
  }

  private createPage(page: WidgetPage, allElements: readonly WidgetElementProps[]): void {
    const isImage = this.mode === WidgetModeType.IMAGE;
    const onPage = allElements.filter(({ pageId }) => pageId === page.id);
    const hasLogo = !isImage && checkLogoEnabled(this.props.logoEnabled, onPage);
    const component = new WidgetPageComponent(
      {
        pageId: page.id,
        elementsProps: onPage.filter(({ elementType }) => hasLogo || elementType !== WidgetElementType.LOGO),
        elementsCustomProps: this.options.elementsCustomProps,
        widget: this.widget as HTMLElement,
        widgetMargins: this.props.margins,
        styleProps: this.getPageStyleProps(page),
        isImage,
      },
      this.listenersService,
    );
    (this.widget as HTMLElement).append(component.create());
    this.widgetPages = [...this.widgetPages, component];
    if (!isImage) this.handlePageEvents(component);
  }

  private getPageStyleProps(page: WidgetPage): PageStyleProps {
    const { margins, position, overlay, animationMode, animation } = this.props;
    return {
      margins: page.margins ?? margins,
      position: page.position ?? position,
      // Only the page itself is wanted as a picture: an overlay would lie over the host's own page.
      overlay: this.mode === WidgetModeType.IMAGE ? { use: false } : (page.overlay ?? overlay),
      animationMode: page.animationMode ?? animationMode,
      animation: page.animation ?? animation,
    };
  }

  private handlePageEvents(page: WidgetPageComponent): void {
    this.actions.handlePageEvents(page, this.listenersService);
    this.listenersService.add({
      element: page.wrapper,
      event: WidgetPageEventType.WRAPPER_SCALE,
      method: ({ detail }: CustomEvent<PageSize>) => {
        if (page === this.currentPage) this.placement?.setContainerStyles(page.styleProps, detail);
      },
    });
    this.listenersService.add({
      element: this.widget as HTMLElement,
      event: WidgetEventType.PAGE_SHOWED,
      method: ({ detail }: CustomEvent<PageToggle>) => {
        if (detail.pageId === page.pageId) this.actions.onPageShowed(page);
      },
    });
  }

  /** Shows or hides a page: as a whole, or element by element. Resolves when that is over. */
  private async togglePage(page: WidgetPageComponent, visible: boolean): Promise<void> {
    const toggle: PageToggle = { pageId: page.pageId, visible };
    const { styleProps, wrapper } = page;
    this.dispatchEvent(WidgetEventType.TOGGLE_PAGE, toggle);
    this.currentPageId = page.pageId;
    page.isShowed = false;
    wrapper.inert = !visible;
    const size = page.getInitialSize();
    if (visible) {
      page.startTimer();
      this.placement?.setContainerStyles(styleProps, size);
      page.updateElementsValuesFromSources(this.actions.data);
      if (!page.isImage) this.actions.setDisabledButton();
    }

    const moving = this.movingParts(page);
    const shown = page.elements.filter(({ props }) => !isTooltip(props)).map(({ element }) => element);
    const still = [wrapper, ...shown].filter((node) => !moving.some((part) => part.node === node));

    if (visible) still.forEach((node) => (node.style.display = 'block'));
    if (visible && this.isDialog) this.announce(page);
    const direction = visible ? 'show' : 'close';
    const distance = calcAnimationDistance(styleProps.position, size);
    const runs = moving.map(({ node, animation }) => animate(node, animation, direction, distance));
    if (visible) this.dispatchEvent(WidgetEventType.PAGE_SHOWED, toggle);
    await Promise.all(runs);
    if (!visible) still.forEach((node) => (node.style.display = 'none'));
    page.isShowed = visible;
  }

  /** Whoever can't see hears what has come, and goes on from there. */
  private announce({ elements, styleProps: { overlay } }: WidgetPageComponent): void {
    const texts = elements.filter(({ props }) => props.elementType === WidgetElementType.ARBITRARY_TEXT);
    const names = [...texts, ...elements].map(({ element }) => element.textContent?.trim());
    const root = this.widget as HTMLElement;
    Object.assign(root, { role: 'dialog', tabIndex: -1, ariaModal: String(overlay.use) });
    root.ariaLabel = names.find(Boolean) ?? 'Сообщение';
    const isTypingBeneath = !overlay.use && document.activeElement?.matches('input, textarea');
    if (!isTypingBeneath) root.focus({ preventScroll: true });
  }

  /** The page moves as a whole, or each of its elements by itself. */
  private movingParts({ wrapper, elements, styleProps }: WidgetPageComponent) {
    if (this.mode === WidgetModeType.IMAGE) return [{ node: wrapper, animation: NO_ANIMATION }];
    if (styleProps.animationMode !== 'widgetElements')
      return [{ node: wrapper, animation: styleProps.animation }];
    return elements
      .filter(({ props }) => !isTooltip(props) && !NO_SIZE_ELEMENTS.includes(props.elementType))
      .map(({ element, props }) => ({ node: element, animation: props.animation }));
  }

  private dispatchEvent(type: WidgetEventType, detail: PageToggle): void {
    this.widget?.dispatchEvent(new CustomEvent(type, { detail }));
  }

  private initCloseButton(): void {
    const classes = `${ownName('widget__close-button')} ${ownName('icon-02-cancel')}`;
    this.closeButton = createNode('button', classes, { type: 'button', ariaLabel: 'Закрыть' });
    this.listenersService.add({ element: this.closeButton, event: 'click', method: () => void this.close() });
    this.containerEnv.appendMethod(this.closeButton);
  }

  private remove(): void {
    this.props.closeCallback?.(this.props.hash, this.props.showId);
    this.listenersService.removeAll();
    if (this.widgetStatic) this.widgetStatic.remove();
    else if (this.widget) {
      tellHost(this.widget, 'ecom-popup-closes', this.props.hash);
      this.containerEnv.removeMethod(this.widget);
      if (document.activeElement === document.body) this.focusBefore?.focus({ preventScroll: true });
    }
    if (this.closeButton) this.containerEnv.removeMethod(this.closeButton);
    this.placement?.release();
    this.widget = undefined;
    this.widgetPages = [];
    if (this.wasShown) this.reports.close();
  }
}

/** The event comes from the popup's node, whose `dismiss()` closes it: so the host's "back" can do it. */
function tellHost(popup: HTMLElement, event: string, hash: string): void {
  popup.dispatchEvent(new CustomEvent(event, { bubbles: true, composed: true, detail: hash }));
}
