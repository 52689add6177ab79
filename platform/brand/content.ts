import sdobrina from './sdobrina.json';
import texts from './texts.json';

/** The demo café as its owner would write it down; the endpoints turn it into what the app is sent. */
export interface Content {
  cafe: {
    name: string;
    kind: string;
    city: string;
    phone: string;
    email: string;
    salePoints: SalePointContent[];
    deliveryZones: DeliveryZone[];
  };
  categories: CategoryContent[];
  badges: { id: string; name: string; picture: string }[];
  products: ProductContent[];
  modifierGroups: ModifierGroupContent[];
  setMeals: SetMeal[];
  loyalty: Loyalty;
  promotions: Promotion[];
  messages: MessageContent[];
  pages: { id: string; title: string; picture: string; blocks: string[] }[];
  recipes: Recipe[];
  services: ServiceContent[];
}

export interface SalePointContent {
  id: string;
  name: string;
  address: string;
  landmark: string;
  /** latitude, longitude */
  coordinates: number[];
  phone: string;
  hours: Record<string, { from: string; to: string } | null>;
  services: string[];
  /** Absent for the demo's own brand and city. */
  brandId?: string;
  cityId?: string;
}

export interface DeliveryZone {
  id: string;
  name: string;
  salePoint: string;
  minOrder: number;
  price: number;
  freeFrom: number;
  polygon: number[][];
}

export interface CategoryContent {
  id: string;
  name: string;
  description: string;
  /** Empty when it has none. */
  picture: string;
  parent?: string;
  /** It stands for this address outside the app. */
  link?: string;
  /** Products of other categories that it lists too. */
  guests?: string[];
}

export interface ProductContent {
  id: string;
  category: string;
  name: string;
  description: string;
  price: number;
  oldPrice: number | null;
  unit: string;
  portion: number;
  energy: { kcal: number; proteins: number; fats: number; carbohydrates: number };
  allergens: string[];
  picture: string;
  badge: string | null;
  available: boolean;
  unavailableText?: string;
  notToday?: boolean;
  morePictures?: string[];
  /** The only sale points that have it. */
  onlyAt?: string[];
  variants: { id: string; name: string; portion: number; price: number }[];
  modifierGroups: string[];
  /** By modifier id, where they differ from those of the group. */
  modifierPrices?: Record<string, number | undefined>;
  /** What its record says otherwise than that of other products. */
  asSent?: object;
  soldByWeight?: { pricePer100g: number; step: number; min: number; max: number };
}

export interface ModifierGroupContent {
  id: string;
  name: string;
  min: number;
  max: number;
  maxOfOne: number;
  options: { id: string; name: string; price: number; default?: boolean }[];
}

export interface SetMeal {
  id: string;
  category: string;
  name: string;
  description: string;
  price: number;
  picture: string;
  groups: {
    id: string;
    name: string;
    min: number;
    max: number;
    choices: { product: string; surcharge: number }[];
  }[];
}

interface Loyalty {
  maxShareOfOrderPercent: number;
  pointsLiveDays: number;
  welcomePoints: number;
  friendPoints: number;
  levels: { id: string; name: string; from: number; percent: number; text: string }[];
  stampCard: {
    name: string;
    description: string;
    stamps: number;
    category: string;
    present: string;
    liveDays: number;
  };
  presentsForPoints: { id: string; product: string; name: string; text: string }[];
  promoCodes: PromoCode[];
}

export interface PromoCode {
  code: string;
  text: string;
  effect: {
    type: string;
    product?: string;
    roubles?: number;
    percent?: number;
    category?: string;
    points?: number;
  };
  minOrder: number;
  usesPerGuest: number;
  firstOrderOnly?: boolean;
}

/** Where a promotion or a message leads: one of the fields is set. */
export interface ContentLink {
  category?: string;
  product?: string;
  promotion?: string;
  page?: string;
  service?: string;
  action?: string;
}

interface Promotion {
  id: string;
  name: string;
  picture: string;
  short: string;
  text: string;
  link: ContentLink;
}

export interface MessageContent {
  id: string;
  daysAgo: number;
  time: string;
  title: string;
  text: string;
  link: ContentLink;
  read: boolean;
}

interface Recipe {
  id: string;
  title: string;
  picture: string;
  minutes: number;
  portions: number;
  product: string;
  ingredients: string[];
  steps: string[];
}

export interface ServiceContent {
  id: string;
  name: string;
  picture: string;
  description: string;
  price: number;
}

export const content: Content = sdobrina;

/** The texts that have no built-in wording in the app: without them headers stay empty. */
export const serverTexts: Record<string, string> = texts;
