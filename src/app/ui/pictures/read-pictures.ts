/** The addresses in a list of pictures that the server sends as JSON text; none where it cannot be read. */
export function readPictures(text: string | null | undefined): string[] {
  try {
    const list: unknown = JSON.parse(text ?? '');
    return Array.isArray(list) ? list.filter((address) => typeof address === 'string') : [];
  } catch {
    return [];
  }
}
