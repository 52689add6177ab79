import { inject, Injectable, type Type } from '@angular/core';
import type { InputsOf } from '../../core/areas';
import { Platform, PopoverController } from '../../core/kit';

/** Higher than that of the app's own rules for Android's back button, which would leave the page under the question. */
const BACK_BUTTON_PRIORITY = 102;

/** Opens the small windows in the middle of the screen that only their buttons close. */
@Injectable({ providedIn: 'root' })
export class PopoverCtrlService {
  private readonly kit = inject(PopoverController);
  private readonly platform = inject(Platform);
  private readonly open = new Set<Type<unknown>>();

  /**
   * Answers with the value of the pressed button. When this popover is open already, answers at once, without a value.
   */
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
