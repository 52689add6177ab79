import { randomInt } from 'node:crypto';
import { addMinutes, dateText } from '../brand/dates';
import { buyer, Refusal, type Call, type Endpoints } from '../endpoint';

const TEXT_CODE = 1;
const QR_CODE = 3;
const CODE_MINUTES = 10;

export const payments: Endpoints = {
  'acquiring-client-buyer-card-list': (call: Call<{ only_recurrent?: boolean }>) => ({
    data: buyer(call).cards.filter((card) => card.is_recurrent || !call.body.only_recurrent),
  }),
  'acquiring-card-registration-url': (call: Call) => {
    const guest = buyer(call);
    const payment_id = `card-${call.memory.nextNumber()}`;
    call.memory.payments.set(payment_id, {
      status: 1,
      amount: 0,
      title: 'Новая карта',
      paid: (card) => guest.cards.push(card),
    });
    return { payment_id, url: `${call.bankOrigin}/pay/${payment_id}` };
  },
  'acquiring-card-delete': (call: Call<{ card_id: string }>) => {
    const guest = buyer(call);
    guest.cards = guest.cards.filter(({ id }) => id !== call.body.card_id);
  },
  'acquiring-payment-status': ({ memory, body }: Call<{ payment_id: string }>) => {
    const payment = memory.payments.get(body.payment_id);
    if (!payment) throw new Refusal('Платёж не найден');
    return { status: payment.status };
  },
  'order-code-generate': (call: Call<{ card_payment: boolean; card_id?: string }>) => {
    const { cards } = buyer(call);
    const order_code = String(randomInt(100_000, 1_000_000));
    const expired_at = dateText(addMinutes(call.memory.now(), CODE_MINUTES));
    if (call.body.card_payment) {
      if (!cards.some(({ id }) => id === call.body.card_id)) throw new Refusal('Карта не найдена');
      return { order_code };
    }
    return { list: [QR_CODE, TEXT_CODE].map((type) => ({ order_code, type, expired_at })) };
  },
};
