import { content, type DeliveryZone, type SalePointContent } from './content';
import type { PictureAddress } from './products';

/** The café is one brand with one menu. */
export const BRAND_ID = 'sdobrina';
/** A category of the café, and the id of a second brand whose showcase holds what is in it. */
export const PANTRY = 'pantry';
export const CITY = { id: 'kazan', name: content.cafe.city };
export const OTHER_CITY = { id: 'samara', name: 'Самара' };
export const CITY_IDS = [CITY.id, OTHER_CITY.id];

/** Records come in several forms; each form has a café that shows it. */
const OPENS_TWICE = 'dekabristov';
const ZONE_AS_TEXT = 'chistopolskaya';
/** The streets of the map that lie in no zone. */
const OUT_OF_ZONES = /оренбургск|лесная/i;

const WEEKDAYS = {
  monday: 'mon',
  tuesday: 'tue',
  wednesday: 'wed',
  thursday: 'thu',
  friday: 'fri',
  saturday: 'sat',
  sunday: 'sun',
} as const;

/** The cafés of the second brand and of the second city, for a shop that has these. */
const BRANCHES = [
  branch('pantry-kremlevskaya', 'Лавка на Кремлёвской', { brandId: PANTRY }),
  branch('pantry-tatarstan', 'Лавка на Татарстане', { brandId: PANTRY }),
  branch('samara-lenina', 'Сдобрина на Ленина', { cityId: OTHER_CITY.id }),
  branch('samara-gagarina', 'Сдобрина на Гагарина', { cityId: OTHER_CITY.id }),
  branch('pantry-samara', 'Лавка на Волге', { brandId: PANTRY, cityId: OTHER_CITY.id }),
];
const [PANTRY_KITCHEN] = BRANCHES;

type Times = Record<string, string>;

interface Schedule {
  in_work: Record<string, true>;
  time_start_hours: Times;
  time_start_minutes: Times;
  time_end_hours: Times;
  time_end_minutes: Times;
}

export function salePointRecords(picture: PictureAddress) {
  return content.cafe.salePoints.map((point) => salePointRecord(point, picture));
}

/** Those of all brands in all cities. */
export function allSalePointRecords(picture: PictureAddress) {
  return [...salePointRecords(picture), ...BRANCHES.map((point) => salePointRecord(point, picture))];
}

export function salePointName(wanted?: string): string | undefined {
  return [...content.cafe.salePoints, ...BRANCHES].find(({ id }) => id === wanted)?.name;
}

/** Whether the café is one of this brand in this city. An app that has only one brand, or one city, may name none. */
export function belongsTo(
  point: { id: string; brand_id: string },
  { brand_id, city_id }: { brand_id?: string | null; city_id?: string | null },
): boolean {
  const cityId = BRANCHES.find(({ id }) => id === point.id)?.cityId ?? CITY.id;
  return point.brand_id === (brand_id || BRAND_ID) && cityId === (city_id || CITY.id);
}

function salePointRecord(point: SalePointContent, picture: PictureAddress) {
  const [latitude, longitude] = point.coordinates;
  const delivers = point.services.includes('доставка');
  const zones = content.cafe.deliveryZones.filter((zone) => zone.salePoint === point.id);
  const rings = zones.map((zone) => zone.polygon.map(pointRecord));
  return {
    id: point.id,
    name: point.name,
    address_street: point.address.replace(`${content.cafe.city}, `, ''),
    short_description: point.landmark,
    mobile_app_description: `<p>${point.landmark}.</p><p>${capitalised(point.services.join(', '))}.</p>`,
    phone_number: point.phone.replace(/\D/g, ''),
    latitude,
    longitude,
    address_coord: `(${longitude},${latitude})`,
    brand_id: point.brandId ?? BRAND_ID,
    brand_logo: picture('pin.svg'),
    order_time: JSON.stringify(schedule(point)),
    order_time_additional: point.id === OPENS_TWICE ? JSON.stringify(eveningHours()) : null,
    order_types_payment: { delivery: delivers, takeaway: true, preorder: false },
    delivery_zone: point.id === ZONE_AS_TEXT ? JSON.stringify(JSON.stringify(rings[0])) : rings,
    delivery_zones: zones.map((zone) => ({ name: zone.name, coordinates: zone.polygon.map(pointRecord) })),
    mobile_app_content_items: point.services.includes('в зале') ? [contentPage(point, picture)] : [],
  };
}

