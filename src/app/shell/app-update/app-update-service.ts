import { inject, Injectable } from '@angular/core';
import {
  AppUpdate,
  AppUpdateAvailability,
  FlexibleUpdateInstallStatus,
  type AppUpdateInfo,
} from '@capawesome/capacitor-app-update';
import { AlertService } from '../../core/alerts';
import { PlatformService } from '../../core/platform';
import { AppSettingsStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';

/** Asks the phone's app store for a newer build, and installs it in the way that the server wishes. */
@Injectable({ providedIn: 'root' })
export class AppUpdateService {
  private readonly platform = inject(PlatformService);
  private readonly settings = inject(AppSettingsStateService);
  private readonly texts = inject(VariablesStateService);
  private readonly alerts = inject(AlertService);

  appUpdateInfo: AppUpdateInfo | null = null;

  getCurrentAppVersion(): string | undefined {
    return this.appUpdateInfo?.currentVersionCode;
  }

  getAvailableAppVersion(): string | undefined {
    return this.appUpdateInfo?.availableVersionCode;
  }

  async inAppUpdate(): Promise<void> {
    try {
      this.appUpdateInfo = await AppUpdate.getAppUpdateInfo();
      if (this.appUpdateInfo.installStatus === FlexibleUpdateInstallStatus.DOWNLOADED) {
        await this.completeFlexibleUpdate();
        return;
      }
      if (this.isNewest) return;
      await this.addUpdateStateListener();
      await this.update(this.texts.getVariable('app-update-immediate').trim());
    } catch (error) {
      console.error(error);
    }
  }

  async openAppStore(): Promise<void> {
    const { apple_store_id: appId } = this.settings;
    if (this.platform.isIos && !appId) return; // an iPhone's store needs the app's id
    await AppUpdate.openAppStore({ appId });
  }

  async performImmediateUpdate(): Promise<void> {
    if (this.isAvailable && this.appUpdateInfo?.immediateUpdateAllowed)
      await AppUpdate.performImmediateUpdate();
  }

  async startFlexibleUpdate(): Promise<void> {
    if (this.isAvailable && this.appUpdateInfo?.flexibleUpdateAllowed) await AppUpdate.startFlexibleUpdate();
  }

  async completeFlexibleUpdate(): Promise<void> {
    await AppUpdate.completeFlexibleUpdate();
  }

  async addUpdateStateListener(): Promise<void> {
    await AppUpdate.addListener('onFlexibleUpdateStateChange', ({ installStatus }) => {
      if (installStatus === FlexibleUpdateInstallStatus.DOWNLOADED) void this.suggestInstallUpdates();
    });
  }

  /** A "no" leaves the downloaded build waiting; the next start installs it. */
  async suggestInstallUpdates(): Promise<void> {
    const install = await this.alerts.askUser({
      header: this.texts.getVariable('appUpdateInstall.header'),
      buttons: [
        { text: this.texts.getVariable('global.yesLabel'), handlerValue: true },
        { text: this.texts.getVariable('appUpdateInstall.rejectLabel'), handlerValue: false, role: 'cancel' },
      ],
    });
    if (install) await this.completeFlexibleUpdate();
  }

  /** On an iPhone the store gives no version code. It only says whether there is an update. */
  private get isNewest(): boolean {
    const available = this.getAvailableAppVersion();
    return available ? available === this.getCurrentAppVersion() : !this.isAvailable;
  }

  private get isAvailable(): boolean {
    return this.appUpdateInfo?.updateAvailability === AppUpdateAvailability.UPDATE_AVAILABLE;
  }

  /** "1" updates now; "0" in the background, which only Android can do. */
  private async update(mode: string): Promise<void> {
    if (mode === '1' && this.platform.isIos) await this.openAppStore();
    if (mode === '1' && this.platform.isAndroid) await this.performImmediateUpdate();
    if (mode === '0' && this.platform.isAndroid) await this.startFlexibleUpdate();
  }
}
