import { SHOWCASE_ID } from '../brand/products';
import { Refusal, type Call, type Endpoints } from '../endpoint';
import { findOrder, orderOf } from './orders';
import { salePoint } from './places';

/** What a guest may call the waiter for; anything but a question is the bill, and paying it frees the table. */
const QUESTION = 1;

/** Tables up to this number stand in the café that never closes, the others in one that closes in the evening. */
const LAST_ALL_DAY_TABLE = 19;

export const tables: Endpoints = {
  'register-table': (call: Call<{ code_qr: string }>) => {
    const { device, body } = call;
    const number = /(\d+)\D*$/.exec(body.code_qr)?.[1];
    if (!number) throw new Refusal('Столик не найден. Попробуйте ещё раз или позовите официанта');
    const id = `table-${number}`;
    device.table = {
      id,
      code: body.code_qr,
      orderId: device.table?.id === id ? device.table.orderId : undefined,
    };
    return {
      table_id: id,
      table_title: `Столик ${number}`,
      showcase_id: SHOWCASE_ID,
      physical_sale_point: salePoint(call, Number(number) <= LAST_ALL_DAY_TABLE ? 'pushkina' : 'baumana'),
    };
  },
  'close-table': ({ device, body }: Call<{ code_qr: string }>) => {
    if (device.table && device.table.code !== body.code_qr) throw new Refusal('Столик не найден');
    // The app knows this refusal by its very words.
    if (device.table?.orderId) throw new Refusal('Невозможно закрыть стол');
    delete device.table;
  },
  /** Of the order that the app names, else of the table of this device. */
  'get-table-status': ({ device, body: { order_id } }: Call<{ order_id?: string }>) =>
    order_id
      ? { found: !!findOrder(device, order_id), open: device.table?.orderId === order_id }
      : { found: !!device.table, open: !!device.table },
  'get-order': (call: Call<{ order_id: string }>) => ({
    items: orderOf(call).lines.map(({ name, quantity, price }) => ({ name, quantity, price })),
  }),
  'call-waiter': ({ device, body }: Call<{ type: number }>) => {
    if (!device.table) throw new Refusal('Сначала отсканируйте код на столике');
    if (body.type !== QUESTION) delete device.table;
  },
};
