import type { PictureAddress, ProductRecord } from './brand/products';
import type { Guest } from './guests';
import type { Device, Memory } from './memory';

/** A day in the café. */
export interface Today {
  /** By product id: another price, sold out, or gone from the menu. Only the lines of a cart tell who is sold out. */
  dishes?: Record<string, Partial<ProductRecord> | null>;
  /** off every order, in percent */
  discount?: number;
}

/** One request to the loyalty platform. */
export interface Call<Body = Record<string, unknown>> {
  body: Body;
  memory: Memory;
  device: Device;
  /** This server as the app sees it, such as "http://localhost:4310". */
  origin: string;
  bankOrigin: string;
  /** Each café has its own menu, for each way to order and each day. */
  hasLocalMenus?: boolean;
  today?: Today;
}

/** Answers one call with the fields of the reply; `success` is added to them. */
type Endpoint<Body = never> = (call: Call<Body>) => object | void | Promise<object>;
export type Endpoints = Record<string, Endpoint>;

/** Thrown by an endpoint: the app shows the text to the guest. */
export class Refusal extends Error {}

/** The buyer who is logged in on this device. A device that only believes so is told to start anew. */
export function buyer({ device }: Pick<Call, 'device'>): Guest {
  if (!device.guest) throw new Refusal('Ошибка авторизации');
  return device.guest;
}

/** The pictures of the café, as full addresses: the app hands them to the picture proxy, or shows them as they are. */
export function pictures(origin: string): PictureAddress {
  return (file) => `${origin}/pictures/${file}`;
}
