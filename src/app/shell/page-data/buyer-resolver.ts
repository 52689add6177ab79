import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { AuthService } from '../../core/identity';
import { ModalCtrlService } from '../../core/modals';
import { NavService } from '../../core/navigation';
import type { ResolverLoader } from '../../core/page-data';
import type { PageResolverTarget } from '../routes';
import { AlertingResolver } from './alerting-resolver';

/** Loads a page that is for buyers only. It closes all sheets, and asks a guest to log in first. */
export abstract class BuyerResolver<Target extends PageResolverTarget, Data> extends AlertingResolver<
  Target,
  Data
> {
  private readonly auth = inject(AuthService);
  private readonly modals = inject(ModalCtrlService);
  private readonly nav = inject(NavService);
  private readonly router = inject(Router);

  /** Goes to the page once more, after the login. */
  protected abstract openAgain(nav: NavService): Promise<boolean>;

  protected override async onLoad(loader: ResolverLoader<Target, Data>): Promise<void> {
    // after a login on the way here the buyer has this question to answer, and nothing else lies over the page
    const isAsked = this.modals.getOpenModals().includes('AcceptNotificationsModalComponent');
    const isOnTheWay = !!this.router.currentNavigation(); // else the guest only looks again, maybe into a sheet
    if (isOnTheWay && !isAsked) await this.modals.removeAllModals();
    if (this.auth.isLogged()) return super.onLoad(loader);
    // The login sheet stands over the main page, and going there has ended this navigation. After the login the page
    // needs a new one.
    if (await this.auth.suggestLoginIfUnlogged(true)) void this.openAgain(this.nav);
    loader.reject(new Error('The page is for buyers only'));
  }
}
