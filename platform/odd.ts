/** For the demo's command line; a test turns it on by `stand.surround({ odd: true })`. */
export const everywhere = { odd: false };

/** The same answer from a server that writes loosely: lists as maps with a gap, empty ones as null, numbers as text. */
export function writtenOddly(answer: unknown): unknown {
  return JSON.parse(JSON.stringify(answer), (_key, value: unknown) => {
    if (typeof value === 'number') return String(value);
    if (!Array.isArray(value)) return value;
    return value.length ? { ...[null, ...(value as unknown[])] } : null;
  });
}
