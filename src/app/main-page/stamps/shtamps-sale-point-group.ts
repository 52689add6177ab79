import type { ShtampsItem } from '../data';
import { getMaxCounterValue } from './shtamp-summary';

/** One promotion at one sale point. */
export interface ShtampRow {
  shortTitle: string;
  description?: string;
  logo?: string;
  surpriseLogo?: string;
  value: number;
  maxValue: number;
}

export interface ShtampsSalePointGroup {
  salePoint: string;
  /** Shown in the layout of a coffee subscription. */
  isAbonement: boolean;
  data: ShtampRow[];
}

/** By name: names that are whole numbers come first, as records have them. */
type ByName<Entry> = Record<string, Entry>;

/** What the guest has collected, sale point by sale point; each lists all the promotions, at 0 if need be. */
export function groupBySalePoint(
  promotions: readonly ShtampsItem[],
  isAbonement = false,
): ShtampsSalePointGroup[] {
  const groups = emptyRecord<ByName<ShtampRow>>();
  for (const promotion of promotions) {
    for (const { sale_point_name, value } of promotion.counter_value ?? []) {
      const group = (groups[sale_point_name ?? ''] ??= emptyRecord());
      group[nameOf(promotion)] = toRow(promotion, value);
    }
  }
  if (!Object.keys(groups).length) groups[''] = emptyRecord();
  for (const group of Object.values(groups)) {
    for (const promotion of promotions) group[nameOf(promotion)] ??= toRow(promotion, 0);
  }
  return Object.entries(groups).map(([salePoint, rows]) => ({
    salePoint,
    isAbonement,
    data: Object.values(rows),
  }));
}

function toRow(promotion: ShtampsItem, value: number): ShtampRow {
  const { promotion_description, logo, surprise_logo } = promotion.shtamps_options ?? {};
  return {
    shortTitle: nameOf(promotion),
    description: promotion_description,
    logo,
    surpriseLogo: surprise_logo,
    value,
    maxValue: getMaxCounterValue(promotion),
  };
}

function nameOf({ shtamps_options, title = '' }: ShtampsItem): string {
  return shtamps_options?.promotion_title ?? title;
}

/** Without inherited names: a café may be called "constructor". */
function emptyRecord<Entry>(): ByName<Entry> {
  return Object.create(null) as ByName<Entry>;
}
