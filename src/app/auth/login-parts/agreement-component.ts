import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { VarTextPipe } from '../../core/texts';

/** Tells what the guest accepts by going on. */
@Component({
  selector: 'app-agreement',
  imports: [VarTextPipe],
  template: `
    {{ 'modal.login.agreement.message' | var_text }}
    <a href="#" (click)="showAgreementEvent.emit($event)">{{ 'modal.login.agreement.link' | var_text }}</a>
  `,
  styles: `
    a {
      padding: 13px 0;
    }
  `,
  host: { class: 'small second' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AgreementComponent {
  /** The press on the link: whoever listens keeps the browser from following it. */
  readonly showAgreementEvent = output<Event>();
}
