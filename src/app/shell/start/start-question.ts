import { inject, Injectable, Injector, signal } from '@angular/core';
import { Router } from '@angular/router';
import { delay, filter, firstValueFrom } from 'rxjs';
import { CodeLoader } from '../../core/areas';
import { ConnectionSigns, NetworkStateService } from '../../core/network';
import { NetworkStatus } from '../../core/platform';
import { EarlyAnswers, isRefusal } from '../../core/server';
import { hasCodes } from '../offline/has-codes';

/**
 * Puts the first question of the start. In a cellar the phone may report a connection through which nothing gets. Whoever
 * has codes for the till is then shown them (`ConnectionLoss`), and the start goes on behind them.
 */
@Injectable({ providedIn: 'root' })
export class StartQuestion {
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly code = inject(CodeLoader);
  private readonly signs = inject(ConnectionSigns);
  private readonly network = inject(NetworkStateService);
  private readonly earlyAnswers = inject(EarlyAnswers);
  private readonly held = signal(false);
  /** True when the server has answered, and the start waits until the guest has put the codes away. */
  readonly isHeld = this.held.asReadonly();

  async ask<Reply>(question: () => Promise<Reply>): Promise<Reply> {
    const isWorthIt = async (failure: unknown) => {
      this.earlyAnswers.drop(); // those of the hosting page were sent over the same line
      return !isRefusal(failure) && hasCodes(this.injector);
    };
    this.signs.isStartUnanswered$.next(true);
    const reply = await this.code
      .loadInTime(question, isWorthIt)
      .finally(() => this.signs.isStartUnanswered$.next(false));
    await this.codesArePutAway();
    return reply;
  }

  /** The cashier may be reading a code, and the first screen would take it away. */
  private async codesArePutAway(): Promise<void> {
    const { router } = this;
    const areInHand = () =>
      (router.currentNavigation()?.extractedUrl.toString() ?? router.url) === '/offline';
    if (!areInHand()) return;
    // without a network the reply is a stored one: then only a new start asks the server
    this.held.set(this.network.getNetworkStatus() !== NetworkStatus.Error);
    await firstValueFrom(
      router.events.pipe(
        delay(0),
        filter(() => !areInHand()),
      ),
    );
    this.held.set(false);
  }
}
