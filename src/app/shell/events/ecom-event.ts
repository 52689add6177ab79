// The protocol of the marketing events service, with its own names and fields.

export enum EcomGoalCode {
  VisitMainPage = 'main',
  VisitCatalogPage = 'catalog',
  VisitProductPage = 'product',
  VisitCartPage = 'cart',
  VisitDeliveryPage = 'delivery',
  VisitPaymentPage = 'payment',
  AddProductToCart = 'add_to_cart',
  SelectPaymentMethod = 'select_payment_method',
  SelectDeliveryAddress = 'select_delivery_address',
  PlaceOrder = 'place_order',
  PayOrder = 'pay_order',
}

export enum OrderProcessingStatus {
  InProcessing = 'IN_PROCESSING',
}

export enum EcomPaymentMethod {
  Cash = 'CASH',
  CardOnline = 'CARD_ONLINE',
  CardCourier = 'CARD_COURIER',
}

export enum EcomDeliveryMethod {
  Delivery = 'DELIVERY',
  Pickup = 'PICKUP',
  Online = 'ONLINE',
}

export enum EcomActionType {
  WIDGET = 'widget',
}

type Id = string | number;

export interface EcomVisitor {
  phone?: string;
  email: string | null;
  firstName: string | null;
  lastName: string | null;
  secondName: string | null;
  userId: Id | null;
}

interface EcomItem {
  item_id: Id | null;
  item_name: string;
  /** As the server sent it. */
  price: number | string;
  quantity: number;
}

export interface EcomCartState {
  sum: number;
  discount: number;
  currency: 'RUB';
  items: EcomItem[];
}

export interface EcomOrderStatus {
  order_id: Id;
  status: OrderProcessingStatus;
  phone?: string | null;
  payment: {
    type: EcomPaymentMethod;
    sum: number;
    discount: number;
    currency: 'RUB';
    promocode: string | null;
  };
  delivery: { type: EcomDeliveryMethod; date: string | null; address: string | null } | null;
  items: EcomItem[];
}

/** One event as it is sent: the context, then the event's own fields. */
export interface EcomEvent {
  ecom_event_name: string;
  ecom_site_key: string;
  ecom_visitor_id?: string;
  ecom_external_id: string;
  ecom_session_key: string | null;
  ecom_visit_url: string;
  ecom_page_title: string;
  [field: string]: unknown;
}

/** An event on its way: its name and its own fields. */
export interface EcomEventDraft {
  ecom_event_name?: string;
  /** Ends the visit address; not sent itself. */
  postfix?: string;
  [field: string]: unknown;
}
