import type { ListenersService } from '../dom/listeners-service';
import { createNode, setStyles } from '../dom/node';
import { safeArea } from '../dom/safe-area';
import { ownName } from '../names';
import type { PageSize } from '../records/widget-events';
import type { PageStyleProps, Sides, WidgetPosition } from '../records/widget-props';

const OVERLAY = ownName('widget-overlay');
const NO_SCROLL = ownName('widget-no-scroll');
const SELECT_OPEN = ownName('select_open');

/** Puts a widget's root in its place, as large as fits, and draws the overlay under it. */
export class WidgetPlacement {
  /** Each popup has one of its own: it must not go with another popup. */
  private readonly overlay = createNode('div', OVERLAY);
  /** the width of the host's place when it was filled last, and how to fill it again */
  private filledWidth = 0;
  private fillAgain?: () => void;

  constructor(
    private readonly root: HTMLElement,
    /** the box in the host's page, for a widget that is part of it */
    private readonly staticBox: HTMLElement | undefined,
    private readonly listeners: ListenersService,
    private readonly onOverlayClick: () => void,
  ) {
    // In the next frame, since a change of the box inside its own observer counts as an error of the page.
    const follow = () => requestAnimationFrame(() => this.followStaticBox());
    if (staticBox) new ResizeObserver(follow).observe(staticBox);
  }

  setContainerStyles({ margins, position, overlay }: PageStyleProps, size: PageSize): void {
    this.release();
    if (overlay.use) this.showOverlay(overlay);
    if (this.staticBox) this.fillStaticBox(this.staticBox, margins, size);
    else this.placePopup(margins, position, size);
  }

  /** The last page may have been longer, and its button far below. */
  showBeginning(): void {
    const beginning = createNode('div');
    this.staticBox?.prepend(beginning);
    beginning.scrollIntoView?.({ block: 'nearest' });
    beginning.remove();
  }

  /** Takes the overlay away and gives the page back its scrolling, unless another popup still lies over it. */
  release(): void {
    const popups = this.overlay.parentNode;
    if (!popups) return;
    this.overlay.remove();
    if (!popups.querySelector(`.${OVERLAY}`)) document.body.classList.remove(NO_SCROLL);
  }

  private placePopup(margins: Sides, { vertical, horizontal }: WidgetPosition, size: PageSize): void {
    const { top, right, bottom, left } = margins;
    const { scale } = size;
    const safe = safeArea();
    // Scaling about the centre leaves an empty edge on each side.
    const x = calcWrapperOffset(size.width, scale);
    const y = calcWrapperOffset(size.height, scale);
    const isMiddleX = horizontal !== 'left' && horizontal !== 'right';
    const isMiddleY = vertical !== 'top' && vertical !== 'bottom';
    const moves = [isMiddleX && 'translateX(-50%)', isMiddleY && 'translateY(-50%)', `scale(${scale})`];
    this.root.style.inset = ''; // another page may have stood elsewhere
    setStyles(this.root, {
      margin: `${top}px ${right}px ${bottom}px ${left}px`,
      // The margins count when the page is centred, or it would stand beside the middle.
      ...(isMiddleX
        ? { left: `calc(50% - ${(left + right + safe.right - safe.left) / 2}px)` }
        : { [horizontal]: `${safe[horizontal] - x}px` }),
      ...(isMiddleY
        ? { top: `calc(50% - ${(top + bottom + safe.bottom - safe.top) / 2}px)` }
        : { [vertical]: `${safe[vertical] - y}px` }),
      transform: moves.filter(Boolean).join(' '),
    });
  }

  /** The host's place may be hidden at first, and may change its width when the window does not. */
  private followStaticBox(): void {
    const width = this.staticBox?.clientWidth;
    if (width && width !== this.filledWidth) this.fillAgain?.();
  }

  private fillStaticBox(box: HTMLElement, margins: Sides, size: PageSize): void {
    this.fillAgain = () => this.fillStaticBox(box, margins, size);
    this.filledWidth = box.clientWidth;
    if (!this.filledWidth) return; // hidden: its height stays, or the page would lose its scroll position
    const { top, right, bottom, left } = margins;
    const scale = this.filledWidth / (size.width + left + right);
    box.style.height = `${(size.height + top + bottom) * scale}px`;
    setStyles(this.root, {
      position: 'relative',
      padding: `${top}px ${right}px ${bottom}px ${left}px`,
      transform: `scale(${scale})`,
      transformOrigin: '0 0',
    });
  }

  private showOverlay({ color, clickable }: PageStyleProps['overlay']): void {
    this.root.before(this.overlay);
    setStyles(this.overlay, {
      display: 'block',
      backgroundColor: color ?? 'transparent',
      position: this.staticBox ? 'absolute' : 'fixed',
    });
    document.body.classList.toggle(NO_SCROLL, !this.staticBox);
    const click = { element: this.overlay, event: 'click', method: this.closeByOverlay };
    this.listeners.remove(click); // one is enough, however often the widget is placed
    if (clickable) this.listeners.add(click);
  }

  /** The first tap beside an open list only closes the list. */
  private readonly closeByOverlay = (): void => {
    if (!this.root.querySelector(`.${SELECT_OPEN}`)) this.onOverlayClick();
  };
}

function calcWrapperOffset(size: number, scale: number): number {
  return (size - size * scale) / 2;
}
