import { Pipe, type PipeTransform } from '@angular/core';
import { isFound } from '../../core/search';

/** [1, 2, 3] as [[1, 2], [3]]: the rows of a grid of two columns. */
export function rowsOfTwo<T>(list: readonly T[] | null | undefined): T[][] {
  const rows: T[][] = [];
  for (let i = 0; i < (list?.length ?? 0); i += 2) rows.push(list!.slice(i, i + 2));
  return rows;
}

@Pipe({ name: 'getFormattedProducts' })
export class GetFormattedProductsPipe implements PipeTransform {
  transform = rowsOfTwo;
}

/** Rows of two of the items whose name holds the search text in any letter case. */
@Pipe({ name: 'getFormattedCatalog' })
export class GetFormattedCatalogPipe implements PipeTransform {
  transform<T extends { name: string }>(list: readonly T[] | null | undefined, search: string): T[][] {
    return rowsOfTwo(list?.filter(({ name }) => isFound(name, search)));
  }
}
