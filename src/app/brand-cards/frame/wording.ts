import type { Amount } from './guest';

/** Adds as numbers, to hundredths; what is no number counts as 0. */
export function sum(...amounts: Amount[]): number {
  const total = amounts.reduce<number>((all, amount) => all + (Number(amount) || 0), 0);
  return Number(total.toFixed(2));
}

/** How many gifts of this price the bonuses buy. */
export function giftCount(bonuses: Amount, price: number): number {
  return Math.max(Math.floor(sum(bonuses) / price), 0);
}

/** The Russian word after a number: 1 балл, 2 балла, 5 баллов. */
export function num2str(amount: Amount, [one, few, many]: [string, string, string]): string {
  const tens = Math.abs(Number(amount)) % 100;
  const units = tens % 10;
  if (tens > 10 && tens < 20) return many;
  if (units > 1 && units < 5) return few;
  return units === 1 ? one : many;
}

const DISCOUNT_LINES = new Map<string, [label: string, value: string]>([
  ['Стандартная группа 10%', ['Статус:', 'Карта 10%']],
  ['2%', ['Карта', '2%']],
  ['3%', ['Карта', '3%']],
  ['5%', ['Карта', '5%']],
  ['7%', ['Карта', '7%']],
  ['10%', ['Карта', '10%']],
  ['15%', ['Карта', '15%']],
  ['Дисконт 10%', ['Скидка', '10%']],
  ['Дисконт 20%', ['Скидка', '20%']],
  ['Дисконт 25%(Персонал)', ['Скидка', '25%']],
  ['Дисконт 50%', ['Скидка', '50%']],
]);

/** How korvala and weskel, which share a loyalty programme, tell a group; other groups are not told. */
export function discountLine(group: string): [label: string, value: string] | undefined {
  return DISCOUNT_LINES.get(group);
}
