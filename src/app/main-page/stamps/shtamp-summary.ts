import type { ShtampsItem } from '../data';

const SHOWN = 3;

/** How far the guest is with one promotion. */
export interface ShtampSummary {
  name?: string;
  title?: string;
  logo?: string;
  surpriseLogo?: string;
  iconSize?: 'small' | 'medium' | 'large';
  value: number;
  maxValue: number;
  valuePercent: number;
}

export function summarise(promotion: ShtampsItem, value: number): ShtampSummary {
  const { title, shtamps_options: options } = promotion;
  const maxValue = getMaxCounterValue(promotion);
  return {
    name: options?.promotion_title,
    title,
    logo: options?.logo,
    surpriseLogo: options?.surprise_logo,
    iconSize: options?.iconSize,
    value,
    maxValue,
    valuePercent: maxValue ? (value / maxValue) * 100 : 0,
  };
}

/** The places for stamps: the last place of a cycle is the present's. */
export function getMaxCounterValue({ counter }: ShtampsItem): number {
  return Math.max((counter?.max_value ?? 0) - 1, 0);
}

export function cutBeforeLastThreeElements<Entry>(entries: readonly Entry[]): Entry[] {
  return entries.slice(-SHOWN);
}

/** The present, once it is due. */
export function getShtampLogo({ logo, surpriseLogo, value, maxValue }: ShtampSummary): string | undefined {
  return maxValue > 0 && value === maxValue ? surpriseLogo : logo;
}
