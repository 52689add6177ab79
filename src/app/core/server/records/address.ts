/*
 * Carries delivery addresses, cities and till places in lists that are sure to be arrays after
 * reading. Fields inside an entry pass through as sent.
 */
import { type Read, record, records } from '../reading';
import type { ApiReply, ListReply } from './api-reply';

export interface DeliveryAddress {
  id: string;
  city?: string;
  street?: string;
  house?: string;
  building?: string;
  bld?: string;
  str?: string;
  apartment?: string;
}

export interface DeliveryAddressAddRequest {
  city: string;
  street: string;
  house: string;
  bld: string;
  str: string;
  apartment: string;
  porch: string;
  level: string;
  door_phone: string;
  address_for_geocode: string;
}

/** A city or street of the restaurant's till system. */
export interface IikoPlace {
  id: string;
  name: string;
}

export interface CityListReply extends ApiReply {
  city_list: { id: string; name: string }[];
}

/**
 * Even with no fields named, `records` has work to do: a map becomes the array of its values,
 * entries that are not objects drop out, and a missing list becomes empty.
 */
export const addresses: Read<ListReply<DeliveryAddress>> = record({ list: records({}) });
export const iikoPlaces: Read<ListReply<IikoPlace>> = record({ list: records({}) });
export const cities: Read<CityListReply> = record({ city_list: records({}) });
