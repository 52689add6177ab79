/** One element for each character of a mask: a place for a digit, or the character itself. */
export type MaskList = (string | RegExp)[];

export const DEFAULT_PHONE_MASK = '+7 (***) ***-**-**';

export function toMaskList(mask: string): MaskList {
  return [...mask].map((character) => (character === '*' ? /\d/ : character));
}

/** Lays digits into a mask. Digits that the mask itself shows, such as the 7 of "+7", have to be among them. */
export function formatPhone(mask: MaskList, digits: string): string {
  let position = 0;
  return mask
    .map((element, place) => {
      if (typeof element === 'string' && !/\d/.test(element)) return element;
      const digit = digits[position];
      if (typeof element === 'string') {
        if (digit !== element) {
          throw new Error(`Expected digit '${element}' in phone number at position ${position}`);
        }
      } else if (digit === undefined) {
        throw new Error('Phone number is too short for the mask');
      } else if (!element.test(digit)) {
        throw new Error(`Phone number character '${digit}' does not match mask at position ${place}`);
      }
      position++;
      return digit;
    })
    .join('');
}
