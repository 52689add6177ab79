import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { NavigationActionCode, PlatformService } from '../../core/platform';
import { ApiService } from '../../core/server';
import { AppSettingsStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { NavigationActionService } from '../../shell/actions';
import { appStorePage, googlePlayPage } from '../../shell/app-stores';

/** Invites a pleased guest to rate the app in their phone's store. */
@Injectable({ providedIn: 'root' })
export class StoreReviewService {
  private readonly actions = inject(NavigationActionService);
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly platform = inject(PlatformService);
  private readonly settings = inject(AppSettingsStateService);
  private readonly texts = inject(VariablesStateService);

  async invite(): Promise<void> {
    const { name, page, query } = this.platform.isIos
      ? {
          name: 'Apple Store',
          page: appStorePage(this.settings.apple_store_id),
          query: '?action=write-review',
        }
      : { name: 'Play Market', page: googlePlayPage(this.settings.google_play_id), query: '' };
    if (!page) return;
    const agrees = await this.alerts.confirm({
      message: this.texts.getVariable('modal.feedbackAdd.alertRate.message') + name,
      noText: this.texts.getVariable('modal.feedbackAdd.alertRate.noText'),
      yesText: this.texts.getVariable('modal.feedbackAdd.alertRate.yesText'),
    });
    if (agrees) await this.gotoStore(page + query);
  }

  private async gotoStore(address: string): Promise<void> {
    await this.api.sendFeedbackToStore().catch(console.error);
    this.actions.doAction({ action: NavigationActionCode.URL_EXTERNAL, action_param: address });
  }
}
