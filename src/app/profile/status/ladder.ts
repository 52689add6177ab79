import {
  type ClientGroupTransitionLeftover,
  type GroupTransition,
  type TransitionLeftover,
} from '../../core/server';

/** Conditions are shown in the order of these words in their names; names without any come first. */
const CONDITION_WORDS = ['сумма', 'руб', 'чеков', 'покупок', 'заказ'];

interface StatusLadderItem {
  name: string;
  isCurrent: boolean;
  beforeCurrent: boolean;
  /** The step that leads up to it; the lowest group has none. */
  step?: GroupTransition;
}

/** What is still missing under one condition. The key tells its unit. */
interface Leftover {
  key: string;
  condition: string;
  amount: number;
}

/** The groups from the lowest up. The server's steps count only in their order: one that comes too early is lost. */
export function createGroupsList(
  status: ClientGroupTransitionLeftover | undefined,
  currentGroup: string,
): StatusLadderItem[] {
  const steps: GroupTransition[] = [];
  for (const step of status?.client_group_transitions_list ?? []) {
    const from = steps.length + 1;
    if (step.order_from === from && step.order_to === from + 1) steps.push(step);
  }
  if (!steps.length) return [];
  const groups = [
    { name: steps[0].buyer_group_from_name },
    ...steps.map((step) => ({ name: step.buyer_group_to_name, step })),
  ];
  const current = groups.findIndex(({ name }) => name === currentGroup);
  return groups.map((group, place) => ({
    ...group,
    isCurrent: group.name === currentGroup,
    beforeCurrent: current < 0 || place < current,
  }));
}

/** The move for which least is missing; the first of equals. */
export function nearestTransition(transitions: TransitionLeftover[] = []): TransitionLeftover | undefined {
  const sums = transitions.map((move) => leftoversOf(move).reduce((sum, { amount }) => sum + amount, 0));
  return transitions.at(sums.indexOf(Math.min(...sums)));
}

/** By rising key. */
export function leftoversOf(transition: TransitionLeftover | undefined): Leftover[] {
  return Object.entries(transition?.leftover_data?.leftover?.data ?? {}).map(([key, entry]) => ({
    key,
    condition: entry.condition ?? '',
    amount: entry.leftovers[0]?.leftover ?? 0,
  }));
}

/** The conditions that are not met yet, each name once, in the order in which they are shown. */
export function unmetConditions(transition: TransitionLeftover | undefined): Leftover[] {
  const unmet = leftoversOf(transition).filter(({ amount }) => amount);
  const byName = new Map(unmet.map((leftover) => [leftover.condition, leftover]));
  return getSortedGroups([...byName]).map(([, leftover]) => leftover);
}

export function getSortedGroups<Value>(entries: [name: string, value: Value][]): [string, Value][] {
  const rank = (name: string) => CONDITION_WORDS.findIndex((word) => name.includes(word));
  return [...entries].sort(([a], [b]) => rank(a) - rank(b));
}

/** Without the fraction; thousands stand apart from five digits on, millions too. */
export function createCorrectFormatMoney(amount: string | number): string {
  const [whole] = String(amount).split('.');
  if (whole.length < 5) return whole;
  return [whole.slice(0, -6), whole.slice(-6, -3), whole.slice(-3)].filter(Boolean).join(' ');
}
