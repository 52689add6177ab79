import { Injectable } from '@angular/core';
import type { ModifierInfo } from '../../core/product';
import { ModifiersActions, ModifiersState, StateFacade } from '../../core/store';

/** The names and prices of each product's modifiers as first seen: a later record of the product may lack them. */
@Injectable({ providedIn: 'root' })
export class ModifiersStateService extends StateFacade<ModifiersState> {
  constructor() {
    super(ModifiersState);
  }

  getModifiers(): ModifiersState['modifiers'] {
    return this.get('modifiers');
  }

  setModifiers(productId: string, info: Record<string, ModifierInfo>): void {
    if (!this.getModifiers()[productId])
      void this.dispatch(new ModifiersActions.SetModifiers(productId, info));
  }
}
