import type { Signal, Type } from '@angular/core';

/** What a sheet takes, which are the inputs of its screen, and what it closes with. */
export interface Sheet<Takes extends object = Nothing, Answer = never> {
  takes: Takes;
  answer: Answer;
}

export type Nothing = Record<string, never>;

/** Every sheet by its name. The lowest area that opens a sheet adds it to this list, in its `sheets.ts`. */
export interface Sheets {
  /** Answers whether the guest has logged in. */
  LoginPage: Sheet<{ isFromOrder?: boolean }, boolean>;
}

export type SheetName = keyof Sheets;
export type SheetInputs<Name extends SheetName> = Sheets[Name]['takes'];
export type SheetAnswer<Name extends SheetName> = Sheets[Name]['answer'];

/** What opening answers at once when a sheet of that name is open already, or none may open. It is truthy. */
export const REFUSED = Object.freeze({}) as { readonly isRefused: true };
/** What a sheet answers that the app has taken away before the guest closed it. It is truthy, too. */
export const REMOVED = Object.freeze({}) as { readonly isRemoved: true };
type NotClosed = typeof REFUSED | typeof REMOVED;

/** Nothing after a swipe or a tap beside the sheet. */
export type SheetResult<Name extends SheetName> = SheetAnswer<Name> | NotClosed | undefined;

/** A sheet that the guest has not closed has given no answer. */
export function answerOf<Answer>(result: Answer | NotClosed | undefined): Answer | undefined {
  return result === REFUSED || result === REMOVED ? undefined : (result as Answer | undefined);
}

type ScreenFor<Takes> = Takes extends Nothing ? unknown : Record<keyof Takes, Signal<unknown>>;

/** The screens of an area's sheets: each has an input for all that its sheet takes, and may be chosen by it. */
export type SheetScreens = {
  [Name in SheetName]?: (inputs: SheetInputs<Name>) => Promise<Type<ScreenFor<SheetInputs<Name>>>>;
};
