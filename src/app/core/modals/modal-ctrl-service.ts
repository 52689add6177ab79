import { inject, Injectable, type Type } from '@angular/core';
import type { ModalOptions as KitModalOptions } from '@ionic/angular';
import { AreasService } from '../areas/areas-service';
import { ModalController } from '../kit';
import { AppLoadingStateService } from '../store/app/app-loading-state-service';
import { leaveAnimation } from './leave-animation';
import { REFUSED, REMOVED, type SheetInputs, type SheetName, type SheetResult } from './sheets';

export type SheetHeight = 'small-height' | 'medium-height' | 'large-height' | 'auto-height';

export interface ModalOptions extends Pick<KitModalOptions, 'backdropDismiss' | 'canDismiss' | 'handle'> {
  cssClass?: SheetHeight;
  /** Whether what lies under the sheet is dimmed. It takes no taps either way. */
  showBackdrop?: boolean;
  /** Hears the answer when the sheet begins to leave, for a sheet below that leaves with it. */
  onLeaving?: (answer: unknown) => void;
}

/** The inputs may be left out where the sheet needs none. */
export type SheetArguments<Name extends SheetName> =
  Record<never, never> extends SheetInputs<Name>
    ? [options?: ModalOptions, inputs?: SheetInputs<Name>]
    : [options: ModalOptions, inputs: SheetInputs<Name>];

type AnyScreen = (inputs: object) => Promise<Type<unknown>>;

interface OpenSheet {
  name: SheetName;
  /** Missing while the sheet is on its way. */
  modal?: HTMLIonModalElement;
}

/**
 * Opens every modal screen of the app as a bottom sheet, by name, at most one of each name at a time. One that is asked
 * for while it lies under others closes there and opens on top: the guest could not see why nothing happens.
 */
@Injectable({ providedIn: 'root' })
export class ModalCtrlService {
  private readonly kit = inject(ModalController);
  private readonly areas = inject(AreasService);
  private readonly loadingState = inject(AppLoadingStateService);
  private openSheets: OpenSheet[] = [];
  private readonly closing = new WeakMap<Element, Promise<void>>();
  private removals = 0;
  private isKeptAway = false;
  private isCanDismiss = true;
  private presenting: Promise<void> = Promise.resolve();

  /** Answers when the sheet has closed. `REFUSED` and `REMOVED` are truthy: compare a yes-or-no result with `true`. */
  async openModal<Name extends SheetName>(
    name: Name,
    ...args: SheetArguments<Name>
  ): Promise<SheetResult<Name>> {
    const [options = {}, inputs = {}] = args;
    const {
      cssClass,
      showBackdrop = true,
      backdropDismiss = true,
      canDismiss = true,
      handle = true,
      onLeaving,
    } = options;
    const area = this.areas.find(({ sheets }) => sheets?.[name]);
    const screen = area?.sheets?.[name] as AnyScreen | undefined;
    if (!area || !screen) throw new Error(`No area has the sheet "${name}"`);
    const earlier = this.openSheets.find((open) => open.name === name);
    if (this.isKeptAway || (earlier && !(await this.closeUnderOthers(earlier)))) return REFUSED;

    const sheet: OpenSheet = { name };
    this.openSheets = [...this.openSheets, sheet]; // before the first await: two quick calls open one sheet
    const { removals } = this;
    try {
      const [component] = await this.areas.enter(area, () => Promise.all([screen(inputs), this.kit.load()]));
      if (removals !== this.removals) return REMOVED; // all sheets had to go while this one was on its way
      const modal = await this.kit.create({
        breakpoints: [0, 1],
        initialBreakpoint: 1,
        backdropBreakpoint: 0,
        leaveAnimation,
        // without its backdrop, the kit would let taps and the Tab key through to what lies under the sheet
        cssClass: [cssClass ?? '', showBackdrop ? '' : 'undimmed'],
        backdropDismiss,
        canDismiss,
        handle,
        handleBehavior: 'none', // with one height to stand at, it would be a stop of Tab that does nothing
        component,
        componentProps: inputs,
      });
      sheet.modal = modal;
      this.openSheets = [...this.openSheets.filter((open) => open !== sheet), sheet]; // one asked for later may lie below
      modal.addEventListener('ionModalWillDismiss', (event) => {
        if (event.target !== modal) return;
        takeTaps(modal, false);
        modal.focusTrap = false; // with two on their way out, the kit would leave the page hidden from screen readers
        onLeaving?.(event.detail.data);
      });
      // While the sheet slides in, a tap beside it is the second of two on what has opened it.
      let isSlidingIn = true;
      modal.addEventListener('ionBackdropTap', (event) => isSlidingIn && event.stopImmediatePropagation(), {
        capture: true,
      });
      const closed = modal.onDidDismiss<SheetResult<Name>>();
      this.loadingState.setSplashScreenState(false); // behind it a phone's guest would never see the sheet
      this.presenting = modal.present();
      await this.presenting;
      isSlidingIn = false;
      nameForScreenReaders(modal);
      return (await closed).data;
    } finally {
      this.openSheets = this.openSheets.filter((open) => open !== sheet);
    }
  }

