import { Injectable } from '@angular/core';

const unitShortNameMap = { gram: 'г', kilogram: 'кг', ton: 'т' };
type UnitCode = keyof typeof unitShortNameMap;
/** In grams. */
const unitFactorMap: Record<UnitCode, number> = { gram: 1, kilogram: 1000, ton: 1_000_000 };

@Injectable({ providedIn: 'root' })
export class WeightConverterService {
  getUnitCodeByShortName(shortName: string): UnitCode | undefined {
    return (Object.keys(unitShortNameMap) as UnitCode[]).find((code) => unitShortNameMap[code] === shortName);
  }

  convert(from: UnitCode, to: UnitCode, value: number): number {
    return (value * unitFactorMap[from]) / unitFactorMap[to];
  }

  toKilogram(shortName: string, value: number): number {
    const code = this.getUnitCodeByShortName(shortName);
    if (code) return this.convert(code, 'kilogram', value);
    console.error(`Invalid unit shortname: ${shortName}`);
    return NaN;
  }
}
