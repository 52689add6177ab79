import { buyer, Refusal, type Call, type Endpoints } from '../endpoint';
import type { Profile } from '../guests';

export const profile: Endpoints = {
  'buyer-info': (call: Call) => buyer(call).profile,
  'buyer-update': (call: Call<Partial<Profile>>) => Object.assign(buyer(call).profile, call.body),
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
  'unread-messages': (call: Call) => ({
    num_of_messages: buyer(call).messages.filter(({ read }) => !read).length,
  }),
};
