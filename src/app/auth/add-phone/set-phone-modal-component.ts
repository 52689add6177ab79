import { ChangeDetectionStrategy, Component, effect, untracked, viewChild } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { injectSheet } from '../../core/modals';
import { LoginCloseResult } from '../../core/platform';
import { VarTextPipe } from '../../core/texts';
import { LockedDirective } from '../../ui/field';
import { SheetComponent } from '../../ui/sheet';
import { CaptchaComponent } from '../captcha/captcha-component';
import type { SentCode } from '../code-requests/login-state-service';
import { ConsentsComponent } from '../login-parts/consents-component';
import { SkeletonInputComponent } from '../login-parts/skeleton-input-component';
import { LoginPageBase } from '../login/login-page-base';
import { InputPhoneComponent } from '../phone-field/input-phone-component';

/** Adds a phone to the profile of a buyer who has none. Closes with its digits. */
@Component({
  selector: 'app-set-phone-modal',
  imports: [
    CaptchaComponent,
    ConsentsComponent,
    InputPhoneComponent,
    IonSpinner,
    LockedDirective,
    SheetComponent,
    SkeletonInputComponent,
    VarTextPipe,
  ],
  templateUrl: './set-phone-modal-component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SetPhoneModalComponent extends LoginPageBase {
  private readonly sheet = injectSheet<'SetPhoneModalComponent'>();
  private readonly phoneField = viewChild(InputPhoneComponent);

  constructor() {
    super();
    void this.appState.setLoginActiveMode('phone');
    this.appState.setConfirmationCodeSettingsLoading(false);
    effect(() => {
      const captcha = this.captcha();
      if (captcha) untracked(() => void captcha.init());
    });
    void this.checkAuthTimeMsToGoConfirm();
  }

  protected override focusInput(): void {
    this.phoneField()?.inputPhoneElement().nativeElement.focus();
  }

  protected override requestCode(captchaToken: string): Promise<SentCode | null> {
    return this.codes.fetchPhoneConfirmationCode(this.phone(), captchaToken);
  }

  protected override async loginConfirm({ phone, authTimeMs }: SentCode): Promise<void> {
    const properties = { phone, authTimeMs, isFromProfile: true };
    const close = () => this.sheet.close(phone);
    const result = await this.openLoginConfirmModal(properties, 'large-height', close);
    if (result === LoginCloseResult.CHANGE_NUMBER) return;
    if (result !== LoginCloseResult.UPDATE) return this.sheet.close();
    await this.appState.setLoginActiveMode(null);
    await this.codes.forget();
    await close();
  }
}
