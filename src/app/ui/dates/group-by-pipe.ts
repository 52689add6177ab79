import { Pipe, type PipeTransform } from '@angular/core';
import { readServerDate } from '../../core/dates';

export interface Group<T, K extends keyof T = keyof T> {
  /** The field's value in the group's first item. */
  key: T[K];
  data: T[];
}

/**
 * The items of a list gathered by one field, or by the local calendar day of a date field. Days stand in the order of
 * their first item; of other values whole numbers come first, ascending.
 */
export function groupBy<T extends object, K extends keyof T>(
  list: readonly T[],
  field: K,
  byDate = false,
): Group<T, K>[] {
  const groups: Record<string, Group<T, K>> = Object.create(null); // no prototype: "constructor" is a key like others
  for (const item of list) {
    const key = byDate ? dayKey(item[field]) : String(item[field]);
    (groups[key] ??= { key: item[field], data: [] }).data.push(item);
  }
  return Object.values(groups);
}

function dayKey(value: unknown): string {
  const date = readServerDate(value);
  // the word at the end keeps the key from being read as a number
  return `${date?.getFullYear()}-${date?.getMonth()}-${date?.getDate()}-date`;
}

@Pipe({ name: 'groupBy', pure: false })
export class GroupByPipe implements PipeTransform {
  transform<T extends object, K extends keyof T>(
    list: readonly T[],
    field: K,
    byDate?: boolean,
  ): Group<T, K>[];
  transform<T extends object>(list: readonly T[], field?: undefined): readonly T[];
  transform<T extends object>(list: readonly T[], field?: keyof T, byDate = false) {
    return field ? groupBy(list, field, byDate) : list;
  }
}
