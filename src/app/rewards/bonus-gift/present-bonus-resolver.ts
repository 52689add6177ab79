import { Injectable } from '@angular/core';
import type { NavService } from '../../core/navigation';
import { BuyerResolver } from '../../shell/page-data';
import { PageResolverTarget } from '../../shell/routes';

class PresentBonusData extends PageResolverTarget {}

/** Only lets buyers in: the page asks the server by itself. */
@Injectable({ providedIn: 'root' })
export class PresentBonusResolver extends BuyerResolver<PresentBonusData, void> {
  protected createTarget(): PresentBonusData {
    return new PresentBonusData();
  }

  protected openAgain(nav: NavService): Promise<boolean> {
    return nav.presentBonus();
  }

  protected request(): Promise<void> {
    return Promise.resolve();
  }

  protected onFill(): void {
    // there is nothing to hand over
  }
}
