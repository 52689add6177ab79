import { inject, Pipe, type PipeTransform } from '@angular/core';
import { VariablesStateService } from '../../core/texts';

const TITLES: Record<string, string> = {
  phone: 'modal.login.title.phoneMode',
  email: 'modal.login.title.emailMode',
};

/** The title of the login page for the way of logging in. */
@Pipe({ name: 'loginPageActiveModeHeader' })
export class LoginPageActiveModeHeaderPipe implements PipeTransform {
  private readonly texts = inject(VariablesStateService);

  transform(title: string, mode: string | null | undefined): string {
    return mode && TITLES[mode] ? this.texts.getVariable(TITLES[mode]) : title;
  }
}
