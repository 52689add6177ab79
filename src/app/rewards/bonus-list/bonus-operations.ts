import { formatDate, readServerDate } from '../../core/dates';
import type { BonusTransaction } from '../../core/server';

const ZONE_AFTER_TIME = /(\d:\d\d(?:\.\d+)?)\s*(?:Z|[+-][\d:]+)$/;

export interface BonusOperation {
  /** With its sign; empty when the server does not tell. */
  sum: string;
  writeOffBonus: boolean;
  date: string;
  /** Empty for bonuses that stay. */
  expiry: string;
}

export function prepareBonusList(list: BonusTransaction[]): BonusOperation[] {
  return list.map(({ transactions_sum, datetime_local, expire_at }) => {
    const sum = String(transactions_sum ?? '');
    const writeOffBonus = sum.startsWith('-');
    return {
      sum: writeOffBonus || !sum ? sum : `+ ${sum}`,
      writeOffBonus,
      date: convertToCorrectDate(datetime_local),
      expiry: convertToCorrectDate(expire_at),
    };
  });
}

/** The day as the café wrote it, in whatever zone the phone is. */
function convertToCorrectDate(text?: string | null): string {
  const written = String(text ?? '').split('+')[0];
  const date = readServerDate(written.replace(ZONE_AFTER_TIME, '$1'));
  return date ? formatDate(date, 'dd.MM.yyyy') : written;
}
