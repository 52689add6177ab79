import { inject, Injectable, signal, type Type } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AreasService } from '../../core/areas';
import { AppStateService } from '../../core/store';
import type { BlockCardBase } from './block-card-base';

/** A brand's own balance card. */
export interface OwnCard {
  /** The name of its element. */
  selector: string;
  component: Type<BlockCardBase>;
  /** Beside those that every card has. */
  inputs: Record<string, unknown>;
}

declare module '../../core/areas' {
  interface Hooks {
    /** The balance card of the running brand, if it has one of its own. */
    balanceCard(): Promise<OwnCard | undefined>;
  }
}

/** After this the default card stands in: the balance and the code for the till matter more than the look. */
const PATIENCE_MS = 5000;

/** Fetches the running brand's own balance card, as soon as the organisation is chosen. */
@Injectable({ providedIn: 'root' })
export class BrandCardService {
  private readonly areas = inject(AreasService);
  private readonly appState = inject(AppStateService);

  /** Null where the default card serves; nothing until that is known. */
  readonly card = signal<OwnCard | null | undefined>(undefined);

  constructor() {
    void this.load();
  }

  private async load(): Promise<void> {
    await firstValueFrom(this.appState.readyToLoad());
    const patience = setTimeout(() => this.card.set(null), PATIENCE_MS);
    const cards = await this.areas.call('balanceCard').catch(console.error);
    clearTimeout(patience);
    this.card.set(cards?.[0] ?? null);
  }
}
