import { randomInt } from 'node:crypto';
import { demoGuests, type BankCard, type Guest, type Purchase } from './guests';

/** The order values that the server keeps for a device (`set-state`, `get-state`). */
export interface OrderValues {
  type?: string | null;
  brand_id?: string | null;
  city_id?: string | null;
  address_id?: string | null;
  takeaway_physical_sale_point_id?: string | null;
  showcase_id?: string | null;
  delivery_interval?: object | null;
  delivery_date?: string | null;
  is_nearest_delivery_time?: boolean;
}

/** One installed app, known by its token. */
export interface Device {
  order: OrderValues;
  guest?: Guest;
  table?: { id: string; code: string; orderId?: string; unpaid?: Purchase };
}

/** 1 not paid yet, 2 and 3 went through, 4 refused. */
export interface Payment {
  status: 1 | 2 | 3 | 4;
  amount: number;
  title: string;
  /** what follows when the bank has taken this card */
  paid: (card: BankCard) => void;
}

/** Everything the stand-in remembers. It lives as long as the process, or until a test asks for a clean one. */
export class Memory {
  readonly guests: Guest[];
  readonly payments = new Map<string, Payment>();
  readonly uploads = new Map<string, { type: string; data: Buffer }>();
  private readonly devices = new Map<string, Device>();
  private readonly sentCodes = new Map<string, { code: string; sentTo: string }>();
  private lastNumber = 1094;

  constructor(
    readonly now: () => Date,
    private readonly tell: (line: string) => void,
  ) {
    this.guests = demoGuests(now());
  }

  device(token: string): Device {
    const known = this.devices.get(token);
    if (known) return known;
    const device: Device = { order: { city_id: 'kazan', is_nearest_delivery_time: true } };
    this.devices.set(token, device);
    return device;
  }

  /** A new number for orders, payments and everything else that wants one. */
  nextNumber(): number {
    return ++this.lastNumber;
  }

  sendCode(sentTo: string): { codeLength: number; codeId: string } {
    const code = String(randomInt(10_000)).padStart(4, '0');
    const codeId = `code-${this.nextNumber()}`;
    this.sentCodes.set(codeId, { code, sentTo });
    this.tell(`Code for ${sentTo}: ${code} (0000 works too)`);
    return { codeLength: 4, codeId };
  }

  isCodeRight(codeId: string, code: string, sentTo: string): boolean {
    const sent = this.sentCodes.get(codeId);
    return sent?.sentTo === sentTo && (code === sent.code || code === '0000');
  }
}
