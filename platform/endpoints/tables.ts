import { SHOWCASE_ID } from '../brand/products';
import { Refusal, type Call, type Endpoints } from '../endpoint';
import { orderOf } from './orders';
import { salePoint } from './places';

/** What a guest may call the waiter for; anything but a question is the bill, and paying it frees the table. */
const QUESTION = 1;

export const tables: Endpoints = {
  'register-table': (call: Call<{ code_qr: string }>) => {
    const number = /(\d+)\D*$/.exec(call.body.code_qr)?.[1];
    if (!number) throw new Refusal('Столик не найден. Попробуйте ещё раз или позовите официанта');
    call.device.table = { code: call.body.code_qr };
    return {
      table_id: `table-${number}`,
      table_title: `Столик ${number}`,
      showcase_id: SHOWCASE_ID,
      physical_sale_point: salePoint(call, 'pushkina'),
    };
  },
  'close-table': ({ device }: Call) => {
    // The app knows this refusal by its very words.
    if (device.table?.orderId) throw new Refusal('Невозможно закрыть стол');
    delete device.table;
  },
  'get-table-status': ({ device }: Call) => ({ found: true, open: !!device.table }),
  'get-order': (call: Call<{ order_id: string }>) => ({
    items: orderOf(call).lines.map(({ name, quantity, price }) => ({ name, quantity, price })),
  }),
  'call-waiter': ({ device, body }: Call<{ type: number }>) => {
    if (body.type !== QUESTION) delete device.table;
  },
};
