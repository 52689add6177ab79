import type { ModifierInfo } from '../../product/product';
import { action, defineState, on } from '../define-state';

export interface ModifiersState {
  /** Product id to the names and prices of its modifiers. */
  modifiers: Record<string, Record<string, ModifierInfo>>;
}

export const ModifiersActions = {
  SetModifiers: action(
    '[Modifiers] Set modifiers',
    (productId: string, modifier: Record<string, ModifierInfo>) => ({ productId, modifier }),
  ),
};

export const ModifiersState = defineState<ModifiersState>('ModifiersState', { modifiers: {} }, [
  on(ModifiersActions.SetModifiers, ({ modifiers }, { productId, modifier }) => ({
    modifiers: { ...modifiers, [productId]: modifier },
  })),
]);
