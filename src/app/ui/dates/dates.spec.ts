import { TestBed } from '@angular/core/testing';
import { DatexPipe, groupBy } from './index';

it('formats a date, and shows what is no date as it came', () => {
  const datex = TestBed.runInInjectionContext(() => new DatexPipe());
  expect(datex.transform('2024-03-05', 'dd.MM.yyyy')).toBe('05.03.2024');
  expect(datex.transform('2024-03-05 10:15:00', 'HH:mm')).toBe('10:15');
  expect(datex.transform('скоро')).toBe('скоро');
  expect(datex.transform(null)).toBe('');
});

describe('groupBy', () => {
  it('gathers the messages of one local day in the place of its first message', () => {
    const list = ['2024-03-01 09:00', '2024-03-02 10:00', '2024-03-01 23:00'].map((at) => ({ at }));
    expect(groupBy(list, 'at', true)).toEqual([
      { key: list[0].at, data: [list[0], list[2]] },
      { key: list[1].at, data: [list[1]] },
    ]);
  });

  it('puts whole numbers first, ascending, then the others as they came', () => {
    const keys = groupBy(
      ['b', 10, '2', 'constructor', '01'].map((id) => ({ id })),
      'id',
    ).map((group) => group.key);
    expect(keys).toEqual(['2', 10, 'b', 'constructor', '01']);
  });
});
