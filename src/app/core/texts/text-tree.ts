/** Texts nested by the segments of their keys. */
export interface Variables {
  readonly [segment: string]: string | Variables;
}

type Branch = Map<string, string | Branch>;

function segmentsOf(key: string): string[] {
  return key.replace(/-([a-z])/g, (_, letter: string) => letter.toUpperCase()).split('.');
}

export function findText(texts: Variables, key: string): string | undefined {
  let found: string | Variables = texts;
  for (const segment of segmentsOf(key)) {
    if (typeof found !== 'object' || found === null || !Object.hasOwn(found, segment)) return undefined;
    found = found[segment];
  }
  return typeof found === 'string' ? found : undefined;
}

/** If one key has a text and is also the beginning of longer keys, its own text is dropped. */
export function nestTexts(flat: Record<string, string>): Variables {
  const root: Branch = new Map();
  for (const [key, text] of Object.entries(flat)) {
    const segments = segmentsOf(key);
    const last = segments.pop() as string;
    let branch = root;
    for (const segment of segments) {
      const next = branch.get(segment);
      if (next instanceof Map) branch = next;
      else branch.set(segment, (branch = new Map()));
    }
    if (!(branch.get(last) instanceof Map)) branch.set(last, text);
  }
  return toRecord(root);
}

// `fromEntries` defines its entries, so that "__proto__" is an ordinary name
function toRecord(branch: Branch): Variables {
  return Object.fromEntries(
    [...branch].map(([segment, value]) => [segment, value instanceof Map ? toRecord(value) : value]),
  );
}
