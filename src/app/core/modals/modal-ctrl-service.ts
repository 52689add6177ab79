import { inject, Injectable, InjectionToken } from '@angular/core';
import type { ModalOptions as KitModalOptions } from '@ionic/angular';
import { ModalController } from '../kit';
import { leaveAnimation } from './leave-animation';
import { loadAllTexts } from '../texts/built-in-texts';
import { MODALS, type ModalProperties } from './modal-table';

export type SheetHeight = 'small-height' | 'medium-height' | 'large-height' | 'auto-height';

export interface ModalOptions extends Pick<
  KitModalOptions,
  'showBackdrop' | 'backdropDismiss' | 'canDismiss' | 'handle'
> {
  cssClass?: SheetHeight;
}

/** The table of modals; a test puts its own in place. */
export const MODAL_TABLE = new InjectionToken('modals by name', {
  providedIn: 'root',
  factory: () => MODALS,
});

/** Opens every modal screen of the app as a bottom sheet, by name, at most one of each name at a time. */
@Injectable({ providedIn: 'root' })
export class ModalCtrlService {
  private readonly kit = inject(ModalController);
  private readonly modals = inject(MODAL_TABLE);
  private openNames: string[] = [];
  private isCanDismiss = true;
  private presenting: Promise<void> = Promise.resolve();

  /**
   * Answers with the data that the modal was closed with: nothing after a swipe or a tap beside it, and an empty record
   * at once when the name is already open. An empty record is truthy: compare a yes-or-no result with `true`.
   */
  async openModal<T = unknown>(
    name: string,
    {
      cssClass,
      showBackdrop = true,
      backdropDismiss = true,
      canDismiss = true,
      handle = true,
    }: ModalOptions = {},
    properties: ModalProperties = {},
  ): Promise<T | undefined> {
    const source = Object.hasOwn(this.modals, name) ? this.modals[name] : undefined;
    if (!source) console.warn(`No modal is listed under the name "${name}"`);
    if (!source || this.openNames.includes(name)) return {} as T;

    this.openNames = [...this.openNames, name]; // before the first await: two quick calls open one sheet
    try {
      const [component] = await Promise.all([source(properties), loadAllTexts()]);
      const modal = await this.kit.create({
        breakpoints: [0, 1],
        initialBreakpoint: 1,
        backdropBreakpoint: 0,
        leaveAnimation,
        cssClass,
        showBackdrop,
        backdropDismiss,
        canDismiss,
        handle,
        component,
        componentProps: properties,
      });
      const closed = modal.onDidDismiss<T>();
      this.presenting = modal.present();
      await this.presenting;
      return (await closed).data;
    } finally {
      this.openNames = this.openNames.filter((open) => open !== name);
    }
  }

  async closeModal(data?: unknown): Promise<void> {
    await (await this.getTop())?.dismiss(data);
  }

  async removeAllModals(): Promise<void> {
    for (let top = await this.getTop(); top; top = await this.getTop()) {
      top.canDismiss = true;
      top.animated = false;
      if (!(await top.dismiss())) top.remove(); // it was leaving already
    }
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
    return this.openNames.length > 0;
  }

  /** Oldest first. */
  getOpenModals(): readonly string[] {
    return this.openNames;
  }

  /** For the kit a sheet is on top only once it slides in; its own screen may ask before that. */
  private async getTop(): Promise<HTMLIonModalElement | undefined> {
    await Promise.allSettled([this.presenting]);
    return this.kit.getTop();
  }
}
