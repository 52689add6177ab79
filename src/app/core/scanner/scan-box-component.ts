import { ChangeDetectionStrategy, Component, output, ViewEncapsulation } from '@angular/core';

/** While the camera shows through the page, only this is visible of it: a square to aim with, and the way back. */
@Component({
  selector: 'app-scan-box',
  template: `
    <div class="scan-box__line"></div>
    <button type="button" class="button scan-box__close-button" (click)="cancelled.emit()">Отмена</button>
  `,
  styles: `
    html:has(.qr-scanner),
    body.qr-scanner {
      background: transparent !important;
    }
    .scan-box {
      position: fixed;
      z-index: 1;
      inset: 0;
      width: 300px;
      height: 300px;
      margin: auto;
      border: 3px solid #fff;
      border-radius: var(--r3);
      box-shadow: 0 0 0 100vmax rgb(0 0 0/0.55);
    }
    .scan-box__line {
      position: absolute;
      inset: 50% var(--s4) auto;
      height: 2px;
      background: #eb445a;
    }
    .scan-box .scan-box__close-button {
      position: absolute;
      top: calc(100% + var(--s8));
      width: 100%;
      background: #fff;
      color: #1d1b1a;
    }
  `,
  host: { class: 'scan-box' },
  encapsulation: ViewEncapsulation.None, // it clears the page behind it
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScanBoxComponent {
  readonly cancelled = output();
}
