/*
 * Checks the wording of the loyalty goals and of the ladder through the real
 * `ProfileStatusService`, and the money format directly. `move` and `step` build the server's
 * records from short descriptions, and `inWords` flattens a goal into the strings to compare. The
 * clock is held, because the expected dates are counted from today.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { holdClock } from '../../../testing';
import { provideKit } from '../../core/kit';
import type { GroupTransition, TransitionLeftover } from '../../core/server';
import { createCorrectFormatMoney } from './ladder';
import { ProfileStatusService, type StatusGoal } from './profile-status-service';

let status: ProfileStatusService;

beforeEach(() => {
  // The last day of a year, so that one day ahead must give 01.01.2026 and carry over both month
  // and year.
  holdClock('2025-12-31T12:00:00');
  TestBed.configureTestingModule({ providers: [provideKit(), provideRouter([])] });
  status = TestBed.inject(ProfileStatusService);
});

/** Condition key to its name and what is missing. */
function move(missing?: Record<number, [string, number]>, days = 0): TransitionLeftover {
  const entries = Object.entries(missing ?? {}).map(([key, [condition, leftover]]) => [
    key,
    { condition, leftovers: [{ leftover }] },
  ]);
  // Without an argument `data` stays undefined, which the service treats differently from
  // conditions that are all met.
  const data = missing && Object.fromEntries(entries);
  return { leftover_data: { leftover: { days_till_transition_ability: days, data } } };
}

/**
 * Null passes through unchanged. The word "накопить" shows only together with a date, so a goal
 * without one does not reveal its flag here.
 */
const inWords = (goal: StatusGoal | null) =>
  goal &&
  [
    ...goal.amounts.map(({ value, word }) => (word ? `${value} ${word}` : value)),
    goal.date && `${goal.showWordAccumulate ? 'накопить ' : ''}до ${goal.date}`,
  ].filter(Boolean);

// The gap starts at five digits, and only the last two groups of three are split off, so ten
// digits begin with a group of four.
it.each([
  ['9999.99', '9999'],
  ['12345', '12 345'],
  ['1234567', '1 234 567'],
  ['1234567890', '1234 567 890'],
])('writes the amount %s as %s', (amount, text) => expect(createCorrectFormatMoney(amount)).toBe(text));

// The same 15000.2 comes out as 15001 for the tile, 15 001 for keeping and 15 000 for the next
// group; only the tile has no gap between thousands. The second condition lacks nothing and is
// left out.
it('rounds what is missing up for the tile and for keeping a group, and cuts it for the next one', () => {
  const moves = [move({ 1: ['сумма', 15000.2], 2: ['заказы', 0] }, 1)];
  expect(status.nextGroupLeftovers({ transition_up: moves })).toEqual(['15001 ₽']);
  expect(inWords(status.nextGroup({ transition_up: moves }))).toEqual(['15 000 ₽', 'накопить до 01.01.2026']);
  expect(inWords(status.keepGroup({ transition_down: moves }))).toEqual([
    '15 001 ₽',
    'накопить до 01.01.2026',
  ]);
});

// In the case of several moves the sums are 9, 5 and 5. The two equal ones use different keys, so
// "₽" proves that the first was taken. In the last case "Сумма" has a capital and matches no
// sorting word, which puts it first; key 7 is the last unmet one and counts orders, so "накопить"
// is absent.
it.each<[string, TransitionLeftover[] | undefined, string[], string[]]>([
  ['no moves are known', undefined, [], [' - ']],
  ['there are no moves', [], [' - '], [' - ']],
  ['all is met', [move({ 1: ['сумма', 0] })], [' - '], [' - ']],
  ['the move has no conditions', [move(undefined, 1)], [' - '], ['0 руб.', 'накопить до 01.01.2026']],
  [
    'several moves lead up: the first of the nearest',
    [move({ 1: ['a', 9] }), move({ 1: ['a', 5] }), move({ 2: ['a', 5] })],
    ['5 ₽'],
    ['5 ₽'],
  ],
  [
    'there are several conditions: by the words in their names, the last key deciding on "накопить"',
    [move({ 1: ['заказы в руб', 100], 3: ['Сумма друзей', 2], 5: ['заказы', 1], 7: ['сумма чеков', 3] }, 2)],
    ['2 приглашенных друзей', '3 заказ(ов)', '100 ₽', '1 заказ(ов) у друзей'],
    ['2 приглашенных друзей', '3 заказ(ов)', '100 ₽', '1 заказ(ов) у друзей', 'до 02.01.2026'],
  ],
])('tells the way to the next group when %s', (_, transition_up, tile, sheet) => {
  expect(status.nextGroupLeftovers({ transition_up })).toEqual(tile);
  expect(inWords(status.nextGroup({ transition_up }))).toEqual(sheet);
});

