import type { ApiReply, DeliveryAddressAddRequest } from '../../core/server';
import { plainName } from '../../core/search';
import type { FoundPlace } from '../../ui/map';
import { DEFAULT_CENTER } from '../sale-points';

type FoundAddress = Omit<DeliveryAddressAddRequest, 'apartment' | 'porch' | 'level' | 'door_phone'>;

/** What may follow an address without naming another house: "…, 11, вход со двора", but not "…, 11, корпус 2". */
const MORE_OF_IT = /^\s*,(?!\s*((д|к|с|дом|корп|корпус|стр|строение)[.\s]*)?\d)/i;

/** What has a field of its own, as people write it behind the house: "кв. 48 подъезд 2", but not "2 подъезд 5 этаж". */
const OWN_FIELDS = (
  [
    ['apartment', 'кв|кв-ра|квартира|оф|офис'],
    ['porch', 'под|подъезд'],
    ['level', 'эт|этаж'],
    ['door_phone', 'код|домофон|код домофона'],
  ] as const
).map(([part, names]) => {
  const number = String.raw`(\d[\d/]*[а-яё]?\d*)(?![а-яё\d#*]|\s+(?:подъезд|этаж|кв)[а-я.]*\s*(?:,|$))`;
  return { part, written: new RegExp(String.raw`(^|\d|[\s,;.]+)(?:${names})[\s.:№]*${number}`, 'i') };
});

const NO_COORDINATES = 'не удалось определить координаты по указанному адресу';

/** The parts of an address that the geocoder knows; all of them empty when it has found nothing. */
export function foundAddress(place?: FoundPlace): FoundAddress {
  return {
    city: place?.getLocalities()?.join(', ') ?? '',
    street: place?.getThoroughfare() ?? '',
    ...splitPremise(place?.getPremiseNumber() ?? ''),
    address_for_geocode: place?.getAddressLine() ?? '',
  };
}

export function isSameHouse(one: FoundAddress, other: FoundAddress): boolean {
  const parts = ['city', 'street', 'house', 'bld', 'str'] as const;
  return parts.every((part) => plainName(one[part]) === plainName(other[part]));
}

/** Whether the typed line is the known one with a remark after it. */
export function addsTo(knownLine: string, line: string): boolean {
  const known = plainName(knownLine);
  const commas = Array.from(line.matchAll(/,/g), ({ index }) => index);
  return commas.some(
    (at) => known && plainName(line.slice(0, at)) === known && MORE_OF_IT.test(line.slice(at)),
  );
}

/** Moves "кв 48" and the like out of the line into empty fields. The maps service would drop them without a word. */
export function withOwnFields(address: DeliveryAddressAddRequest): DeliveryAddressAddRequest {
  return OWN_FIELDS.reduce((known, { part, written }) => {
    const line = known.address_for_geocode;
    const match = known[part] ? null : written.exec(line);
    if (!match) return known;
    const [text, before, number] = match;
    const rest = line.replace(text, /\d/.exec(before)?.[0] ?? '');
    return { ...known, [part]: number, address_for_geocode: rest };
  }, address);
}

/** "12к2с1" is house 12, building 2, structure 1. Some towns have buildings without a house: "к1234". */
export function splitPremise(premise: string): Pick<FoundAddress, 'house' | 'bld' | 'str'> {
  const [beforeStructure, str = ''] = premise.split('с');
  const building = Number(premise.split('к')[1]?.split('с')[0]);
  return {
    house: beforeStructure.split('к')[0] || beforeStructure,
    bld: building ? String(building) : '',
    str,
  };
}

/** Whether the looked-up point is the default centre. The map starts there, so its address is not the buyer's choice. */
export function isAtDefaultCenter(request: string): boolean {
  const [latitude, longitude] = request.split(',').map((part) => Number(part).toFixed(6));
  return latitude === DEFAULT_CENTER.latitude.toFixed(6) || longitude === DEFAULT_CENTER.longitude.toFixed(6);
}

/** A village that the server cannot place alone gets its region in front. Nothing when no other try can help. */
export function secondTry(
  request: DeliveryAddressAddRequest,
  failure: unknown,
): DeliveryAddressAddRequest | undefined {
  const { city, address_for_geocode: line } = request;
  const isUnplaced = (failure as ApiReply | null)?.error_description?.toLowerCase() === NO_COORDINATES;
  return isUnplaced && line && city ? { ...request, city: `${line.split(city)[0]} ${city}` } : undefined;
}
