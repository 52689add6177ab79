import type { Animation } from '@ionic/angular';
import { createAnimation } from '../kit';

/** The sheet slides down by its own height and fades, and the page behind it brightens. */
export function leaveAnimation(modal: HTMLElement): Animation {
  const part = (selector: string) =>
    createAnimation().addElement(modal.shadowRoot?.querySelector(selector) ?? []);
  return createAnimation()
    .addElement(modal)
    .duration(300)
    .easing('ease-out')
    .addAnimation([
      part('ion-backdrop').fromTo('opacity', 'var(--backdrop-opacity)', '0'),
      part('.modal-wrapper')
        .fromTo('transform', 'translateY(0)', 'translateY(100%)')
        .fromTo('opacity', '1', '0'),
    ]);
}