// The flag for the highest level wins although a move up still lacks 5, and an empty list of moves
// down means there is nothing to keep.
it('has no goal at the top, nor for a group that is kept', () => {
  const top = { max_level_achieved: true, transition_up: [move({ 1: ['a', 5] }, 3)], transition_down: [] };
  expect(inWords(status.nextGroup(top))).toEqual(['Максимальный статус']);
  expect(status.keepGroup(top)).toBeNull();
});

// The last move gives key 2 and the date. The first move is nearest, with 1 + 3 = 4 missing
// against 8 + 1 = 9, so its 3 replaces the 8 under that key.
it('keeps a group by the condition and date of the last move, and the amount of the nearest', () => {
  const transition_down = [move({ 1: ['a', 1], 2: ['b', 3] }), move({ 2: ['b', 8], 6: ['c', 1] }, 1)];
  expect(inWords(status.keepGroup({ transition_down }))).toEqual(['3 заказ(ов)', 'до 01.01.2026']);
});

describe('the ladder', () => {
  const names = ['3% Гость', '5% Добрый друг', 'VIP', '10% Душа'];
  // `from` counts from 1 while `names` counts from 0: `step(1)` leads from `names[0]` to
  // `names[1]`.
  const step = (from: number, conditions = {}): GroupTransition => ({
    order_from: from,
    order_to: from + 1,
    buyer_group_from_name: names[from - 1],
    buyer_group_to_name: names[from],
    transition_condition_list: conditions,
  });

  // In the order 2, 1, 3 only step 1 fits: 2 comes too early, and 3 does not follow on from 1. A
  // group that is not on the ladder leaves all rungs passed, and without step 1 there is no
  // ladder.
  it.each([
    [[1, 2, 3], names[1], 'passed current later later'],
    [[2, 1, 3], names[0], 'current later'],
    [[1, 2], 'Чужой', 'passed passed passed'],
    [[2, 3], names[1], ''],
  ])('of the steps %j, for "%s", reads: %s', (steps, group, rungs) => {
    const ladder = status.createGroups({ client_group_transitions_list: steps.map((n) => step(n)) }, group);
    const marks = ladder.map((rung) =>
      rung.is_current_group ? 'current' : rung.before_current_group ? 'passed' : 'later',
    );
    expect(marks.join(' ')).toBe(rungs);
  });

  it('splits the names and words the conditions', () => {
    const from = (value_from: string) => [{ value_from }];
    // Sorting puts "друзья" first, as it has none of the known words, and its minimum of 2 is not
    // shown: the name is neither about payment nor about purchases.
    const conditions = { 'число чеков': from('5'), 'сумма оплат': from('20000.00'), друзья: from('2') };
    const ladder = status.createGroups({ client_group_transitions_list: [step(1, conditions), step(2)] }, '');
    expect(
      ladder.map((rung) => [rung.discount, rung.short_group_name, rung.min_condition_to_get_group]),
    ).toEqual([
      ['3%', 'Гость', ['0 руб.']],
      ['5%', 'Добрый друг', [' нет ', '20 000 ₽', '5 заказ(ов)']],
      ['VIP', '', []],
    ]);
  });
});
