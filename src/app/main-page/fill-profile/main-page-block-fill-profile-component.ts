import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { InlineCssComponent } from '../../core/inline-css';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import { StyleStateService } from '../../core/store';
import type { MainPageData } from '../data';

/** Asks a guest whose profile has gaps to fill them. */
@Component({
  selector: 'main-page-block-fill-profile',
  template: ` <button type="button" (click)="nav.profileEdit()">{{ data().fill_profile_message }}</button> `,
  styles: `
    :host {
      display: block;
    }
    button {
      width: 100%;
      min-height: var(--touch);
      padding: 3% 7%;
      border-radius: 8px;
      background: var(--accent);
      color: var(--on-accent);
      box-shadow: inset 0 0 0 1px var(--ui-accent-edge);
      font-size: 14px;
      line-height: 1.25;
    }
    @media (width < 375px) {
      button {
        padding-inline: 4%;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainPageBlockFillProfileComponent extends InlineCssComponent {
  protected readonly nav = inject(NavService);
  private readonly org = inject(OrgService);
  private readonly style = inject(StyleStateService);

  readonly data = input.required<MainPageData>();

  override inlineCss(): string {
    const vertical = this.style.getBlockBalanceVerticalMargin();
    const horizontal = this.style.getBlockBalanceHorizontalMargin();
    const margin = this.org.isTavrin ? '0 10px 10px' : `${vertical}px ${horizontal}px`;
    return `.element { margin: ${margin}; }`;
  }
}
