import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { VarTextPipe } from '../../core/texts';
import { LateSafeHtmlPipe } from './late-safe-html-pipe';

/** Stands in place of a page's content when loading it has failed. */
@Component({
  selector: 'app-error-page',
  imports: [AsyncPipe, LateSafeHtmlPipe, VarTextPipe],
  template: `
    <span class="off"><i class="app-icon-no-wifi" style="--size: 48px" aria-hidden="true"></i></span>
    <h2 [innerHTML]="'errorPageOffline.title' | var_text | lateSafeHtml | async"></h2>
    <p [innerHTML]="'errorPageOffline.checkConnection' | var_text | lateSafeHtml | async"></p>
    <p [innerHTML]="'errorPageOffline.sorryText' | var_text | lateSafeHtml | async"></p>
    <button type="button" class="button main" (click)="repeatEvent.emit()">
      {{ 'errorPageOffline.tryAgain' | var_text }}
    </button>
  `,
  styleUrl: './error-page-component.css',
  host: { role: 'alert' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ErrorPageComponent {
  // eslint-disable-next-line @angular-eslint/no-output-native -- an event of SVG animations only
  readonly repeatEvent = output<void>();
}
