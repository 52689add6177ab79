/*
 * Invites the guest to scan a table's code, and on a native device runs the scan. `scan` first
 * makes sure of the camera, then waits for a text and hands it to `MobileOrderService`, which
 * registers the table and closes this sheet itself. `isLoading` covers that whole path and keeps
 * the button disabled. In a browser there is no button, only the hint.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { AlertService } from '../../core/alerts';
import { PlatformService } from '../../core/platform';
import { ScannerService } from '../../core/scanner';
import { VarTextPipe } from '../../core/texts';
import { SheetComponent } from '../../ui/sheet';
import { MobileOrderService } from '../table';

const NO_CAMERA = 'Разрешите приложению доступ к камере в настройках телефона.';

/**
 * Asks the guest to scan the code on the table. It stays open until a table is taken. A browser can't scan, but the code
 * is a link that the phone's own camera opens.
 */
@Component({
  selector: 'app-registration-desk-modal',
  imports: [IonSpinner, SheetComponent, VarTextPipe],
  template: `
    <app-sheet [name]="'modal.registrationDesk.btnLabel' | var_text">
      <div class="invitation">
        <span class="code"><i class="app-icon-qr" aria-hidden="true"></i></span>
        @if (isNativeDevice) {
          <h2>{{ 'modal.registrationDesk.qrText' | var_text }}</h2>
        } @else {
          <h2>Наведите на QR-код столика камеру телефона и откройте ссылку</h2>
        }
      </div>
      @if (isNativeDevice) {
        <button footer type="button" class="button main" [disabled]="isLoading()" (click)="scan()">
          @if (isLoading()) {
            <ion-spinner name="crescent" aria-label="Загрузка" />
          } @else {
            {{ 'modal.registrationDesk.btnLabel' | var_text }}
          }
        </button>
      }
    </app-sheet>
  `,
  styles: `
    .invitation {
      display: grid;
      place-content: center;
      justify-items: center;
      gap: var(--s8);
      min-height: 100%;
      text-align: center;
    }
    .code {
      --size: 120px;
      display: grid;
      place-items: center;
      width: 200px;
      height: 200px;
      border-radius: var(--r3);
      background: var(--ground-1);
    }
    h2 {
      font-size: var(--t3);
      line-height: var(--l3);
      letter-spacing: -0.015em;
      text-wrap: balance;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegistrationDeskModalComponent {
  private readonly alerts = inject(AlertService);
  private readonly scanner = inject(ScannerService);
  private readonly tables = inject(MobileOrderService);
  protected readonly isNativeDevice = inject(PlatformService).isNativePlatform();

  protected readonly isLoading = signal(false);

  constructor() {
    // The sheet can be closed while a scan is still running, and the scanner, a service of its
    // own, has to be told to stop.
    inject(DestroyRef).onDestroy(() => this.scanner.stopScan());
  }

  protected async scan(): Promise<void> {
    // The button is disabled only with the next rendering, so a quick second tap may still arrive
    // here.
    if (this.isLoading()) return;
    this.isLoading.set(true);
    try {
      if (!(await this.scanner.mayUseCamera())) {
        // Not awaited, so the button is free again while the alert is still open.
        void this.alerts.alert('', NO_CAMERA); // the phone asks for it only once
        return;
      }
      const text = await this.scanner.scan();
      // A scan that ends without a text leaves the sheet as it was, ready for another try. A
      // refusal by the server is told inside `registerDesk` and does not reach the catch below.
      if (text) await this.tables.registerDesk(text);
    } catch (error) {
      await this.alerts.error(error);
    } finally {
      // Also runs after the early return for a missing permission, so the guest can tap again.
      this.isLoading.set(false);
    }
  }
}
