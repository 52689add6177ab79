/*
 * Turns the server's loyalty data into short texts for the profile tile, the two goals and the
 * ladder. The functions from `ladder` choose and sort, and this service adds units, dates and
 * wording from the text store. Choice of move, amount and date are separate steps: a goal may take
 * its amount from one move and its date from another. Nothing is kept between calls.
 */
import { inject, Injectable } from '@angular/core';
import { formatDate } from '../../core/dates';
import { LibraryFunctionService } from '../../core/product';
import {
  type ClientGroupTransitionLeftover,
  type GroupTransition,
  type TransitionLeftover,
} from '../../core/server';
import { VariablesStateService } from '../../core/texts';
import {
  createCorrectFormatMoney,
  createGroupsList,
  getSortedGroups,
  leftoversOf,
  nearestTransition,
  unmetConditions,
} from './ladder';

const NOTHING_KNOWN = ' - ';
/** Conditions that count orders: those are made, not "accumulated". */
const ORDER_COUNT_KEYS = ['2', '5', '7', '10'];

/** What is missing to reach a group or to keep one, and until when. */
export interface StatusGoal {
  amounts: { value: string; word?: string }[];
  date?: string;
  /**
   * Whether the word for accumulating belongs before the date.
   */
  showWordAccumulate: boolean;
}

/** A rung of the ladder. A group's name begins with its discount. */
export interface StatusGroup {
  name: string;
  discount: string;
  short_group_name: string;
  is_current_group: boolean;
  before_current_group: boolean;
  min_condition_to_get_group: string[];
}

/** Puts the buyer's place among the loyalty groups into words. */
@Injectable({ providedIn: 'root' })
export class ProfileStatusService {
  private readonly texts = inject(VariablesStateService);
  private readonly functions = inject(LibraryFunctionService);

  /** For the tile, one line for each condition. */
  nextGroupLeftovers(status: ClientGroupTransitionLeftover | undefined): string[] {
    // Missing data gives no lines at all, while an empty list of moves falls through to the single
    // dash below.
    if (!status?.transition_up) return [];
    // Rounded up, so that a remainder of 0.2 still shows as 1 and not as nothing missing.
    const lines = unmetConditions(nearestTransition(status.transition_up)).map(
      ({ key, amount }) => `${Math.ceil(amount)} ${this.functions.getCorrectGroupWord(key)}`,
    );
    return lines.length ? lines : [NOTHING_KNOWN];
  }

  nextGroup({ transition_up, max_level_achieved }: ClientGroupTransitionLeftover): StatusGoal {
    // Comes first, because moves up may still be listed at the highest level.
    if (max_level_achieved) return plainGoal(this.texts.getVariable('modal.profileStatus.maxStatusText'));
    const move = nearestTransition(transition_up);
    if (!move) return plainGoal(NOTHING_KNOWN);
    // A move without condition data reads as zero missing, unlike one whose conditions are all
    // met, which gets the dash further down.
    if (!move.leftover_data?.leftover?.data) return this.nothingMissing(move);
    const amounts = unmetConditions(move).map(({ key, amount }) => this.amountOf(amount, key));
    // The unmet condition with the highest key, not the last one shown: the displayed order goes
    // by words in the names. It also tells whether anything is missing at all.
    const last = leftoversOf(move)
      .filter(({ amount }) => amount)
      .at(-1);
    return {
      amounts: last ? amounts : [{ value: NOTHING_KNOWN }],
      date: dateOf(move),
      showWordAccumulate: !!last && !ORDER_COUNT_KEYS.includes(last.key),
    };
  }

  /** Null when the current group is kept already. */
  keepGroup({ transition_down }: ClientGroupTransitionLeftover): StatusGoal | null {
    // The last move down sets the date and, by its lowest key, the condition to show.
    const last = transition_down?.at(-1);
    if (!last) return null;
    const first = leftoversOf(last).at(0);
    if (!first) return this.nothingMissing(last);
    const nearest = leftoversOf(nearestTransition(transition_down));
    // Takes the amount under the same key from the nearest move, and falls back to the last move's
    // own amount when the nearest lacks that key.
    const { amount, key } = nearest.find(({ key }) => key === first.key) ?? first;
    return {
      amounts: [this.amountOf(Math.ceil(amount), key)],
      date: dateOf(last),
      showWordAccumulate: !ORDER_COUNT_KEYS.includes(key),
    };
  }

  createGroups(status: ClientGroupTransitionLeftover, currentGroup: string): StatusGroup[] {
    return createGroupsList(status, currentGroup).map(({ name, isCurrent, beforeCurrent, step }) => {
      // "5% Добрый друг" gives "5%" and "Добрый друг"; a single word such as "VIP" becomes the
      // discount and leaves the short name empty. Doubled spaces are dropped from the short name.
      const [discount, ...rest] = (name ?? '').split(' ');
      return {
        name,
        discount,
        short_group_name: rest.filter(Boolean).join(' '),
        is_current_group: isCurrent,
        before_current_group: beforeCurrent,
        min_condition_to_get_group: step
          ? this.getMinConditionGroup(step)
          : [this.texts.getVariable('global.zeroCurrency')],
      };
    });
  }

  private getMinConditionGroup({ transition_condition_list }: GroupTransition): string[] {
    // Only the first minimum of each condition is used.
    return getSortedGroups(Object.entries(transition_condition_list ?? {})).map(([name, minimums]) => {
      const value = minimums?.[0]?.value_from;
      // Tested before the purchase words, so a name that holds both is written as money.
      if (value && name.includes('оплат'))
        return `${createCorrectFormatMoney(value)} ${this.texts.getVariable('global.currencySign')}`;
      if (value && /покупок|чеков/.test(name)) return `${value} ${this.functions.getCorrectGroupWord(2)}`;
      // Reached when the minimum is missing or when the name fits neither kind.
      return ` ${this.texts.getVariable('global.noLabel').toLowerCase()} `;
    });
  }

  private amountOf(amount: number, key: string): StatusGoal['amounts'][number] {
    return { value: createCorrectFormatMoney(amount), word: this.functions.getCorrectGroupWord(key) };
  }

  private nothingMissing(move: TransitionLeftover): StatusGoal {
    const value = this.texts.getVariable('global.zeroCurrency');
    return { amounts: [{ value }], date: dateOf(move), showWordAccumulate: true };
  }
}

function plainGoal(value: string): StatusGoal {
  return { amounts: [{ value }], showWordAccumulate: false };
}

function dateOf(move: TransitionLeftover): string | undefined {
  // A missing count becomes NaN and, like zero, yields no date.
  const days = Number(move.leftover_data?.leftover?.days_till_transition_ability);
  if (!days) return undefined;
  const date = new Date();
  // `setDate` carries over the end of a month: 31 December plus one day is 1 January of the next
  // year.
  date.setDate(date.getDate() + days);
  return formatDate(date, 'dd.MM.yyyy');
}
