import { formatDate, readServerDate } from '../../core/dates';
import type { MainPageData } from '../../main-page/data';
import { Phone2Pipe } from '../../ui/phones';

/** A number as the server sent it, which may be as text, or not at all. */
export type Amount = number | string | null | undefined;

/** What a card may show of a logged-in guest. Absent texts are empty. */
export interface Guest {
  name: string;
  /** The loyalty group, blanks included. */
  group: string;
  /** "79123456789" */
  phoneDigits: string;
  /** "+7(912)345-67-89" */
  phone: string;
  /** "+7  912 345 67 89" */
  phoneSpaced: string;
  total: Amount;
  accumulated: Amount;
  action: Amount;
  present: Amount;
  /** The money spent so far. */
  paid: Amount;
  /** The next bonuses to lapse, with their day as "05.03.2026". */
  lapse?: { amount: Amount; day: string };
}

export function readGuest(data: MainPageData, maskedPhone: string): Guest {
  const { card } = data;
  const phoneDigits = String(data.phone ?? '');
  const lapseDay = card?.next_expire && dayOf(card.next_expire.expire_at);
  return {
    name: String(data.name ?? ''),
    group: String(data.group ?? ''),
    phoneDigits,
    phone: maskedPhone,
    phoneSpaced: new Phone2Pipe().transform(phoneDigits),
    total: card?.balance_total,
    accumulated: card?.balance_accumulated,
    action: card?.balance_action,
    present: card?.balance_present,
    paid: data.payment_amount,
    lapse: lapseDay ? { amount: card?.next_expire?.balance, day: lapseDay } : undefined,
  };
}

function dayOf(text: string): string | undefined {
  const date = readServerDate(text);
  return date && formatDate(date, 'dd.MM.yyyy');
}
