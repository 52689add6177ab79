import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { InlineCssComponent } from '../../core/inline-css';
import { OrgService } from '../../core/organisation';
import { PageComponent } from '../../ui/page';
import { injectPageData } from '../../shell/page-data';
import type { ContentItemTarget } from './content-item-resolver';
import { DefaultContentShowComponent } from './default-content-show-component';
import { RelliskContentShowComponent } from './rellisk-content-show-component';

/** A content item as a page of its own. */
@Component({
  selector: 'app-content-show',
  imports: [DefaultContentShowComponent, PageComponent, RelliskContentShowComponent],
  template: `
    <app-page [title]="item().title ?? ''" messages menu="">
      @if (org.isRellisk) {
        <app-rellisk-content-show />
      } @else {
        <app-default-content-show />
      }
    </app-page>
  `,
  // What the frame would lie over is the ground that the item's own CSS may give to the page.
  styles: `
    :host {
      background: var(--page);
    }
    app-page {
      background: none;
      color: inherit;
    }
    app-page ::ng-deep ion-content {
      --background: none;
      --color: currentcolor;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContentShowComponent extends InlineCssComponent {
  protected readonly org = inject(OrgService);
  private readonly data = injectPageData<ContentItemTarget>();
  protected readonly item = computed(() => this.data.item());

  inlineCss(): string | undefined {
    return this.item().custom_css;
  }
}
