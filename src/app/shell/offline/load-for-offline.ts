import type { Injector } from '@angular/core';
import { AlertController, ModalController, PopoverController, ToastController } from '../../core/kit';
import { loadCodePictures } from '../../core/payment-code';

/** Fetches what has to be here when the network goes: then it would be too late. */
export async function loadForOffline(injector: Injector): Promise<void> {
  await Promise.all([
    import('./offline-page-component'),
    loadCodePictures(),
    injector.get(AlertController).load(),
    injector.get(ModalController).load(),
    injector.get(PopoverController).load(),
    injector.get(ToastController).load(),
  ]);
}
