import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { ModalCtrlService } from '../../core/modals';

/** A consent to tick, with a link to its text. */
@Component({
  selector: 'app-agreement-checkbox',
  template: `
    <label>
      <input
        #box
        type="checkbox"
        class="tick"
        [attr.aria-label]="title()"
        [checked]="agreementValue()"
        (change)="agreementSelectEvent.emit(box.checked)"
      />
    </label>
    <a href="#" class="small" (click)="showText($event)">{{ title() }}</a>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
    }
    label {
      padding: 9px var(--s3) 9px 0;
    }
    a {
      padding: 13px 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AgreementCheckboxComponent {
  readonly agreementValue = input(false);
  /** The key of the server text that the link opens. */
  readonly agreementTextPath = input.required<string>();
  readonly title = input('');
  readonly agreementSelectEvent = output<boolean>();

  private readonly modals = inject(ModalCtrlService);

  protected showText(event: Event): void {
    event.preventDefault();
    const properties = { agreementTextPath: this.agreementTextPath() };
    void this.modals.openModal('AgreementTextModalComponent', { cssClass: 'large-height' }, properties);
  }
}
