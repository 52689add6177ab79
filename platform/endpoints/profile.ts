import { buyer, Refusal, type Call, type Endpoints } from '../endpoint';
import { addPoints, balance, type Guest, isProfileFilled, type Profile } from '../guests';

const POINTS_OF_A_PLASTIC_CARD = 100;
const POINTS_FOR_A_FILLED_PROFILE = 50;

export const profile: Endpoints = {
  'buyer-info': (call: Call) => buyerRecord(buyer(call)),
  'buyer-update': (call: Call<Partial<Profile>>) => {
    const guest = buyer(call);
    const wasFilled = isProfileFilled(guest);
    Object.assign(guest.profile, call.body);
    if (wasFilled || !isProfileFilled(guest)) return buyerRecord(guest);
    addPoints(guest, call.memory.now(), POINTS_FOR_A_FILLED_PROFILE, 'present');
    return { ...buyerRecord(guest), bonus_amount: POINTS_FOR_A_FILLED_PROFILE };
  },
  'clear-client-buyer': (call: Call) => {
    const { guests } = call.memory;
    guests.splice(guests.indexOf(buyer(call)), 1);
    delete call.device.guest;
  },
  'send-phone-confirmation-code': ({ memory, body }: Call<{ phone: string }>) => ({
    data: memory.sendCode(body.phone),
  }),
  'buyer-add-phone': (call: Call<{ phone: string; codeId: string; code: string }>) => {
    const { phone, codeId, code } = call.body;
    if (!call.memory.isCodeRight(codeId, code, phone)) throw new Refusal('Неверный код');
    buyer(call).profile.phone = phone;
  },
  'status-data': () => undefined,
  'card-activate': (call: Call<{ card_number: string }>) => {
    if (!/^\d{6,}$/.test(call.body.card_number)) throw new Refusal('Карта с таким номером не найдена');
    addPoints(buyer(call), call.memory.now(), POINTS_OF_A_PLASTIC_CARD, 'present');
  },
};

function buyerRecord(guest: Guest): object {
  return { ...guest.profile, balance_total: balance(guest) };
}
