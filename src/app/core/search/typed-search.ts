/** Accents, and signs that nobody sees. The breve stays: "й" is no "и". */
const BESIDE_LETTERS = /[\u0300-\u0305\u0307-\u036f\p{Cf}]/gu;
const BETWEEN_WORDS = /[^\p{L}\p{M}\p{N}]+/gu;
/** What one writes in full, another cuts short, and a third leaves out. */
const BESIDE_PLACES = /^(г|город|ул|улица|пр|кт|просп|проспект|пер|переулок|бульвар|ш|шоссе|д|дом)$/;

/**
 * A name as all searches compare it, since nobody types it as it is written: in small letters, with "е" for "ё", and a
 * blank in place of all that is neither letter nor digit. Nothing is left of bare signs.
 */
export function plainName(name: string | null | undefined): string {
  const letters = `${name ?? ''}`.normalize('NFD').replace(BESIDE_LETTERS, '').normalize();
  return letters.toLowerCase().replace(BETWEEN_WORDS, ' ').trim();
}

/** Whether the text holds each word that the guest has typed. An empty field finds everything. */
export function isFound(text: string | null | undefined, typed: string): boolean {
  const name = plainName(text);
  return plainName(typed)
    .split(' ')
    .every((word) => name.includes(word));
}

/** The words that tell which city, street or house is meant: for "ул. Ленина, д. 10" just "ленина 10". */
export function typedPlace(typed: string): string {
  const words = plainName(typed).split(' ');
  const names = words.filter((word) => !BESIDE_PLACES.test(word));
  return (names.length ? names : words.slice(-1)).join(' ');
}
