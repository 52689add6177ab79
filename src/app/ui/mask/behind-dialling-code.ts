import type { MaskitoPreprocessor } from '@maskito/core';

/** No Russian number begins with 7 or 8 after the "+7": who types or pastes one there means the country's code. */
export const FIRST_DIGIT_IN_RUSSIA = /[0-69]/;

const digitsOf = (text: string) => text.replace(/\D/g, '');

/**
 * Puts the first digits behind the mask's dialling code. Left alone, the mask would take the 7 of a Kazakh "701…" for
 * that of its own "+7". Only a "+", or more digits than there are places, say that a text brings the code along.
 */
export function behindDiallingCode(mask: string): MaskitoPreprocessor {
  const [lead, ...places] = mask.split('*');
  const code = digitsOf(lead);
  /** After a typed "+": the digits of the code that are still to be typed. */
  let awaited = '';

  function numberIn(text: string): string {
    const digits = digitsOf(text);
    if (text.includes('+') || digits.length > places.length) awaited = code;
    const isCode = awaited.startsWith(digits.slice(0, awaited.length));
    const number = isCode ? digits.slice(awaited.length) : digits;
    awaited = isCode ? awaited.slice(digits.length) : '';
    return number;
  }
  const atEndOf = (value: string) => ({ value, selection: [value.length, value.length] as const });

  return ({ elementState, data }, action) => {
    const { value, selection } = elementState;
    if (!code) return { elementState, data };
    const isFresh = selection[0] <= lead.length && Math.max(selection[1], lead.length) >= value.length;
    if (action === 'insert' && isFresh) return { elementState: atEndOf(lead), data: numberIn(data) };
    const isFilledIn = action === 'validation' && !value.startsWith(lead) && !lead.startsWith(value);
    return { elementState: isFilledIn ? atEndOf(lead + numberIn(value)) : elementState, data };
  };
}
