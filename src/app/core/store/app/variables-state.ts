import type { Variables } from '../../texts/text-tree';
import { action, defineState, on } from '../define-state';

/** The server's texts. */
export type VariablesState = Variables;

export const VariablesActions = {
  SetVariables: action('[Variables] Set variables', (variables?: Variables) => ({ variables })),
};

export const VariablesState = defineState<VariablesState>('VariablesState', {}, [
  // Whole top-level branches are replaced, the others stay.
  on(VariablesActions.SetVariables, (state, { variables }) => ({ ...state, ...variables })),
]);
