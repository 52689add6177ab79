import { inject, Injectable } from '@angular/core';
import { NavService } from '../../core/navigation';
import { PlatformService } from '../../core/platform';
import { AppSettingsStateService } from '../../core/store';

/** An app that is older than the server allows is offered nothing but its update. */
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

  /** The number before the first dot of the app's version. A version without one gives 0: no version rule applies. */
  getInnerVersion(): number {
    return parseInt(this.platform.appVersion, 10) || 0;
  }
}
