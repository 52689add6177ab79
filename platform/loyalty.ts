import { content } from './brand/content';
import type { Guest } from './guests';

const { levels } = content.loyalty;
/** The platform's number of the condition "roubles spent". */
const ROUBLES_SPENT = 6;
const DAYS_OF_A_LEVEL = 365;
/** The app knows a sum of money by the "оплат" in the name of its condition. */
const CONDITION = 'сумма оплат';
/** A level stays with a guest whose latest purchases come to this share of its threshold. */
const SHARE_THAT_KEEPS_A_LEVEL = 0.35;
const DAYS_TO_KEEP_A_LEVEL = 90;

export function spent(guest: Guest): number {
  return guest.purchases.reduce((total, { paid }) => total + paid, guest.spentEarlier);
}

export function levelOf(guest: Guest) {
  return [...levels].reverse().find(({ from }) => spent(guest) >= from) ?? levels[0];
}

/** The app shows the first word of a level's name as its discount. */
const fullName = (level: (typeof levels)[number]) => `${level.percent}% ${level.name}`;

export function levelName(guest: Guest): string {
  return fullName(levelOf(guest));
}

/** How far the next level is, what keeps this one, and what the steps between the levels ask for. */
export function transitions(guest: Guest): object {
  const next = levels[levels.indexOf(levelOf(guest)) + 1];
  const toKeep = levelOf(guest).from * SHARE_THAT_KEEPS_A_LEVEL - (spent(guest) - guest.spentEarlier);
  return {
    max_level_achieved: !next,
    transition_up: next ? [missing(next.from - spent(guest), DAYS_OF_A_LEVEL)] : [],
    transition_down: toKeep > 0 ? [missing(toKeep, DAYS_TO_KEEP_A_LEVEL)] : [],
    client_group_transitions_list: levels.slice(1).map((level, i) => ({
      order_from: i + 1,
      order_to: i + 2,
      buyer_group_from_name: fullName(levels[i]),
      buyer_group_to_name: fullName(level),
      transition_condition_list: { [CONDITION]: [{ value_from: String(level.from) }] },
    })),
  };
}

function missing(leftover: number, days: number): object {
  const data = { [ROUBLES_SPENT]: { condition: CONDITION, leftovers: [{ leftover }] } };
  return { leftover_data: { leftover: { days_till_transition_ability: days, data } } };
}
