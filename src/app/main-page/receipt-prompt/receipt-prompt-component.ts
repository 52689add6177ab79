import { type AfterViewChecked, ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { AuthService } from '../../core/identity';
import { NavService } from '../../core/navigation';
import { StorageService } from '../../core/storage';
import { MainPageStateService } from '../data';

const DAY_KEY = 'dayOfMonth';
const COUNT_KEY = 'countingDaysReceipt';
const TIMES = 3;

/** Asks a buyer to agree to electronic receipts: once a day, three times in all. */
@Component({
  selector: 'app-receipt-prompt',
  template: `
    @if (isShown()) {
      <div class="backdrop">
        <button type="button" class="icon-button" aria-label="Закрыть" (click)="hideReceiptPopup()">
          <i class="app-icon-close" aria-hidden="true"></i>
        </button>
        <button type="button" class="picture" (click)="goToProfile()">
          <img src="receipt-prompt.svg" alt="Получайте чеки на почту: укажите её в профиле" />
        </button>
      </div>
    }
  `,
  styles: `
    .backdrop {
      position: absolute;
      inset: 0;
      z-index: 20;
      display: grid;
      align-items: center;
      background: rgb(20 14 10/0.6);
    }
    .picture {
      width: min(100%, 480px);
      margin: auto;
    }
    img {
      width: 100%;
    }
    .icon-button {
      position: absolute;
      top: calc(var(--s4) + var(--ion-safe-area-top, 0px));
      right: var(--gutter);
      background: #fff;
      color: #1d1b1a;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReceiptPromptComponent implements AfterViewChecked {
  private readonly state = inject(MainPageStateService);
  private readonly auth = inject(AuthService);
  private readonly storage = inject(StorageService);
  private readonly nav = inject(NavService);

  protected readonly isShown = signal(false);
  private isChecking = false;

  /** The page may stay open overnight: so it looks again whenever it is drawn. */
  ngAfterViewChecked(): void {
    const hasRefused = this.state.is_agreed_receive_electronic_receipt === false;
    if (this.isChecking || !hasRefused || !this.auth.isLogged()) return;
    this.isChecking = true;
    this.checkDay()
      .catch(console.error)
      .finally(() => (this.isChecking = false));
  }

  protected hideReceiptPopup(): void {
    this.isShown.set(false);
  }

  protected goToProfile(): void {
    void this.nav.profileEdit();
    this.hideReceiptPopup();
  }

  private async checkDay(): Promise<void> {
    const today = new Date().getDate();
    if ((await this.read(DAY_KEY)) === today) return;
    await this.storage.set(DAY_KEY, today);
    const count = await this.read(COUNT_KEY);
    if (count === TIMES) return;
    this.isShown.set(true);
    await this.storage.set(COUNT_KEY, count + 1);
  }

  private async read(key: typeof DAY_KEY | typeof COUNT_KEY): Promise<number> {
    return Number((await this.storage.get(key)).value ?? 0);
  }
}
