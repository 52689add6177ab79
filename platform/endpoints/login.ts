import { content } from '../brand/content';
import { loginSettings } from '../brand/settings';
import { Refusal, type Call, type Endpoints } from '../endpoint';
import { addPoints, newGuest, type Guest, type Profile } from '../guests';
import type { Memory } from '../memory';

interface LoginBody {
  codeId: string;
  code: string;
  type: 'phone' | 'email';
  phone?: string;
  email?: string;
}

type RegistrationBody = LoginBody &
  Pick<Profile, 'name' | 'surname' | 'gender' | 'birth_date' | 'is_refused_receive_messages'> & {
    city_id: string | null;
    referral_code: string | null;
    is_agreed_receive_electronic_receipt: boolean;
  };

export const login: Endpoints = {
  'get-login-settings': () => loginSettings,
  'vk-id-state': ({ memory }: Call) => ({
    state: `state-${memory.nextNumber()}`,
    code_challenge: `challenge-${memory.nextNumber()}`,
  }),
  'send-login-confirmation-code': ({ memory, body }: Call<Pick<LoginBody, 'phone' | 'email'>>) => ({
    data: memory.sendCode(sentTo(body)),
  }),
  login: ({ memory, device, body }: Call<LoginBody>) => {
    checkCode(memory, body);
    device.guest = findGuest(memory, body);
    return { registration_required: !device.guest };
  },
  registration: ({ memory, device, body }: Call<RegistrationBody>) => {
    if (findGuest(memory, body)) throw new Refusal('Вы уже зарегистрированы');
    const { codeId, code, type, referral_code: friendsCode, ...profile } = body;
    checkCode(memory, { codeId, code, type, ...profile });
    const guest = newGuest(memory.nextNumber(), memory.now(), profile);
    const friend = memory.guests.find((known) => friendsCode && referralCode(known) === friendsCode.trim());
    if (friendsCode && !friend) throw new Refusal('Промокод не найден');
    if (friend) {
      friend.friends++;
      addPoints(friend, memory.now(), content.loyalty.friendPoints, 'present');
      addPoints(guest, memory.now(), content.loyalty.friendPoints, 'present');
    }
    memory.guests.push(guest);
    device.guest = guest;
    return { bonus_amount: guest.points.reduce((total, { sum }) => total + sum, 0) };
  },
  'auth-social': ({ memory, device }: Call) => {
    device.guest = memory.guests[0];
  },
  logout: ({ device }: Call) => {
    delete device.guest;
    delete device.table;
  },
};

/** The code with which a friend registers. */
export function referralCode(guest: Guest): string {
  return `ДРУГ${guest.profile.client_id}`;
}

function sentTo({ phone, email }: Pick<LoginBody, 'phone' | 'email'>): string {
  return phone || email || '';
}

function checkCode(memory: Memory, body: LoginBody): void {
  if (!memory.isCodeRight(body.codeId, body.code, sentTo(body))) throw new Refusal('Неверный код');
}

function findGuest(memory: Memory, { phone, email }: LoginBody): Guest | undefined {
  return memory.guests.find(({ profile }) => (phone ? profile.phone === phone : profile.email === email));
}
