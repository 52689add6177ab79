import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { AuthService } from '../../core/identity';
import { ConnectionSigns } from '../../core/network';
import { GlobalWindow } from '../../core/platform';
import {
  ApiService,
  OfflineStageService,
  type AppStartRequest,
  type AppStartResponse,
} from '../../core/server';
import {
  AppSettingsStateService,
  SignupSettingsStateService,
  StyleStateService,
  type StyleState,
} from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { IntegrationSettingsStateService } from '../events';
import { LangsService } from '../style-and-texts/langs-service';
import { StylesService } from '../style-and-texts/styles-service';
import { FIRST_SCREEN } from './first-screen';
import { SHOP } from './shop';
import { StartQuestion } from './start-question';

/** Loads the organisation's settings, and stores each part of the reply in its place. */
@Injectable({ providedIn: 'root' })
export class StartSettingsService {
  private readonly window = inject(GlobalWindow);
  private readonly api = inject(ApiService);
  private readonly question = inject(StartQuestion);
  private readonly auth = inject(AuthService);
  private readonly offlineStage = inject(OfflineStageService);
  private readonly alerts = inject(AlertService);
  private readonly signs = inject(ConnectionSigns);
  private readonly texts = inject(VariablesStateService);
  private readonly style = inject(StyleStateService);
  private readonly appSettings = inject(AppSettingsStateService);
  private readonly signupSettings = inject(SignupSettingsStateService);
  private readonly integrationSettings = inject(IntegrationSettingsStateService);
  private readonly styleClient = inject(StylesService);
  private readonly textClient = inject(LangsService);
  private readonly shop = inject(SHOP);
  private readonly firstScreen = inject(FIRST_SCREEN);

  async load(request: AppStartRequest): Promise<void> {
    const reply = await this.question.ask(() => this.api.appStart(request));
    const [style, hasTexts] = await Promise.all([this.findStyle(reply), this.storeTexts(reply)]);
    this.style.setStyle(style);
    if (!hasTexts) {
      await this.signs.network(); // without a network the offline page opens, and no alert
      await this.alerts.alert('An error occurred while starting the application', 'Restart the application');
      return this.load(request);
    }
    if (reply.signup_settings) this.signupSettings.setData(reply.signup_settings);
    await this.appSettings.setData(reply.app_settings);
    this.shop.setSettings(reply.shop_settings);
    this.integrationSettings.setSettings(reply.integration_settings);
    void this.cacheOfflineData();
  }

  /** Loads the copies for times without a network, after the first screen, which does not need them. */
  private async cacheOfflineData(): Promise<void> {
    await this.firstScreen;
    if (this.auth.isLogged()) await this.offlineStage.cacheOfflineData();
  }

  private async findStyle(reply: AppStartResponse): Promise<Partial<StyleState> | undefined> {
    if (reply.app_variables?.['mobile.use-gql.styles'] !== 'true') return reply.style;
    try {
      return (await this.styleClient.findOne(this.organizationId)).data.value ?? reply.style;
    } catch (error) {
      console.error(error);
      return reply.style;
    }
  }

  /**
   * Stores the texts, and answers whether there are any. Those of the reply always come, but the service for texts may
   * fail.
   */
  private async storeTexts(reply: AppStartResponse): Promise<boolean> {
    if (!reply.app_settings['use_tessival_variables']) {
      this.texts.setVariables(reply.app_variables ?? {});
      return true;
    }
    try {
      const { data } = await this.textClient.findOne(this.organizationId);
      this.texts.setTessivalVariables(data.data);
      return true;
    } catch (error) {
      console.error(error);
      return false;
    }
  }

  private get organizationId(): string {
    return this.window.ORGANIZATION_ID ?? '';
  }
}
