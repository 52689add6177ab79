import { content, type MessageContent } from './brand/content';
import { addDays, dateText, daysAgo } from './brand/dates';

type ChildField = `child${1 | 2 | 3 | 4}_${'name' | 'birth_date' | 'gender'}`;

/** A buyer's profile with the platform's own field names. */
export interface Profile extends Partial<Record<ChildField, string | null>> {
  id: string;
  client_id: string;
  phone: string;
  email: string;
  name: string;
  surname: string;
  middle_name: string;
  gender: 'male' | 'female' | null;
  birth_date: string;
  can_change_birth_date: boolean;
  city_id: string | null;
  is_refused_receive_messages: boolean;
  is_agreed_receive_electronic_receipt: boolean;
}

export interface Address {
  id: string;
  city: string;
  street: string;
  house: string;
  building: string;
  bld: string;
  str: string;
  apartment: string;
  porch: string;
  level: string;
  door_phone: string;
}

export interface BankCard {
  id: string;
  card_type: string;
  card_number: string;
  last_used_at: string;
  is_recurrent: boolean;
}

export interface PurchaseLine {
  id: string;
  name: string;
  picture: string;
  /** as the cart counts it */
  count: number;
  modifiers: Record<string, number>;
  unit_type: 'piece' | 'weight';
  quantity: number;
  price: number;
  amount: number;
}

export interface Purchase {
  id: string;
  /** set when the purchase was ordered in the app */
  orderId?: string;
  orderCode?: string;
  /** its number at the delivery service */
  externalCode?: string;
  /** delivery 10, take-away 20, pre-order 30, booking 40, at the table 50 */
  orderType: number | null;
  date: Date;
  readyAt: Date;
  /** the end of the delivery window that begins at `readyAt` */
  readyUntil?: Date;
  lines: PurchaseLine[];
  delivery: number;
  discount: number;
  writtenOff: number;
  earned: number;
  paid: number;
  salePointId: string;
  address?: Address;
}

export type PointsKind = 'accumulated' | 'action' | 'present';

interface PointsEntry {
  date: Date;
  sum: number;
  kind: PointsKind;
  expiresAt?: Date;
}

interface Present {
  id: string;
  productId: string;
  /** 0 in an order or at the till, 1 in an order only, 2 at the till only */
  channel: 0 | 1 | 2;
  /** given at these cafés only */
  salePointIds?: string[];
  expiresAt: Date;
}

interface Message {
  id: string;
  date: Date;
  title: string;
  text: string;
  link?: MessageContent['link'];
  read: boolean;
  /** the guest's own feedback */
  rating?: number;
  salePointId?: string;
  images?: string[];
}

/** A buyer of the café with everything that belongs to them. */
export interface Guest {
  profile: Profile;
  points: PointsEntry[];
  purchases: Purchase[];
  addresses: Address[];
  cards: BankCard[];
  presents: Present[];
  messages: Message[];
  usedPromoCodes: string[];
  stamps: number;
  friends: number;
  /** social tasks and scripts that have earned their bonus */
  doneTasks: string[];
  /** roubles spent this year before the purchases listed here */
  spentEarlier: number;
}

/** Log in with this number to meet a guest who has been here before. Any other number registers a new one. */
export const DEMO_PHONE = '79000000000';

export function newGuest(number: number, now: Date, profile: Partial<Profile>): Guest {
  const guest: Guest = {
    profile: {
      id: `guest-${number}`,
      client_id: String(20_000 + number),
      phone: '',
      email: '',
      name: '',
      surname: '',
      middle_name: '',
      gender: null,
      birth_date: '',
      can_change_birth_date: true,
      city_id: 'kazan',
      is_refused_receive_messages: false,
      is_agreed_receive_electronic_receipt: false,
      ...profile,
    },
    points: [],
    purchases: [],
    addresses: [],
    cards: [],
    presents: [],
    messages: [],
    usedPromoCodes: [],
    stamps: 0,
    friends: 0,
    doneTasks: [],
    spentEarlier: 0,
  };
  addPoints(guest, now, content.loyalty.welcomePoints, 'present');
  return guest;
}

export function isProfileFilled({ profile }: Guest): boolean {
  return !!(profile.name && profile.surname && profile.birth_date && profile.email);
}

export function balance(guest: Guest, kind?: PointsKind): number {
  const entries = guest.points.filter((entry) => !kind || entry.kind === kind);
  return entries.reduce((total, { sum }) => total + sum, 0);
}

export function addPoints(guest: Guest, date: Date, sum: number, kind: PointsKind): void {
  if (sum)
    guest.points.unshift({ date, sum, kind, expiresAt: addDays(date, content.loyalty.pointsLiveDays) });
}

/** Takes presents and promotions first, since they are the ones that run out. */
export function spendPoints(guest: Guest, date: Date, sum: number): void {
  let left = sum;
  for (const kind of ['present', 'action', 'accumulated'] as const) {
    const part = Math.min(left, balance(guest, kind));
    if (part > 0) guest.points.unshift({ date, sum: -part, kind });
    left -= part;
  }
}

/** Арина and two friends to give bonuses to: only the first of them has bought something. */
export function demoGuests(now: Date): Guest[] {
  const arina = regularGuest(now);
  const timur = newGuest(417, now, { phone: '79000000001', name: 'Тимур' });
  timur.purchases = arina.purchases.slice(0, 1);
  return [arina, timur, newGuest(418, now, { phone: '79000000002', name: 'Лиля' })];
}

