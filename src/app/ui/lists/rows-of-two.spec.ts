import { GetFormattedCatalogPipe, rowsOfTwo } from './rows-of-two';

it('stands a list in rows of two, also what a search leaves of it', () => {
  expect(rowsOfTwo([1, 2, 3, 4, 5])).toEqual([[1, 2], [3, 4], [5]]);
  expect(rowsOfTwo(undefined)).toEqual([]);
  const [tea, coffee, tart] = [{ name: 'Чай' }, { name: 'Кофе' }, { name: 'Чайный тарт' }];
  const catalog = new GetFormattedCatalogPipe();
  expect(catalog.transform([tea, coffee, tart], 'ЧАЙ ')).toEqual([[tea, tart]]);
  expect(catalog.transform([tea, coffee, tart], '')).toEqual([[tea, coffee], [tart]]);
});
