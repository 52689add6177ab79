import { dateText } from '../brand/dates';
import { salePointName } from '../brand/sale-points';
import { buyer, pictures, Refusal, type Call, type Endpoints } from '../endpoint';
import type { Purchase } from '../guests';

const PAGE = 10;

interface PageBody {
  offset?: number;
  limit?: number;
}

export const history: Endpoints = {
  'order-list': (call: Call<PageBody>) =>
    page(
      call,
      buyer(call).purchases.filter(({ orderId }) => orderId),
      (purchase) => ({
        ...purchaseRecord(purchase, call),
        id: purchase.orderId,
        purchase_id: purchase.id,
        delivery_date: dateText(purchase.readyAt),
        interval_period: purchase.readyUntil
          ? JSON.stringify({
              start_period: dateText(purchase.readyAt),
              end_period: dateText(purchase.readyUntil),
            })
          : null,
      }),
    ),
  'purchase-list': (call: Call<PageBody>) =>
    page(call, buyer(call).purchases, (purchase) => purchaseRecord(purchase, call)),
  'purchase-info': (call: Call<{ purchase_id: string }>) => {
    const purchase = buyer(call).purchases.find(({ id }) => id === call.body.purchase_id);
    if (!purchase) throw new Refusal('Покупка не найдена');
    const { orderId, orderCode, externalCode, address } = purchase;
    const record = purchaseRecord(purchase, call);
    return {
      purchase: { ...record, items: record.items_as_objects },
      order: orderId
        ? { id: orderId, order_code: orderCode, external_order_code: externalCode, delivery_address: address }
        : null,
    };
  },
};

function page(
  { body }: Call<PageBody>,
  purchases: Purchase[],
  record: (purchase: Purchase) => object,
): object {
  const limit = body.limit ?? PAGE;
  const offset = body.offset ?? 0;
  return { limit, list: purchases.slice(offset, offset + limit).map(record) };
}

function purchaseRecord(purchase: Purchase, { origin, memory }: Call<unknown>) {
  const isDone = purchase.readyAt <= memory.now();
  const lines = purchase.lines.map(({ picture, ...line }) => {
    const images = [pictures(origin)(picture)];
    return { ...line, images, images_url: JSON.stringify(images) };
  });
  const service = { name: 'Доставка', images: null, images_url: '[]', unit_type: 'piece', quantity: 1 };
  const items = purchase.delivery
    ? [...lines, { ...service, price: purchase.delivery, amount: purchase.delivery }]
    : lines;
  return {
    id: purchase.id,
    order_id: purchase.orderId ?? null,
    order_code: purchase.orderCode,
    external_order_code: purchase.externalCode,
    order_type: purchase.orderType,
    date: dateText(purchase.date),
    status: isDone ? 2 : 1,
    status_name: isDone ? 'Выполнен' : 'Готовится',
    write_on_bonus: purchase.earned,
    write_off_bonus: purchase.writtenOff,
    discount: purchase.discount,
    payment_amount: purchase.paid,
    physical_sale_point_id: purchase.salePointId,
    physical_sale_point_name: salePointName(purchase.salePointId),
    items: items.map(({ name }) => name),
    items_as_objects: items,
  };
}
