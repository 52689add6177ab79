/**
 * The digits of a number whose field brings the "+7" along. Many guests begin with that 7 again, or with the 8 that
 * they dial at home. No number goes on with 79 or 89 there, so the doubled digit can go. A number that has taken the
 * place of the whole text, "+7" included, gets its 7 back. A longer one is of another country, and stays wrong.
 */
export function russianDigits(text: string): string {
  return text
    .replace(/\D/g, '')
    .replace(/^(7?[78](?=9)|(?=9\d{0,9}$))/, '7')
    .slice(0, 11);
}
