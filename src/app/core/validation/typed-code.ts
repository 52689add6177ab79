/** A code as it is meant: without the keyboard's blank, and without the signs that a copied text has and nobody sees. */
export function typedCode(text: string): string {
  return text.replace(/\p{Cf}/gu, '').trim();
}
