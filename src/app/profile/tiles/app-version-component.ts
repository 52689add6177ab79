import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PlatformService } from '../../core/platform';
import { ProfileTextPipe } from '../look/profile-text-pipe';

@Component({
  selector: 'app-version',
  imports: [ProfileTextPipe],
  template: `{{ 'profile.version.label' | profile_text }}: {{ appVersion }}`,
  styles: `
    :host {
      display: block;
      margin-top: var(--s6);
      text-align: center;
    }
  `,
  host: { id: 'buyer-profile-info-app-version', class: 'app-version-block small second' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AppVersionComponent {
  protected readonly appVersion = inject(PlatformService).appVersion;
}
