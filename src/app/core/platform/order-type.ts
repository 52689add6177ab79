const VALUES: Readonly<Record<number, string>> = {
  10: 'delivery',
  20: 'takeaway',
  30: 'preorder',
  40: 'booking',
  50: 'in_institution',
};

/** How the guest gets the order: brought, fetched, reserved or served at the table. */
export class OrderType {
  /** A shop that only shows its menu counts as delivery in every test. */
  static readonly TYPE_MENU = 10;
  static readonly TYPE_DELIVERY = 10;
  static readonly TYPE_TAKE_AWAY = 20;
  static readonly TYPE_PREORDER = 30;
  static readonly TYPE_BOOKING = 40;
  static readonly TYPE_IN_INSTITUTION = 50;

  constructor(
    readonly code: number,
    readonly name = '',
  ) {}

  static getCodeByValue(value: string): number | null {
    const entry = Object.entries(VALUES).find(([, text]) => text === value);
    return entry ? Number(entry[0]) : null;
  }

  /** The word by which the server knows this type. */
  get value(): string | null {
    return VALUES[this.code] ?? null;
  }

  get isDelivery(): boolean {
    return this.code === OrderType.TYPE_DELIVERY;
  }

  get isTakeAway(): boolean {
    return this.code === OrderType.TYPE_TAKE_AWAY;
  }

  get isPreorder(): boolean {
    return this.code === OrderType.TYPE_PREORDER;
  }

  get isBooking(): boolean {
    return this.code === OrderType.TYPE_BOOKING;
  }

  get isOrderInShop(): boolean {
    return this.code === OrderType.TYPE_IN_INSTITUTION;
  }

  get needSalePoint(): boolean {
    return this.isTakeAway || this.isPreorder || this.isBooking;
  }

  get needAddress(): boolean {
    return !this.isOrderInShop;
  }
}

/** The tests of an order type by which the tables below are keyed. */
export type OrderTypeTest = 'isDelivery' | 'isTakeAway' | 'isPreorder' | 'isOrderInShop';

export const OrderTypeValue = {
  isDelivery: 'delivery',
  isTakeAway: 'takeaway',
  isOrderInShop: 'in_institution',
  isPreorder: 'preorder',
} as const satisfies Record<OrderTypeTest, string>;

/** Text keys of the address caption in the order parameters. */
export const OrderTypeAddressLabel = {
  isDelivery: 'modal.orderParams.deliveryAddressLabel',
  isTakeAway: 'modal.orderParams.takeawayAddressLabel',
  isPreorder: 'modal.orderParams.preorderAddressLabel',
  isOrderInShop: 'modal.orderParams.inShopAddressLabel',
} as const satisfies Record<OrderTypeTest, string>;

/** Text keys of the order type's title. */
export const OrderTypeLabel = {
  noType: 'order.type.noType',
  isPreorder: 'order.type.preorder',
  isDelivery: 'order.type.delivery',
  isTakeAway: 'order.type.takeaway',
  isOrderInShop: 'order.type.inShop',
} as const satisfies Record<OrderTypeTest | 'noType', string>;