/** The page that the owner has written for a café with tables; its marked links act in the app. */
function contentPage({ id, name, landmark, services }: SalePointContent, picture: PictureAddress) {
  const photos = [
    'table-window.svg',
    ...(services.includes('доставка') ? ['loaf.svg', 'cappuccino.svg'] : []),
  ];
  const links = [
    services.includes('доставка') ? '<a class="order-delivery">Заказать доставку</a>' : '',
    '<a class="booking">Забронировать столик</a>',
    '<a class="route">Как добраться</a>',
    '<a class="yandex-taxi">Вызвать такси</a>',
  ];
  const video = `<iframe title="Мастер-класс" width="560" height="315" src="${picture('baking-class.svg')}" frameborder="0"></iframe>`;
  return {
    id: `place-${id}`,
    content_title: name,
    content_text: `<p>${landmark}.</p><p class="links">${links.join('')}</p>`,
    content_images: JSON.stringify(photos.map(picture)),
    content_images_preview: JSON.stringify([picture(photos[0])]),
    content_style:
      '.element .links { display: grid; gap: 8px }' +
      '.element .links a { padding: 14px; border-radius: 24px; background: var(--soft); font-weight: 620; text-align: center }',
    image_ratio: 1.25,
    video_url: services.includes('мастер-классы') ? video : '',
  };
}

/** What the platform tells of a café's page when it is asked for by its id. */
export function salePointItems(picture: PictureAddress) {
  return salePointRecords(picture).flatMap(({ mobile_app_content_items, address_coord }) =>
    mobile_app_content_items.map(({ id, content_title, content_text }) => ({
      id,
      title: content_title,
      text: content_text,
      physical_sale_point: { organization_brand_ids: `{${BRAND_ID}}`, address_coord },
    })),
  );
}

/** Further periods are lists, one for each day. */
function eveningHours() {
  const everyDay = <Value>(value: Value) =>
    Object.fromEntries(Object.values(WEEKDAYS).map((day) => [day, value]));
  return {
    in_work: everyDay(true),
    time_start_hours: everyDay(['21']),
    time_start_minutes: everyDay(['00']),
    time_end_hours: everyDay(['23']),
    time_end_minutes: everyDay(['00']),
  };
}

function schedule({ hours }: SalePointContent): Schedule {
  const result: Schedule = {
    in_work: {},
    time_start_hours: {},
    time_start_minutes: {},
    time_end_hours: {},
    time_end_minutes: {},
  };
  for (const [name, key] of Object.entries(WEEKDAYS)) {
    const day = hours[name];
    if (!day) continue;
    result.in_work[key] = true;
    const [startHours, startMinutes] = day.from.split(':');
    // The platform has no 24:00: a day without closing time ends at "--".
    const [endHours, endMinutes] = day.to === '24:00' ? ['--', '--'] : day.to.split(':');
    result.time_start_hours[key] = startHours;
    result.time_start_minutes[key] = startMinutes;
    result.time_end_hours[key] = endHours;
    result.time_end_minutes[key] = endMinutes;
  }
  return result;
}

/** The café that brings orders of this brand to the address. */
export function kitchenOf(address: { street: string }, brandId?: string | null): string | undefined {
  const zone = zoneOf(address);
  return zone && (brandId === PANTRY ? PANTRY_KITCHEN.id : zone.salePoint);
}

/** The zone that an address lies in. The stand-in has no geocoder, so it goes by the street of a café nearby. */
export function zoneOf(address: { street: string }): DeliveryZone | undefined {
  if (OUT_OF_ZONES.test(address.street)) return undefined;
  const { deliveryZones, salePoints, city } = content.cafe;
  const near = salePoints.find((point) => {
    const [street] = point.address.replace(city, '').match(/[А-Я][а-я]{4,}/) ?? [];
    return street && address.street.toLowerCase().includes(street.toLowerCase());
  });
  return deliveryZones.find((zone) => zone.salePoint === near?.id) ?? deliveryZones[0];
}

function branch(
  id: string,
  name: string,
  owner: Pick<SalePointContent, 'brandId' | 'cityId'>,
): SalePointContent {
  const hours = Object.fromEntries(Object.keys(WEEKDAYS).map((day) => [day, { from: '10:00', to: '19:00' }]));
  const services = ['с собой', 'доставка'];
  const coordinates = owner.cityId ? [53.2046, 50.1303] : [55.7953, 49.1107];
  return {
    id,
    name,
    address: name,
    landmark: 'Вход с улицы',
    coordinates,
    phone: '+7 (843) 000-12-09',
    hours,
    services,
    ...owner,
  };
}

function pointRecord([latitude, longitude]: number[]) {
  return { latitude, longitude };
}

function capitalised(text: string): string {
  return text[0].toUpperCase() + text.slice(1);
}
