import type { DeliveryAddressAddRequest, IikoPlace } from '../../core/server';
import { plainName, typedPlace } from '../../core/search';

/** Of a name and its longer words, as in "Ростов-на-Дону"; not in "100-летия". */
const BEGINNINGS = /(^|(?:\s|\D-)(?=\p{L}{3}))(\p{L})/gu;

/** "тверская " and "ТВЕРСКАЯ" are one street to the restaurant. A half-filled address stays as it is typed. */
export function capitalised(address: DeliveryAddressAddRequest): DeliveryAddressAddRequest {
  const [city, street] = [address.city, address.street].map((name) => name.trim());
  const written = (name: string) =>
    name
      .toLowerCase()
      .replace(BEGINNINGS, (_, before: string, letter: string) => before + letter.toUpperCase());
  return city && street ? { ...address, city: written(city), street: written(street) } : address;
}

/** "Москва, Тверская 7к2с1" */
export function addressForGeocode({ city, street, house, bld, str }: DeliveryAddressAddRequest): string {
  return `${city}, ${street} ${house}${bld && `к${bld}`}${str && `с${str}`}`;
}

/** Whether each typed word begins a word of the street's name. */
export function searchStreet(term: string, { name }: Partial<IikoPlace>): boolean {
  const words = typedPlace(term).split(' ');
  return !!name && words.every((word) => ` ${plainName(name)}`.includes(` ${word}`));
}
