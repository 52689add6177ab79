import { ForgivenDigit, IN_FRONT_IN_RUSSIA, numberIn } from './phone-number';

const COUNTRIES = {
  Russia: ['7', 10, IN_FRONT_IN_RUSSIA],
  Kazakhstan: ['7', 10],
  Belarus: ['375', 9],
  Armenia: ['374', 8],
  Uzbekistan: ['998', 9],
} as const;
type Country = keyof typeof COUNTRIES;

/** As a field with the country's code in front of it shows the number, digit by digit. */
function type(text: string, country: Country): string | undefined {
  const [code, length, inFront] = COUNTRIES[country];
  const forgiven = new ForgivenDigit();
  let shown = '';
  for (const key of text) {
    const typed = forgiven.asTyped(shown + key);
    const number = numberIn(typed, code, length, inFront) ?? forgiven.numberIn(typed, code, length);
    shown = number === undefined ? typed : number && `+${code}${number}`;
  }
  return numberIn(shown, code, length, inFront);
}

describe('a phone number', () => {
  it.each<[Country, string, string[]]>([
    ['Russia', '9161234567', ['916 123-45-67', '8 (916) 123-45-67', '+7 916 1234567', '79161234567']],
    ['Russia', '9161234567', ['+8 916 123 45 67', '+7 8 916 123 45 67']],
    ['Kazakhstan', '7011234567', ['701 123 45 67', '8 701 123 45 67', '+7 701 123 45 67', '77011234567']],
    ['Kazakhstan', '7771234567', ['777 123 45 67', '8 (777) 123 45 67', '+7 (777) 123-45-67']],
    ['Kazakhstan', '7471234567', ['747 1234567', '87471234567', '77471234567']],
    ['Kazakhstan', '9161234567', ['8 916 123 45 67', '79161234567']], // a Russian one has the same code
    ['Belarus', '291234567', ['29 123-45-67', '8 029 123-45-67', '80 29 123-45-67', '029 1234567']],
    ['Belarus', '291234567', ['+375 (29) 123-45-67', '375291234567', '+375 80 29 1234567']],
    ['Armenia', '91234567', ['091 234567', '+374 91 23 45 67', '37491234567']],
    ['Uzbekistan', '901234567', ['90 123 45 67', '+998 90 123 45 67', '998901234567']],
  ])('of %s, %s, may be written as people there do', (country, number, texts) => {
    const [code, length, inFront] = COUNTRIES[country];
    for (const text of texts) {
      expect(numberIn(text, code, length, inFront), `${text} at once`).toBe(number);
      expect(type(text, country), `${text} digit by digit`).toBe(number);
    }
  });

  it.each<[Country, string[]]>([
    ['Russia', ['+375 29 123-45-67', '375291234567', '+7 701 123 45 67', '8 701 123 45 67', '7011234567']],
    [
      'Russia',
      [
        '80 29 123-45-67',
        '+998 90 123 45 67',
        '998901234567',
        '+374 91 234567',
        '37491234567',
        '87771234567',
      ],
    ],
    [
      'Kazakhstan',
      ['80 29 123-45-67', '+375 29 123-45-67', '375291234567', '+998 90 123 45 67', '+374 91 234567'],
    ],
    ['Belarus', ['+7 916 123-45-67', '89161234567', '+7 701 123 45 67', '+374 91 234567', '9161234567']],
    ['Armenia', ['+375 29 123-45-67', '+7 916 123-45-67', '89161234567']],
  ])('of another country does not become one of %s', (country, texts) => {
    const [code, length, inFront] = COUNTRIES[country];
    for (const text of texts) {
      expect(numberIn(text, code, length, inFront)?.length, `${text} at once`).not.toBe(length);
      expect(type(text, country)?.length, `${text} digit by digit`).not.toBe(length);
    }
  });

  it.each<[Country, string, string?]>([
    ['Russia', '91612345677', '9161234567'],
    ['Russia', '91612345678', '9161234567'],
    ['Russia', '916123456777'],
    ['Russia', '905321234567'], // of Turkey
    ['Belarus', '2912345677', '291234567'],
    ['Kazakhstan', '70112345678', '7011234567'],
    ['Kazakhstan', '77771234567', '7771234567'], // the first 7 is the country's
    ['Kazakhstan', '77712345677'], // or the last key was tapped twice
  ])('of %s typed as %s, with a digit too many, is taken where it is certain', (country, typed, number) => {
    expect(type(typed, country)).toBe(number);
  });
});
