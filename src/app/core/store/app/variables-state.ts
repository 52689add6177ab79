import { action, defineState, on } from '../define-state';

/** The server's texts: branches within branches, with texts at the ends. */
export interface Variables {
  [key: string]: string | Variables;
}

export type VariablesState = Variables;

export const VariablesActions = {
  SetVariables: action('[Variables] Set variables', (variables?: Variables) => ({ variables })),
};

export const VariablesState = defineState<VariablesState>('VariablesState', {}, [
  // Whole top-level branches are replaced, the others stay.
  on(VariablesActions.SetVariables, (state, { variables }) => ({ ...state, ...variables })),
]);
