import type { Type } from '@angular/core';
import type { Amount } from './guest';
import { type Picture, storeAddress } from './pictures';
import { discountLine, giftCount, num2str, sum } from './wording';

export type Tap = 'login' | 'profile' | 'code' | 'purchases' | 'deposit';

/** One element of a card. */
export interface CardNode {
  classes: string;
  text?: string;
  image?: { address: string; alt: string };
  picture?: Picture;
  tap?: Tap;
  component?: Promise<Type<unknown> | null>;
  children?: CardNode[];
}

/** What is false or empty is left out, so that a part can stand behind its condition. */
export type CardPart = CardNode | false | '' | undefined;

export function shownParts(parts: CardPart[]): CardNode[] {
  return parts.filter((part) => !!part);
}

/** Its parts one under the other. */
function box(classes: string, ...parts: CardPart[]): CardNode {
  return { classes: `bc-box ${classes}`, children: shownParts(parts) };
}

/** Its parts side by side. */
function row(classes: string, ...parts: CardPart[]): CardNode {
  return box(`bc-row ${classes}`, ...parts);
}

/** Its parts as running text. */
function line(classes: string, ...parts: CardPart[]): CardNode {
  return box(`bc-line ${classes}`, ...parts);
}

/** A box with a picture behind it. */
function picture(classes: string, behind: Picture, ...parts: CardPart[]): CardNode {
  return { ...box(`bc-picture ${classes}`, ...parts), picture: behind };
}

function text(shown: Amount, classes = ''): CardNode {
  return { classes: `bc-text ${classes}`, text: String(shown ?? '') };
}

function label(shown: Amount, classes = ''): CardNode {
  return text(shown, `bc-label ${classes}`);
}

function value(shown: Amount, classes = ''): CardNode {
  return text(shown, `bc-value ${classes}`);
}

/** A value in a narrow tile. It stands whole however long it is: a longer one is smaller, and takes two lines. */
function fitting(shown: Amount): CardNode {
  return value(shown, String(shown ?? '').length > 8 ? 'bc-long' : '');
}

/** A label over its value. */
function figure(classes: string, name: string, shown: Amount): CardNode {
  return box(classes, label(name), value(shown));
}

/** A stored picture. The style sheet gives it a size, so that nothing jumps when it comes. */
function image(path: string, classes: string, alt = ''): CardNode {
  return { classes: `bc-image ${classes}`, image: { address: storeAddress(path), alt } };
}

/** A stored picture as large as a letter. */
function mark(path: string, alt?: string): CardNode {
  return image(path, 'bc-mark', alt);
}

function logo(path: string, alt?: string): CardNode {
  return image(path, 'bc-logo', alt);
}

/** One of the app's own icons, by its class. */
function icon(classes: string): CardNode {
  return { classes: `app-icon ${classes}` };
}

/** Makes a button of a box. */
function tap(leadsTo: Tap, region: CardNode): CardNode {
  return { ...region, tap: leadsTo };
}

/** A place for code of the brand's own. The card stands without it, while it loads and if it fails to. */
function slot(classes: string, component: Promise<Type<unknown>>): CardNode {
  const orNothing = component.catch((error: unknown) => {
    console.error(error);
    return null;
  });
  return { ...box(classes), component: orNothing };
}

export const BLOCKS = {
  ...{ box, row, line, picture, text, label, value, fitting, figure, image, mark, logo, icon, tap, slot },
  ...{ sum, giftCount, num2str, discountLine },
};