  /** Closes the sheet that the element stands in. A screen does it through `injectSheet`. */
  async closeSheetOf(element: Element, answer?: unknown): Promise<void> {
    if (!element.isConnected) await Promise.allSettled([this.presenting]); // a screen may ask before it slides in
    const modal = element.closest('ion-modal');
    if (!modal?.isConnected) return;
    if (!this.closing.has(modal)) this.closing.set(modal, this.dismiss(modal, answer));
    await this.closing.get(modal);
  }

  /** Closes whichever sheet is on top. */
  async closeModal(data?: unknown): Promise<void> {
    await (await this.getTop())?.dismiss(data);
  }

  async removeAllModals(): Promise<void> {
    this.removals++;
    for (let top = await this.getTop(); top; top = await this.getTop()) {
      top.canDismiss = true;
      top.animated = false;
      if (!(await top.dismiss(REMOVED))) top.remove(); // it was leaving already
    }
  }

  /**
   * For a screen that nothing may cover: removes the open sheets, and opens none until the returned function is called.
   * Whoever waited for a removed sheet goes on, and may ask for the next one.
   */
  keepAway(): () => void {
    this.isKeptAway = true;
    void this.removeAllModals();
    return () => (this.isKeptAway = false);
  }

  /** While the content of the top modal is scrolled down, a swipe scrolls it and does not close the modal. */
  async setScrollCanDismiss(event: Event): Promise<void> {
    const scrolled = (event.target as HTMLElement).scrollTop > 0;
    const top = await this.getTop();
    if (top) top.canDismiss = scrolled ? async (_data, role) => role !== 'gesture' : true;
  }

  /** Gives the top modal the flag of `setIsCanDismissValue`. */
  async setClickCanDismiss(): Promise<void> {
    const top = await this.getTop();
    if (top) top.canDismiss = this.isCanDismiss;
  }

  setIsCanDismissValue(value: boolean): void {
    this.isCanDismiss = value;
  }

  getIsCanDismissValue(): boolean {
    return this.isCanDismiss;
  }

  getIsOpenStatus(): boolean {
    return this.openSheets.length > 0;
  }

  /** The sheet on top, without those that are on their way. */
  getTopName(): SheetName | undefined {
    return this.openSheets.filter(({ modal }) => modal).at(-1)?.name;
  }

  /** The one on top comes last. */
  getOpenModals(): readonly SheetName[] {
    return this.openSheets.map(({ name }) => name);
  }

  /** Whether it did: a sheet stays that lies on top, is on its way in or out, or may not be closed. */
  private async closeUnderOthers(sheet: OpenSheet): Promise<boolean> {
    const { modal } = sheet;
    if (!modal || sheet.name === this.getTopName() || this.closing.has(modal)) return false;
    await this.closeSheetOf(modal);
    if (modal.isConnected) return false;
    this.openSheets = this.openSheets.filter((open) => open !== sheet);
    return !this.isKeptAway;
  }

  private async dismiss(modal: HTMLIonModalElement, answer: unknown): Promise<void> {
    takeTaps(modal, false); // at once: the kit takes a few turns to begin
    await Promise.allSettled([this.presenting]);
    if (await modal.dismiss(answer)) return;
    this.closing.delete(modal); // it may not be closed just now
    takeTaps(modal, true);
  }

  /** The kit counts a sheet as the top one only once it slides in, so this waits for a sheet that is opening. */
  private async getTop(): Promise<HTMLIonModalElement | undefined> {
    await Promise.allSettled([this.presenting]);
    return this.kit.getTop();
  }
}

/** A sheet that has given itself no name goes by its heading. The handle, named in English, is of no use to them. */
function nameForScreenReaders(modal: Element): void {
  const dialog = modal.shadowRoot?.querySelector('[role=dialog]');
  dialog?.querySelector('[part=handle]')?.setAttribute('aria-hidden', 'true');
  if (!dialog || dialog.getAttribute('aria-label')) return;
  dialog.setAttribute('aria-label', modal.querySelector('h1, h2')?.textContent.trim() || document.title);
}

/**
 * Makes the sheet's content inert, or live again. Its frame still catches taps: the second of two must not reach the
 * page.
 */
function takeTaps(modal: Element, takes: boolean): void {
  for (const screen of modal.children) screen.toggleAttribute('inert', !takes);
}
