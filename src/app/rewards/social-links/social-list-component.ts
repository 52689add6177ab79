import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NavigationActionCode, PlatformService } from '../../core/platform';
import { VarTextPipe } from '../../core/texts';
import { NavigationActionService } from '../../shell/actions';
import { injectPageData } from '../../shell/page-data';
import { EmptyNoteComponent } from '../../ui/empty-note';
import { PageComponent } from '../../ui/page';
import type { SocialListData } from './social-list-resolver';

/** The brand's pages on other sites. */
@Component({
  selector: 'app-feedback',
  imports: [EmptyNoteComponent, PageComponent, VarTextPipe],
  template: `
    <app-page [title]="'social.header.title' | var_text" messages menu="social_list">
      @for (link of data.list(); track $index) {
        <button type="button" class="row" (click)="goToSocialInfo(link.link_url)">
          <span class="mark">
            @if (link.icon_url) {
              <img alt="" [src]="prepareUrlpath(link.icon_url)" />
            }
          </span>
          <span class="mid">
            <b class="two">{{ link.title }}</b>
            <span class="small second">{{ link.comment }}</span>
          </span>
          <i class="app-icon-chevron-right" aria-hidden="true"></i>
        </button>
      } @empty {
        <app-empty-note icon="app-icon-comment">Здесь пока ничего нет</app-empty-note>
      }
    </app-page>
  `,
  styles: `
    img {
      width: var(--touch);
      height: var(--touch);
      border-radius: inherit;
      object-fit: contain;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SocialListComponent {
  private readonly actions = inject(NavigationActionService);
  private readonly platform = inject(PlatformService);
  protected readonly data = injectPageData<SocialListData>();

  /** The server names the app's own files with the folder that they are served from. */
  protected prepareUrlpath(address: string): string {
    return address.replace(/^\/?www\//i, '');
  }

  protected goToSocialInfo(address: string): void {
    const { URL_EXTERNAL, URL_INTERNAL } = NavigationActionCode;
    // a browser would show them in a frame, which the networks forbid
    const isOutside = this.data.is_external() || this.platform.isWeb;
    this.actions.doAction({
      action: isOutside ? URL_EXTERNAL : URL_INTERNAL,
      action_param: address,
    });
  }
}
