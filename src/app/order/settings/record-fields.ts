import { computed, type Signal } from '@angular/core';

/**
 * Makes a base class whose fields read one record. They all change at once, and a reader follows only the fields that
 * it has read.
 */
export function recordFields<Fields extends object>(
  defaults: Fields,
): new (record: Signal<Fields>) => Readonly<Fields> {
  return class {
    constructor(record: Signal<Fields>) {
      for (const key of Object.keys(defaults) as (keyof Fields)[]) {
        Object.defineProperty(this, key, { get: computed(() => record()[key]) });
      }
    }
  } as new (record: Signal<Fields>) => Readonly<Fields>;
}