function regularGuest(now: Date): Guest {
  const guest = newGuest(416, now, {
    phone: DEMO_PHONE,
    email: 'arina@example.com',
    name: 'Арина',
    surname: 'Ветрова',
    gender: 'female',
    birth_date: '1994-03-14',
    can_change_birth_date: false,
    child1_name: 'Тимур',
    child1_birth_date: '2019-06-02',
    child1_gender: 'male',
  });
  guest.points = [
    { date: daysAgo(now, 6, '19:05'), sum: 42, kind: 'accumulated', expiresAt: addDays(now, 174) },
    { date: daysAgo(now, 12, '11:00'), sum: 160, kind: 'action', expiresAt: addDays(now, 18) },
    { date: daysAgo(now, 20, '13:30'), sum: -150, kind: 'accumulated' },
    { date: daysAgo(now, 31, '09:15'), sum: 1088, kind: 'accumulated', expiresAt: addDays(now, 149) },
    { date: daysAgo(now, 57, '10:30'), sum: 100, kind: 'present', expiresAt: addDays(now, 123) },
  ];
  guest.addresses = [
    address('address-home', 'Баумана', '12', '48'),
    address('address-work', 'Чистопольская', '40', ''),
  ];
  guest.cards = [
    {
      id: 'card-mir',
      card_type: 'MIR',
      card_number: '220070******4417',
      last_used_at: dateText(daysAgo(now, 6, '19:00')),
      is_recurrent: true,
    },
  ];
  guest.presents = content.loyalty.presentsForPoints
    .filter(({ product }) => product !== content.loyalty.stampCard.present)
    .map((present, i) => ({
      id: present.id,
      productId: present.product,
      channel: 0,
      expiresAt: addDays(now, 14 + i * 30),
    }));
  guest.presents.push(
    { id: 'present-doughnut', productId: 'doughnut', channel: 1, expiresAt: addDays(now, 7) },
    {
      id: 'present-eclair',
      productId: 'eclair',
      channel: 2,
      salePointIds: ['pushkina', 'ershova'],
      expiresAt: addDays(now, 21),
    },
  );
  guest.messages = content.messages.map((message) => ({
    ...message,
    date: daysAgo(now, message.daysAgo, message.time),
  }));
  guest.messages.splice(4, 0, {
    id: 'rating-lunch',
    date: daysAgo(now, 20, '15:10'),
    title: '',
    text: 'Борщ как дома, а хлеб ещё лучше. Спасибо!',
    read: true,
    rating: 5,
    salePointId: 'baumana',
  });
  guest.purchases = [
    {
      ...delivered(purchase('A-1102', 1, '18:20', [['medovik', 2]]), '7741'),
      readyAt: daysAgo(now, -1, '10:00'),
      readyUntil: daysAgo(now, -1, '11:30'),
    },
    purchase('A-1091', 6, '19:00', [
      ['cappuccino', 1],
      ['roll', 2],
    ]),
    purchase(undefined, 20, '13:30', [
      ['borsch', 1],
      ['cutlet', 1],
      ['mors', 1],
    ]),
    purchase('A-1064', 31, '09:10', [
      ['syrniki', 2],
      ['latte', 2],
    ]),
    delivered(purchase('A-1040', 38, '20:05', [['pizza', 1]]), '7215'),
    // enough morning coffees for a second page
    ...[45, 52, 59, 66, 73, 80, 87].map((days) =>
      purchase(`A-${1070 - days}`, days, '08:40', [['americano', 1]]),
    ),
  ];
  guest.stamps = 3;
  guest.friends = 2;
  guest.spentEarlier = 41_700;
  return guest;

  function delivered(order: Purchase, externalCode: string): Purchase {
    const delivery = 180;
    return {
      ...order,
      externalCode,
      orderType: 10,
      delivery,
      paid: order.paid + delivery,
      address: guest.addresses[0],
    };
  }

  function purchase(
    orderCode: string | undefined,
    days: number,
    time: string,
    goods: [string, number][],
  ): Purchase {
    const lines = goods.map(([id, quantity]) => {
      const { name, picture, price } = content.products.find((product) => product.id === id)!;
      return {
        id,
        name,
        picture,
        count: quantity,
        modifiers: {},
        unit_type: 'piece' as const,
        quantity,
        price,
        amount: price * quantity,
      };
    });
    const paid = lines.reduce((total, { amount }) => total + amount, 0);
    const date = daysAgo(now, days, time);
    return {
      id: `purchase-${days}`,
      ...(orderCode ? { orderId: `order-${days}`, orderCode } : {}),
      orderType: orderCode ? 20 : null,
      date,
      readyAt: date,
      lines,
      delivery: 0,
      discount: 0,
      writtenOff: orderCode ? 0 : 150,
      earned: Math.round(paid * 0.07),
      paid: orderCode ? paid : paid - 150,
      salePointId: 'baumana',
    };
  }
}

function address(id: string, street: string, house: string, apartment: string): Address {
  const rest = { building: '', bld: '', str: '', porch: '', level: '', door_phone: '' };
  return { id, city: 'Казань', street, house, apartment, ...rest };
}
