import type { BuyerProfile, Gender } from '../../core/server';

/** A buyer may name four. */
export const MAX_CHILDREN = 4;

export interface Child {
  name: string;
  /** "yyyy-MM-dd" */
  birthDate: string;
  gender: Gender;
}

type ChildFields = Pick<BuyerProfile, Extract<keyof BuyerProfile, `child${number}_${string}`>>;

/** The children as the server takes them: numbered fields, null where there is no child. */
export function childFields(children: readonly Child[]): ChildFields {
  const places = Array.from({ length: MAX_CHILDREN }, (_, place) => [place + 1, children.at(place)] as const);
  return Object.fromEntries(
    places.flatMap(([number, child]) => [
      [`child${number}_birth_date`, child?.birthDate ?? null],
      [`child${number}_name`, child?.name ?? null],
      [`child${number}_gender`, child?.gender ?? null],
    ]),
  );
}

/** The children of a buyer's record. One of whom something is missing is left out. */
export function childrenOf(buyer: ChildFields): Child[] {
  return ([1, 2, 3, 4] as const).flatMap((number) => {
    const name = buyer[`child${number}_name`];
    const birthDate = buyer[`child${number}_birth_date`];
    const gender = buyer[`child${number}_gender`];
    return name && birthDate && gender ? [{ name, birthDate, gender }] : [];
  });
}
