// The server is not strict: a list may come as a map, a number as text, and null may stand anywhere. How the fields of
// a record are read stands beside its type in `records/`, so the rest of the app can rely on the type.

/** Turns a value into what its type says. A record is changed in place. */
export type Read<Value = unknown> = (sent: unknown) => Value;
/** How to read the fields of a record. Fields without an entry stay as they came, and cost no time. */
export type Fields<Item> = { readonly [Name in keyof Item]?: Read<Item[Name]> };

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;
/** A correct list stays as it is: changing a fresh reply makes it slower to read. */
const itemsOf = (sent: unknown, isItem: (value: unknown) => boolean): unknown[] => {
  if (Array.isArray(sent) && sent.every(isItem)) return sent;
  return isRecord(sent) ? Object.values(sent).filter(isItem) : [];
};

/**
 * Null and "" stay, because `Number` would make a price of 0 of them. Do not use it for ids, which may look like
 * numbers.
 */
export const number = ((sent) =>
  typeof sent === 'string' && sent.trim() && !Number.isNaN(Number(sent))
    ? Number(sent)
    : sent) as Read<number>;

/** An id is compared with others, and with the keys of records, which are texts. */
export const id = ((sent) => (typeof sent === 'number' ? String(sent) : sent)) as Read<string>;

/** As they are, the texts "0" and "false" would count as true. */
export const flag = ((sent) => {
  if (sent === 1 || sent === '1' || sent === 'true') return true;
  return sent === 0 || sent === '0' || sent === 'false' ? false : sent;
}) as Read<boolean>;

export const record = <Item>(fields: Fields<NoInfer<Item>>): Read<Item> => {
  const named = Object.entries(fields) as [string, Read][];
  return ((sent) => {
    if (!isRecord(sent) || Array.isArray(sent)) return sent; // an empty record also comes as []
    for (const [name, read] of named) {
      const value = sent[name];
      const mended = read(value);
      if (mended !== value) sent[name] = mended;
    }
    return sent;
  }) as Read<Item>;
};

/** A list of texts, or of what `read` makes of each entry. Null or a missing field gives an empty list. */
export const list =
  <Item = string>(read?: Read<Item>): Read<Item[]> =>
  (sent) => {
    const items = itemsOf(sent, (item) => item !== null);
    return read ? items.map(read) : (items as Item[]);
  };

/** A list of records. Null or a missing field gives an empty list. */
export const records = <Item>(fields: Fields<NoInfer<Item>>): Read<Item[]> => {
  const read = record<Item>(fields);
  return (sent) => {
    const items = itemsOf(sent, isRecord);
    for (const item of items) read(item);
    return items as Item[];
  };
};

/** Values of one kind by their keys; null is none. */
export const map = <Value>(read: Read<Value>): Read<Record<string, Value>> =>
  ((sent) => {
    if (!isRecord(sent)) return sent;
    for (const [key, value] of Object.entries(sent)) {
      const mended = value === null ? undefined : read(value);
      if (mended === undefined) delete sent[key];
      else if (mended !== value) sent[key] = mended;
    }
    return sent;
  }) as Read<Record<string, Value>>;

/** Reads all texts of a record that look like numbers. Only for records without ids, such as colours or sums. */
export const measures: Read<never> = (sent) => (isRecord(sent) ? map(measures)(sent) : number(sent)) as never;

/** In settings the name tells which fields are flags. */
const FLAG = /^(is|hide|allow|show|use)_|_(enabled|required|active|default|display)$/;
export const settings = (fields: Fields<Record<string, unknown>>): Read<Record<string, unknown>> => {
  const read = record<Record<string, unknown>>(fields);
  return (sent) => {
    const all = read(sent ?? {});
    for (const name of Object.keys(all)) if (FLAG.test(name)) all[name] = flag(all[name]);
    return all;
  };
};

/** For a list that may be missing. Null counts as missing. */
export const ifGiven =
  <Value>(read: Read<Value>): Read<Value | undefined> =>
  (sent) =>
    sent === undefined || sent === null ? undefined : read(sent);
