import { inject, Injectable, type Type } from '@angular/core';
import type { InputsOf } from '../../core/areas';
import { Platform, PopoverController } from '../../core/kit';

/** Before the app's own rules for Android's back button, which would turn the page or leave the app behind a question. */
const BACK_BUTTON_PRIORITY = 102;

/** Opens the small windows in the middle of the screen that only their buttons close. */
@Injectable({ providedIn: 'root' })
export class PopoverCtrlService {
  private readonly kit = inject(PopoverController);
  private readonly platform = inject(Platform);
  private readonly open = new Set<Type<unknown>>();

  /** Answers with the value of the pressed button; at once and without a value when this popover is open already. */
  async createPopover<Popover>(
    component: Type<Popover>,
    inputs: InputsOf<Popover> = {},
  ): Promise<{ data?: unknown }> {
    if (this.open.has(component)) return {};
    this.open.add(component);
    const backButton = this.platform.backButton.subscribeWithPriority(BACK_BUTTON_PRIORITY, () => undefined);
    try {
      const popover = await this.kit.create({
        component,
        componentProps: inputs,
        animated: false,
        arrow: false,
        backdropDismiss: false,
        htmlAttributes: { role: 'dialog' },
      });
      const closed = popover.onDidDismiss<unknown>();
      await popover.present();
      return await closed;
    } finally {
      backButton.unsubscribe();
      this.open.delete(component);
    }
  }

  /** Closes the one on top. */
  async closePopover(value?: boolean | number): Promise<void> {
    await (await this.kit.getTop())?.dismiss(value);
  }
}
