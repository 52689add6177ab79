import { isoDateRegex, readServerDate } from './iso-date';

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
});
