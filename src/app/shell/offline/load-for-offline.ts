import type { Injector } from '@angular/core';
import { AlertController, ModalController, PopoverController, ToastController } from '../../core/kit';

/** Loads the code that is needed without a network, as long as there is one. */
export async function loadForOffline(injector: Injector): Promise<void> {
  await Promise.all([
    import('./offline-page-component'),
    import('../../core/payment-code').then((m) => m.loadCodePictures()),
    injector.get(AlertController).load(),
    injector.get(ModalController).load(),
    injector.get(PopoverController).load(),
    injector.get(ToastController).load(),
  ]);
}
