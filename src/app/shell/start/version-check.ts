import { inject, Injectable } from '@angular/core';
import { NavService } from '../../core/navigation';
import { PlatformService } from '../../core/platform';
import { AppSettingsStateService } from '../../core/store';

/** Finds out whether the app is older than the server allows. Such an app shows nothing but its update. */
@Injectable({ providedIn: 'root' })
export class VersionCheck {
  private readonly platform = inject(PlatformService);
  private readonly appSettings = inject(AppSettingsStateService);
  private readonly nav = inject(NavService);

  async checkMajorVersion(): Promise<void> {
    if (this.isOutdated()) await this.nav.redirectUpdate();
  }

  isOutdated(): boolean {
    const version = this.getInnerVersion();
    return version !== 0 && version < Number(this.appSettings.major_app_version);
  }

  /**
   * The number before the first dot of the app's version. It is 0 for a version without one, and then no rule applies.
   */
  getInnerVersion(): number {
    return parseInt(this.platform.appVersion, 10) || 0;
  }
}
