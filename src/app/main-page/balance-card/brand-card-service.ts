import { inject, Injectable, signal, type Type } from '@angular/core';
import { AreasService } from '../../core/areas';
import type { BlockCardBase } from './block-card-base';

declare module '../../core/areas' {
  interface Hooks {
    /** The balance card of the running brand, if it has one of its own. */
    balanceCard(): Promise<Type<BlockCardBase> | undefined>;
  }
}

/** Fetches the running brand's own balance card. */
@Injectable({ providedIn: 'root' })
export class BrandCardService {
  /** Null for a brand without one; nothing until that is known. */
  readonly card = signal<Type<BlockCardBase> | null | undefined>(undefined);

  constructor() {
    inject(AreasService)
      .call('balanceCard')
      .then(
        ([card]) => this.card.set(card ?? null),
        (error: unknown) => {
          console.error(error);
          this.card.set(null); // the balance and the code for the till matter more than the look
        },
      );
  }
}
