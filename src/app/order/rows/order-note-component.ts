import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { SafeHtmlPipe } from '../../core/html';
import { VariablesStateService } from '../../core/texts';

/** What the brand wants a guest to read before ordering, if it has such a text. */
@Component({
  selector: 'app-order-note',
  imports: [SafeHtmlPipe],
  template: `
    @if (infoText(); as html) {
      <div class="notice">
        <i class="app-icon-alert" style="--size: 22px" aria-hidden="true"></i>
        <span [innerHTML]="html | safeHtml"></span>
      </div>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    .notice {
      margin-block: var(--s4) var(--s2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderNoteComponent {
  protected readonly infoText = toSignal(
    inject(VariablesStateService).getReactiveVariable('shop.order.sendButton.before.text'),
  );
}
