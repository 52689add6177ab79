import { inject, Injectable, type Type } from '@angular/core';
import type { ModalOptions as KitModalOptions } from '@ionic/angular';
import { AlertService } from '../alerts/alert-service';
import { AreasService } from '../areas/areas-service';
import { ModalController } from '../kit';
import { AppLoadingStateService } from '../store/app/app-loading-state-service';
import { leaveAnimation } from './leave-animation';
import { REFUSED, REMOVED, type SheetInputs, type SheetName, type SheetResult } from './sheets';

export type SheetHeight = 'small-height' | 'medium-height' | 'large-height' | 'auto-height';

export interface ModalOptions extends Pick<KitModalOptions, 'backdropDismiss' | 'canDismiss' | 'handle'> {
  cssClass?: SheetHeight;
  /** Whether the page under the sheet is dimmed. It takes no taps in either case. */
  showBackdrop?: boolean;
  /** Called with the answer when the sheet begins to close, so that a sheet under it can close together with it. */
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
  /** Missing until the sheet has been created. */
  modal?: HTMLIonModalElement;
}

/**
 * Opens the modal screens of the app as bottom sheets, by their names. Each name is open only once. A sheet that is
 * asked for while it lies under others is closed there and opens on top, where the guest sees it.
 */
@Injectable({ providedIn: 'root' })
export class ModalCtrlService {
  private readonly kit = inject(ModalController);
  private readonly areas = inject(AreasService);
  private readonly alerts = inject(AlertService);
  private readonly loadingState = inject(AppLoadingStateService);
  private openSheets: OpenSheet[] = [];
  private readonly closing = new WeakMap<Element, Promise<void>>();
  private removals = 0;
  private isKeptAway = false;
  private isCanDismiss = true;
  private presenting: Promise<void> = Promise.resolve();
  /** Ends when the guest has answered the sheet of `openFirst`. */
  private first?: Promise<unknown>;

  /** Answers when the sheet has closed. `REFUSED` and `REMOVED` are truthy: compare a yes-or-no result with `true`. */
  openModal<Name extends SheetName>(name: Name, ...args: SheetArguments<Name>): Promise<SheetResult<Name>> {
    return this.open(name, args, () => this.first);
  }

  /** For a question that comes before all others: the other sheets wait until the guest has answered it. */
  openFirst<Name extends SheetName>(name: Name, ...args: SheetArguments<Name>): Promise<SheetResult<Name>> {
    const { first } = this;
    const answer = this.open(name, args, () => first);
    this.first = answer.catch(() => undefined);
    return answer;
  }

  /** For what the question of `openFirst` shows itself. */
  openOverFirst<Name extends SheetName>(
    name: Name,
    ...args: SheetArguments<Name>
  ): Promise<SheetResult<Name>> {
    return this.open(name, args);
  }

  /** Looks for what has to be `answeredBefore` at the last moment: after a login the next sheet is asked for first. */
  private async open<Name extends SheetName>(
    name: Name,
    args: SheetArguments<Name>,
    answeredBefore?: () => Promise<unknown> | undefined,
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
      let answered;
      do {
        await (answered = answeredBefore?.());
        await this.alerts.answered();
      } while (answered !== answeredBefore?.());
      const modal = await this.kit.create({
        breakpoints: [0, 1],
        initialBreakpoint: 1,
        backdropBreakpoint: 0,
        leaveAnimation,
        // An undimmed sheet keeps its backdrop: without it the kit would let taps and the Tab key through to the page.
        cssClass: [cssClass ?? '', showBackdrop ? '' : 'undimmed'],
        backdropDismiss,
        canDismiss,
        handle,
        // a sheet has only one height, so the handle would be a stop of the Tab key that does nothing
        handleBehavior: 'none',
        component,
        componentProps: inputs,
      });
      if (removals !== this.removals) {
        modal.remove(); // all sheets were closed meanwhile
        return REMOVED;
      }
      sheet.modal = modal;
      // a sheet that was asked for later may have opened earlier
      this.openSheets = [...this.openSheets.filter((open) => open !== sheet), sheet];
      modal.addEventListener('ionModalWillDismiss', (event) => {
        if (event.target !== modal) return;
        takeTaps(modal, false);
        modal.focusTrap = false; // when two sheets close together, the kit would leave the page hidden from screen readers
        onLeaving?.(event.detail.data);
      });
      // While the sheet slides in, a tap beside it is the second of two on what has opened it.
      let isSlidingIn = true;
      modal.addEventListener('ionBackdropTap', (event) => isSlidingIn && event.stopImmediatePropagation(), {
        capture: true,
      });
      const closed = modal.onDidDismiss<SheetResult<Name>>();
      this.loadingState.setSplashScreenState(false); // on a phone it would cover the sheet
      this.presenting = modal.present();
      await this.presenting;
      isSlidingIn = false;
      nameForScreenReaders(modal);
      return (await closed).data;
    } finally {
      this.openSheets = this.openSheets.filter((open) => open !== sheet);
    }
  }

  /** Closes the sheet in which the element stands. Screens use `injectSheet` for this. */
  async closeSheetOf(element: Element, answer?: unknown): Promise<void> {
    // a screen may close its sheet before that is open
    if (!element.isConnected) await Promise.allSettled([this.presenting]);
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
   * For a screen that nothing may cover: closes the open sheets, and opens none until the returned function is called.
   * Whoever waits for a closed sheet gets `REMOVED`, and may ask for the next one.
   */
  keepAway(): () => void {
    this.isKeptAway = true;
    void this.removeAllModals();
    return () => (this.isKeptAway = false);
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

  /**
   * Closes a sheet that lies under others, and answers whether it did. It stays when it is on top, is opening or
   * closing, or may not be closed.
   */
  private async closeUnderOthers(sheet: OpenSheet): Promise<boolean> {
    const { modal } = sheet;
    if (!modal || sheet.name === this.getTopName() || this.closing.has(modal)) return false;
    await this.closeSheetOf(modal);
    if (modal.isConnected) return false;
    this.openSheets = this.openSheets.filter((open) => open !== sheet);
    return !this.isKeptAway;
  }

  private async dismiss(modal: HTMLIonModalElement, answer: unknown): Promise<void> {
    takeTaps(modal, false); // now, because the kit begins to close it a moment later
    await Promise.allSettled([this.presenting]);
    if (await modal.dismiss(answer)) return;
    this.closing.delete(modal); // the sheet may have refused to close
    takeTaps(modal, true);
  }

  /** The kit knows a sheet as the top one only when it is visible, so this waits for one that is opening. */
  private async getTop(): Promise<HTMLIonModalElement | undefined> {
    await Promise.allSettled([this.presenting]);
    return this.kit.getTop();
  }
}

/** Names the sheet after its heading if it has no name. The handle, which has an English name, is hidden. */
function nameForScreenReaders(modal: Element): void {
  const dialog = modal.shadowRoot?.querySelector('[role=dialog]');
  dialog?.querySelector('[part=handle]')?.setAttribute('aria-hidden', 'true');
  if (!dialog || dialog.getAttribute('aria-label')) return;
  dialog.setAttribute('aria-label', modal.querySelector('h1, h2')?.textContent.trim() || document.title);
}

/**
 * Switches the taps inside the sheet off or on. Its frame still catches them: the second of two taps must not reach the
 * page.
 */
function takeTaps(modal: Element, takes: boolean): void {
  for (const screen of modal.children) screen.toggleAttribute('inert', !takes);
}
