interface Product {
  productName: string;
  price?: number | string;
  priceFrom?: number | string;
  priceTo?: number | string;
}

export enum ArbitraryTextVariable {
  OTHER = 'other',
  INTEGER = 'integer',
  PRODUCT = 'product',
}

/** A place in a text that shows something else each time. */
export type TextVariable =
  | { type: ArbitraryTextVariable.OTHER; label: string; variables: { value: string }[] }
  /** one number, or the lowest one and the one above the highest */
  | { type: ArbitraryTextVariable.INTEGER; label: string; variables: { value: (number | string)[] }[] }
  /** `label` holds two places, for the name and for the price */
  | { type: ArbitraryTextVariable.PRODUCT; label: string; variables: { value: Product }[] };

export function drawVariables(text: string, variables: readonly TextVariable[]): string {
  return variables.reduce((drawn, variable) => replacementsOf(variable).reduce(replace, drawn), text);
}

function replacementsOf(variable: TextVariable): [place: string, text: string][] {
  if (!variable.variables?.length) return [];
  switch (variable.type) {
    case ArbitraryTextVariable.OTHER:
      return [[variable.label, oneOf(variable.variables).value]];
    case ArbitraryTextVariable.INTEGER: {
      const [lowest, end] = oneOf(variable.variables).value;
      return [[variable.label, String(end === undefined ? lowest : randomNumber(lowest, end))]];
    }
    case ArbitraryTextVariable.PRODUCT: {
      const [name, price] = variable.label.split(' ');
      const product = oneOf(variable.variables).value;
      return [
        [name, product.productName],
        [price, priceOf(product)],
      ];
    }
    default:
      return [];
  }
}

function priceOf({ price, priceFrom, priceTo }: Product): string {
  return String((priceFrom ? randomNumber(priceFrom, priceTo ?? priceFrom) : price) ?? '');
}

function replace(text: string, [place, value]: [string, string]): string {
  return place ? text.replaceAll(place, () => value) : text;
}

function oneOf<T>(candidates: readonly T[]): T {
  return candidates[Math.floor(Math.random() * candidates.length)];
}

function randomNumber(from: number | string, end: number | string): number {
  return Math.floor(Math.random() * (Number(end) - Number(from)) + Number(from));
}
