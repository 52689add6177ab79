import { content, type DeliveryZone, type SalePointContent } from './content';
import type { PictureAddress } from './products';

/** The café is one brand with one menu. */
export const BRAND_ID = 'sdobrina';

const WEEKDAYS = {
  monday: 'mon',
  tuesday: 'tue',
  wednesday: 'wed',
  thursday: 'thu',
  friday: 'fri',
  saturday: 'sat',
  sunday: 'sun',
} as const;
type Times = Record<string, string>;

export interface Schedule {
  in_work: Record<string, true>;
  time_start_hours: Times;
  time_start_minutes: Times;
  time_end_hours: Times;
  time_end_minutes: Times;
}

export function salePointRecords(picture: PictureAddress) {
  return content.cafe.salePoints.map((point) => salePointRecord(point, picture));
}

export function salePointRecord(point: SalePointContent, picture: PictureAddress) {
  const [latitude, longitude] = point.coordinates;
  const delivers = point.services.includes('доставка');
  const zones = content.cafe.deliveryZones.filter((zone) => zone.salePoint === point.id);
  const photo = picture(point.services.includes('в зале') ? 'table-window.svg' : 'loaf.svg');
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
    brand_id: BRAND_ID,
    brand_logo: picture('pin.svg'),
    order_time: JSON.stringify(schedule(point)),
    order_types_payment: { delivery: delivers, takeaway: true, preorder: false },
    delivery_zone: zones.map((zone) => zone.polygon.map(pointRecord)),
    delivery_zones: zones.map((zone) => ({ name: zone.name, coordinates: zone.polygon.map(pointRecord) })),
    mobile_app_content_items: [
      {
        id: `place-${point.id}`,
        content_title: point.name,
        content_text: `<p>${point.landmark}.</p><p><a class="route">Как добраться</a></p>`,
        content_images: JSON.stringify([photo]),
        content_images_preview: JSON.stringify([photo]),
        content_style: '',
        image_ratio: 1,
        video_url: '',
      },
    ],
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

/** The zone that an address lies in. The stand-in has no geocoder, so it goes by the street of a café nearby. */
export function zoneOf(address: { street: string }): DeliveryZone {
  const { deliveryZones, salePoints, city } = content.cafe;
  const near = salePoints.find((point) => {
    const [street] = point.address.replace(city, '').match(/[А-Я][а-я]{4,}/) ?? [];
    return street && address.street.includes(street);
  });
  return deliveryZones.find((zone) => zone.salePoint === near?.id) ?? deliveryZones[0];
}

function pointRecord([latitude, longitude]: number[]) {
  return { latitude, longitude };
}

function capitalised(text: string): string {
  return text[0].toUpperCase() + text.slice(1);
}
