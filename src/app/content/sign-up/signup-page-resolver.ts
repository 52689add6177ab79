import { inject, Injectable, signal } from '@angular/core';
import type { ResolverLoader } from '../../core/page-data';
import { ApiService, type SignupPageSettings } from '../../core/server';
import { PageResolverTarget } from '../../shell/routes';
import { AlertingResolver } from '../../shell/page-data';

export class SignupPageTarget extends PageResolverTarget {
  readonly settings = signal<SignupPageSettings>({});
}

@Injectable({ providedIn: 'root' })
export class SignupPageResolver extends AlertingResolver<SignupPageTarget, SignupPageSettings> {
  private readonly api = inject(ApiService);

  protected createTarget(): SignupPageTarget {
    return new SignupPageTarget();
  }

  protected async request({ isReloading }: ResolverLoader<SignupPageTarget, SignupPageSettings>) {
    return (await this.api.signupPage(isReloading)).data ?? {};
  }

  protected onFill(target: SignupPageTarget, settings: SignupPageSettings): void {
    target.settings.set(settings);
  }
}
