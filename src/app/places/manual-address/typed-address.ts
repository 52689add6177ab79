import type { DeliveryAddressAddRequest, IikoPlace } from '../../core/server';
import { plainName, typedPlace } from '../../core/search';

/** "тверская " and "ТВЕРСКАЯ" are one street to the restaurant. A half-filled address stays as it is typed. */
export function capitalised(address: DeliveryAddressAddRequest): DeliveryAddressAddRequest {
  const [city, street] = [address.city, address.street].map((name) => name.trim());
  const written = (name: string) => name[0].toUpperCase() + name.slice(1).toLowerCase();
  // "Нижний Новгород", "Ростов-на-Дону"; of a street's name nobody knows which words have a capital letter
  const inFull = (name: string) =>
    written(name).replace(/[\s-]\p{L}(?=\p{L}{2})/gu, (beginning) => beginning.toUpperCase());
  return city && street ? { ...address, city: inFull(city), street: written(street) } : address;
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
