// The server writes loosely: lists also come as maps, numbers as text, nulls in between. Beside a record's type in
// `records/` stands how its fields are read, so that nobody behind the door has to doubt the type.

/** Gives a value as its type promises it. A record is mended in place. */
export type Read<Value = unknown> = (sent: unknown) => Value;
/** How to read the fields of a record. Those that are not named stay as they came, and cost nothing. */
export type Fields<Item> = { readonly [Name in keyof Item]?: Read<Item[Name]> };

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;
const valuesOf = (value: unknown): unknown[] => (isRecord(value) ? Object.values(value) : []);

/** Null and "" stay: `Number` makes 0 of them, and 0 is a price. An id is no number, whatever it looks like. */
export const number = ((sent) =>
  typeof sent === 'string' && sent.trim() && !Number.isNaN(Number(sent))
    ? Number(sent)
    : sent) as Read<number>;

/** "0" and "false" would count as true. */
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

/** A list of texts or numbers. Null and a missing field are an empty one. */
export const list =
  <Item = string>(read = ((item) => item) as Read<Item>): Read<Item[]> =>
  (sent) =>
    valuesOf(sent)
      .filter((item) => item !== null)
      .map(read);

/** A list of records. Null and a missing field are an empty one. */
export const records = <Item>(fields: Fields<NoInfer<Item>>): Read<Item[]> => {
  const read = record<Item>(fields);
  return (sent) => valuesOf(sent).filter(isRecord).map(read);
};

/** Values of one kind by their keys; null is none. */
export const map = <Value>(read: Read<Value>): Read<Record<string, Value>> =>
  ((sent) => {
    if (!isRecord(sent)) return sent;
    for (const [key, value] of Object.entries(sent)) {
      if (value === null) delete sent[key];
      else sent[key] = read(value);
    }
    return sent;
  }) as Read<Record<string, Value>>;

/** All numbers in a record, for one whose texts are never mistaken for some: colours and sums have no ids beside them. */
export const measures: Read<never> = (sent) => (isRecord(sent) ? map(measures)(sent) : number(sent)) as never;

/** In settings a flag is known by its name. Null are none. */
const FLAG = /^(is|hide|allow|show|use)_|_(enabled|required|active|default|display)$/;
export const settings = (fields: Fields<Record<string, unknown>>): Read<Record<string, unknown>> => {
  const read = record<Record<string, unknown>>(fields);
  return (sent) => {
    const all = read(sent ?? {});
    for (const name of Object.keys(all)) if (FLAG.test(name)) all[name] = flag(all[name]);
    return all;
  };
};

/** For a list that may be missing; null is the same. */
export const ifGiven =
  <Value>(read: Read<Value>): Read<Value | undefined> =>
  (sent) =>
    sent === undefined || sent === null ? undefined : read(sent);
