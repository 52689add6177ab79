import { numberIn } from '../../src/shared/phone-number';

/** A form may ask for a landline number, too, and those may begin with 8. But none goes on with 79, 89 or 80. */
const IN_FRONT = /^(0|8(?=0)|[78]+(?=9))+/;

/** The digits behind the "+7", which the field has already; nothing for a number of another country. */
export const russianNumber = (text: string) => numberIn(text, '7', 10, IN_FRONT);
