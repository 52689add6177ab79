import { TestBed } from '@angular/core/testing';
import { DatexPipe, groupBy, readServerDate } from './index';
import { isoDateRegex } from './iso-date';

const pad = (n: number) => String(n).padStart(2, '0');
const local = (date: Date | undefined) =>
  date &&
  `${date.getFullYear()}-${pad(date.getMonth() + 1)}-${pad(date.getDate())} ${pad(date.getHours())}:${pad(date.getMinutes())}`;

// away from UTC, where a local time and a moment would look alike
beforeAll(() => void vi.stubEnv('TZ', 'Asia/Yekaterinburg'));
afterAll(() => void vi.unstubAllEnvs());

it('runs away from UTC', () => expect(new Date().getTimezoneOffset()).toBe(-300));

describe('server dates', () => {
  it.each([
    ['2024-03-05T10:15:00+03:00', '2024-03-05T07:15:00.000Z'],
    ['2024-03-05 10:15:00.25-05', '2024-03-05T15:15:00.250Z'],
    ['20240305T101500Z', '2024-03-05T10:15:00.000Z'],
    ['2024-01-01T00:10:00+05:30', '2023-12-31T18:40:00.000Z'],
  ])('%s with a zone is that moment', (text, moment) => {
    expect(readServerDate(text)?.toISOString()).toBe(moment);
  });

  it.each([
    ['2024-03-05', '2024-03-05 00:00'],
    [' 2024-03-05 10:15 ', '2024-03-05 10:15'],
    ['2024-12-31T23:59:59', '2024-12-31 23:59'],
  ])('%s without a zone is local time', (text, shown) => {
    expect(local(readServerDate(text))).toBe(shown);
  });

  it('leaves a zone without a time, an empty value and a plain word unread', () => {
    expect(isoDateRegex.test('2024-03-05+03:00')).toBe(false);
    expect([null, undefined, '', 'скоро'].map(readServerDate)).toEqual(Array(4).fill(undefined));
  });

  it('formats a date, and shows what is no date as it came', () => {
    const datex = TestBed.runInInjectionContext(() => new DatexPipe());
    expect(datex.transform('2024-03-05', 'dd.MM.yyyy')).toBe('05.03.2024');
    expect(datex.transform('2024-03-05 10:15:00', 'HH:mm')).toBe('10:15');
    expect(datex.transform('скоро')).toBe('скоро');
    expect(datex.transform(null)).toBe('');
  });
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
