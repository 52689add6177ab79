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

/** The whole number, with its code, that this text means in the country of the mask; empty where it means none. */
export function wholeNumber(text: string, mask: string): string {
  const [lead, ...places] = mask.split('*');
  const code = digitsOf(lead);
  const number = numberIn(text, code, places.length);
  return number?.length === places.length ? code + number : '';
}
