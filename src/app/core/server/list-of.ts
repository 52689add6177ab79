/** The records of a list, which the server may also send as a map, or as null. */
export function listOf<Item extends object>(items?: (Item | string)[] | Record<string, Item> | null): Item[] {
  return Object.values(items ?? {}).filter((item): item is Item => typeof item === 'object' && !!item);
}
