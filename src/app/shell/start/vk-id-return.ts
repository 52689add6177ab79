import { inject, Injectable, Injector } from '@angular/core';
import { AuthService } from '../../core/identity';
import { NavService } from '../../core/navigation';
import { GlobalWindow } from '../../core/platform';
import { ApiService } from '../../core/server';
import { FIRST_SCREEN } from './first-screen';

/** The step of the start that ends a login at VK ID. */
@Injectable({ providedIn: 'root' })
export class VkIdReturn {
  private readonly injector = inject(Injector);
  private readonly window = inject(GlobalWindow);
  private readonly auth = inject(AuthService);
  private readonly api = inject(ApiService);
  private readonly nav = inject(NavService);
  private readonly firstScreen = inject(FIRST_SCREEN);

  /** For a login at VK ID the browser leaves the page, and comes back with the result in the address. */
  async checkVKIdPayload(): Promise<void> {
    const { href, hash } = this.window.location; // the guest may go to another page while the server answers
    if (!href.includes('device_id=')) await this.firstScreen; // the guest does not come back from VK ID, so this can wait
    // If the server does not answer, the login goes on, and its sheet tells what fails.
    const isEnabled = await this.api.getLoginSettings().then(
      ({ login_vk_enabled }) => !!login_vk_enabled,
      () => true,
    );
    const { VkIdService } = await import('../vk-id');
    const vkId = this.injector.get(VkIdService);
    if (!isEnabled || this.auth.isLogged()) {
      // No login follows: the brand has switched it off, or the buyer is logged in already, for example after a reload.
      vkId.removePayload();
      vkId.getAfterAuthAction()?.();
      return;
    }
    vkId.checkSearchParams();
    const vkIdAuthPayload = vkId.getPayload(hash);
    if (!vkIdAuthPayload) return;
    const result = await this.nav.openModal(
      'LoginConfirmPage',
      { cssClass: 'small-height' },
      { vkIdAuthPayload },
    );
    vkId.removePayload();
    if (result) vkId.getAfterAuthAction()?.();
  }
}
