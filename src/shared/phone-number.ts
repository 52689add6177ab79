/**
 * What people write in front of a number: the prefix that they dial at home, or the dialling code without its "+". In
 * these countries no number begins so. Russia and Kazakhstan share theirs: mobile numbers begin with 9 or with 70 to 78.
 */
const IN_FRONT: Partial<Record<string, RegExp>> = {
  7: /^([08]|7(?=[89]|7[02-49]))+/,
  375: /^(80?|0|375)+/,
};
const IN_FRONT_ELSEWHERE = /^0+/;

/** Where a login code is sent no number begins with 7 or 8 either: who types one there means the country. */
export const IN_FRONT_IN_RUSSIA = /^[078]+/;

export const digitsOf = (text: string) => text.replace(/\D/g, '');

/**
 * The digits behind the dialling code `code`, as many as there are yet, up to the number's `length`. Nothing where the
 * text can't be a number of this country: it must not become one, or it would be a stranger's.
 */
export function numberIn(
  text: string,
  code: string,
  length: number,
  inFront = IN_FRONT[code] ?? IN_FRONT_ELSEWHERE,
): string | undefined {
  const written = text.split('+'); // a number pasted behind the code that a field shows has one of its own
  const digits = digitsOf(written.at(-1) ?? '');
  const hasCode = written.length > 1 && !/^8[079]/.test(digits); // no country has "+8 9…": that is the 8 of "8 912…"
  if (hasCode && !digits.startsWith(code)) return undefined;
  const typed = hasCode ? digits.slice(code.length) : digits;
  const number = typed.replace(inFront, '');
  if (number !== typed && typed.length === length) return undefined; // a whole number, but of another country
  if (number.length <= length) return number;
  const withoutCode = number.replace(new RegExp(`^(${code}|8)`), '');
  // behind a "+7" one digit too many must not make another whole number
  return withoutCode.length <= (hasCode ? length - 1 : length) ? withoutCode : undefined;
}

/** How mobile numbers begin where that is known. Russia and Kazakhstan have one code. */
const MOBILE: Partial<Record<string, RegExp>> = { 7: /^(9|7[0-8])/, 375: /^(25|29|33|44)/ };

/**
 * Forgives a slip of the thumb in a field that shows the dialling code: one digit too many behind a whole mobile number
 * is dropped. With a second one it was no slip, but the number of another country.
 */
export class ForgivenDigit {
  private whole = '';
  private dropped = '';

  /** The text of the field, with the dropped digit if there are more behind it. */
  asTyped(text: string): string {
    const more = text.startsWith(this.whole) ? text.slice(this.whole.length) : '';
    const typed = /^\d/.test(more) ? this.whole + this.dropped + more : text;
    if (text !== this.whole) this.whole = this.dropped = '';
    return typed;
  }

  /** The number without the last digit of the text; nothing where that may be a stranger's. */
  numberIn(text: string, code: string, length: number): string | undefined {
    const digits = digitsOf(text).slice(code.length);
    const isCertain = text.startsWith(`+${code}`) && MOBILE[code]?.test(digits);
    if (!isCertain || digits.length !== length + 1 || !/\d\d$/.test(text)) return undefined;
    // "7 777 123 45 67" in Kazakhstan, unless the last key was tapped twice: then nobody knows
    if (/^777[15-8]/.test(digits)) return /(.)\1$/.test(digits) ? undefined : digits.slice(1);
    [this.whole, this.dropped] = [text.slice(0, -1), text.slice(-1)];
    return digits.slice(0, -1);
  }
}

/** The whole number, with its code, that this text means in the country of the mask; empty where it means none. */
export function wholeNumber(text: string, mask: string): string {
  const [lead, ...places] = mask.split('*');
  const code = digitsOf(lead);
  const number = numberIn(text, code, places.length);
  return number?.length === places.length ? code + number : '';
}
