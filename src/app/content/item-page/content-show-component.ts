import { ChangeDetectionStrategy, Component, computed, ElementRef, inject } from '@angular/core';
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
    <app-page
      [class]="className"
      [title]="item().title ?? ''"
      [style.--under]="item().custom_css && 'transparent'"
      messages
      menu=""
    >
      @if (org.isRellisk) {
        <app-rellisk-content-show />
      } @else {
        <app-default-content-show />
      }
    </app-page>
  `,
  // The item's own CSS may give the page another ground, which nothing covers then.
  styles: `
    app-page {
      padding: 0 !important; /* it would push the header in */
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

  constructor() {
    super();
    // The kit moves the frame, not the host: a ground there would cover the page to which the guest goes back.
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.classList.remove(this.className);
  }

  inlineCss(): string | undefined {
    return this.item().custom_css;
  }
}
