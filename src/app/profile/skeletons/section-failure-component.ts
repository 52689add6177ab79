/*
 * Shows the failure that `ProfileSectionsService` holds, with a button that calls its `reload()`,
 * and renders nothing while there is none.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { VarTextPipe } from '../../core/texts';
import { ProfileSectionsService } from '../page/profile-sections-service';

/** Why the open section has not come, and another try; nothing while all is well. */
@Component({
  selector: 'app-section-failure',
  imports: [VarTextPipe],
  template: `
    @if (sections.failure(); as failure) {
      <div class="notice bad" role="alert">
        <i class="app-icon-alert" aria-hidden="true"></i>
        <p>{{ failure.error_description || ('global.baseErrorText' | var_text) }}</p>
        <button type="button" class="button small-button paper" (click)="sections.reload()">
          {{ 'global.repeatLabel' | var_text }}
        </button>
      </div>
    }
  `,
  styles: `
    .notice {
      align-items: center;
      margin-bottom: var(--s3);
    }
    p {
      flex: 1;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SectionFailureComponent {
  /**
   * The template reads `failure()` as the condition, so the notice goes as soon as the service
   * clears it. An empty description counts as a missing one and gives way to the general error
   * text.
   */
  protected readonly sections = inject(ProfileSectionsService);
}
