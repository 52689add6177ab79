import { ChangeDetectionStrategy, Component } from '@angular/core';
import { VarTextPipe } from '../../core/texts';
import { LockedDirective } from '../../ui/field';
import { PageComponent } from '../../ui/page';
import { injectPageData } from '../../shell/page-data';
import { PageSchedule } from './page-schedule';
import { SignupChoicesComponent } from './signup-choices-component';
import { SignupForm } from './signup-form';
import type { SignupPageTarget } from './signup-page-resolver';
import { PAGE_TEXTS } from './signup-texts';

/** The sign-up as a page, with settings of its own. */
@Component({
  selector: 'app-sign-up',
  imports: [LockedDirective, PageComponent, SignupChoicesComponent, VarTextPipe],
  template: `
    <app-page [title]="'sign-up.header.title' | var_text" menu="signup">
      <app-signup-choices dashed [appLocked]="form.isBusy()" [form]="form">
        <div class="entry">
          <textarea
            #comment
            rows="5"
            maxlength="140"
            [attr.aria-label]="'signUp.commentInputPlaceholder' | var_text"
            [placeholder]="'signUp.commentInputPlaceholder' | var_text"
            [value]="form.comment()"
            (input)="form.comment.set(comment.value)"
          ></textarea>
        </div>
      </app-signup-choices>
      <footer footer class="foot">
        <button type="button" class="button main" [disabled]="form.isBusy()" (click)="form.submit()">
          <i class="app-icon-edit" style="--size: 20px" aria-hidden="true"></i>
          {{ 'signUp.submitLabel' | var_text }}
        </button>
      </footer>
    </app-page>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignUpComponent {
  private readonly settings = injectPageData<SignupPageTarget>().settings();

  protected readonly form = new SignupForm({
    schedule: new PageSchedule(this.settings),
    services: this.settings.service_list ?? [],
    isAddressRequired: !!this.settings.is_address_required,
    texts: PAGE_TEXTS,
  });
}
