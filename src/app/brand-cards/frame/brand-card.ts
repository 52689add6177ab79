import type { BLOCKS, CardPart } from './blocks';
import type { Guest } from './guest';

/** Everything that makes one brand's card its own. */
export interface CardDesign {
  /** The card's element is `block-card-` and this; the server's extra CSS addresses it so. */
  key: string;
  /** Class of the element around both views, "balance-block" when absent. */
  wrapper?: string;
  css: string;
  /** Paths of the files, by the family's name. */
  fonts?: Record<string, string>;
  /** Pictures are as wide as the screen less `count` margins (1); `fallback` serves a style without margins (0). */
  margins?: { count?: 1 | 2; fallback?: number };
  loggedOut: CardPart[];
  loggedIn(guest: Guest): CardPart[];
}

/**
 * A brand's record is handed the building blocks. It imports nothing but types and its style sheet: each other import
 * would be one more trip to the server before the first screen.
 */
export type BrandCard = (blocks: typeof BLOCKS) => CardDesign;
