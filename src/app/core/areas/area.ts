import { InjectionToken, type Provider } from '@angular/core';
import type { Routes } from '@angular/router';
import type { SheetScreens } from '../modals/sheets';
import type { NavigationActionCode } from '../platform/navigation-action-code';
import type { BuyerInfo } from '../server/records';

/** Code that is fetched when it is first needed: `() => import('./…').then((m) => m.name)`. */
export type Lazy<Code> = () => Promise<Code>;

/** What an action code of the server does. An action that needs a login gets `param` only. */
export type ActionHandler = (
  param?: string,
  title?: string,
  showCaseId?: string | null,
) => void | Promise<unknown>;

/** What lower areas tell or ask the higher ones. The area that calls a hook adds it to this list. */
export interface Hooks {
  /** After each login, and at each start with a buyer logged in. */
  buyerKnown(buyer: BuyerInfo): unknown;
  /** The id of the card that the code for the till pays with, if the buyer has one. */
  cardForOfflineCode(): Promise<string | undefined>;
  /**
   * Before the shop is asked, which answers for the place that it was last told. False when it could not be told of the
   * order's place soon.
   */
  settlePlace(): Promise<boolean>;
}

/** What an area brings to the app. Actions and hooks may `inject()` before their first `await`. */
export interface Area {
  pages?: Routes;
  sheets?: SheetScreens;
  actions?: Partial<Record<NavigationActionCode, Lazy<ActionHandler>>>;
  hooks?: { [Name in keyof Hooks]?: Lazy<Hooks[Name]> };
  /** They are loaded with the first script, so list only what the start cannot do without. */
  providers?: Provider[];
  /** Its pages, sheets and actions never touch the order, so they open before the order is back. */
  standsWithoutOrder?: boolean;
}

export const AREAS = new InjectionToken<readonly Area[]>('the areas of the app', { factory: () => [] });

/**
 * Resolves when the order engine runs and the saved cart and its parameters are back. Asking starts the engine at once.
 * Pages, sheets and actions of the areas wait for it by themselves.
 */
export const ORDER_IS_BACK = new InjectionToken<() => Promise<void>>('the order is back', {
  factory: () => () => Promise.resolve(),
});
