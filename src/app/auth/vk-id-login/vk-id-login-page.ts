import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { AreasService } from '../../core/areas';
import { injectSheet, ModalCtrlService } from '../../core/modals';
import { LoginCloseResult } from '../../core/platform';
import { ApiService, type VkIdAuthPayload } from '../../core/server';
import { trackVisit } from '../../shell/events';
import { VkIdService } from '../../shell/vk-id';
import { SheetComponent } from '../../ui/sheet';
import { LoginSuccessService } from '../after-login/login-success-service';
import { VkAuthMessageComponent } from './vk-auth-message-component';

/** The result shows after the spinner has been seen, and stays long enough to be read. */
const SPINNER_MS = 500;
const RESULT_MS = 500;

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/** Finishes a login with what VK ID gave. The guest can't close it meanwhile. */
@trackVisit('login-confirm-modal')
@Component({
  selector: 'app-vk-id-login-page',
  imports: [SheetComponent, VkAuthMessageComponent],
  template: `
    <app-sheet name="Вход с VK ID">
      <app-vk-auth-message [vkIdLoading]="isLoading()" [vkAuthSuccess]="isAccepted()" />
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VkIdLoginPage {
  readonly vkIdAuthPayload = input.required<VkIdAuthPayload>();

  private readonly api = inject(ApiService);
  private readonly modals = inject(ModalCtrlService);
  private readonly sheet = injectSheet<'LoginConfirmPage'>();
  private readonly vkId = inject(VkIdService);
  private readonly success = inject(LoginSuccessService);
  private readonly areas = inject(AreasService);
  protected readonly isLoading = signal(true);
  protected readonly isAccepted = signal(false);

  protected async ionViewDidEnter(): Promise<void> {
    await this.setCanDismiss(false);
    try {
      await this.api.authSocial(this.vkIdAuthPayload());
    } catch (error) {
      console.error(error);
      await this.tellFailure();
      return;
    }
    await this.success.onLoginSuccess({ reloadMenu: true });
    await this.showResult(true);
    await pause(RESULT_MS);
    await this.close(LoginCloseResult.UPDATE);
    // a login sheet below asks by itself, once it has closed
    if (!this.modals.getOpenModals().includes('LoginPage')) await this.areas.call('askToAcceptMessages');
  }

  private async tellFailure(): Promise<void> {
    await this.showResult(false);
    await this.vkId.showError();
    await this.close(LoginCloseResult.SKIP);
    void this.modals.openModal('LoginPage', { cssClass: 'large-height' });
  }

  private async showResult(isAccepted: boolean): Promise<void> {
    await pause(SPINNER_MS);
    this.isAccepted.set(isAccepted);
    this.isLoading.set(false);
  }

  private async close(result: LoginCloseResult): Promise<void> {
    await this.setCanDismiss(true);
    await this.sheet.close(result);
  }

  private async setCanDismiss(canDismiss: boolean): Promise<void> {
    this.modals.setIsCanDismissValue(canDismiss);
    await this.modals.setClickCanDismiss();
  }
}
