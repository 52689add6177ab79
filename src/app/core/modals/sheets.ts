import type { Signal, Type } from '@angular/core';

/** What a sheet takes (the inputs of its screen), and with what it closes. */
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

/**
 * The answer when a sheet can't open: one of that name is open already, or nothing may cover the screen. It is truthy.
 */
export const REFUSED = Object.freeze({}) as { readonly isRefused: true };
/** The answer of a sheet that the app has closed, not the guest. It is truthy, too. */
export const REMOVED = Object.freeze({}) as { readonly isRemoved: true };
type NotClosed = typeof REFUSED | typeof REMOVED;

/** Nothing after a swipe or a tap beside the sheet. */
export type SheetResult<Name extends SheetName> = SheetAnswer<Name> | NotClosed | undefined;

/** Makes "no answer" of both: `REFUSED` and `REMOVED`. */
export function answerOf<Answer>(result: Answer | NotClosed | undefined): Answer | undefined {
  return result === REFUSED || result === REMOVED ? undefined : (result as Answer | undefined);
}

type ScreenFor<Takes> = Takes extends Nothing ? unknown : Record<keyof Takes, Signal<unknown>>;

/**
 * The screens of an area's sheets. Each has an input for all that its sheet takes. Which screen it is may depend on the
 * inputs.
 */
export type SheetScreens = {
  [Name in SheetName]?: (inputs: SheetInputs<Name>) => Promise<Type<ScreenFor<SheetInputs<Name>>>>;
};
