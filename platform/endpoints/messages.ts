import { dateText } from '../brand/dates';
import { salePointName } from '../brand/sale-points';
import { buyer, Refusal, type Call, type Endpoints } from '../endpoint';
import { linkAction } from './main-page';

interface RatingBody {
  sale_point_id: string | null;
  purchase_id: string | null;
  rating: number;
  message: string;
  images: string[];
}

/** The size that the app is told; photos come as the guest's phone took them. */
const PHOTO_SIZE = { width: 400, height: 400 };

export const messages: Endpoints = {
  'push-notification-list': (call: Call) => ({
    list: buyer(call).messages.map(({ id, date, read, title, text, link, rating, images = [] }) => {
      const button = link ? linkAction(link) : undefined;
      return {
        id,
        created_at: dateText(date),
        read,
        message: title ? `${title}\n${text}` : text,
        rating: rating ?? null,
        images: JSON.stringify(images.map((src) => ({ src, ...PHOTO_SIZE }))),
        ...(button
          ? {
              push_button_title: 'Подробнее',
              push_button_action_code: button.action,
              push_button_action_params: button.param,
            }
          : {}),
      };
    }),
  }),
  'push-notifications-read': (call: Call<{ ids: string[] }>) => {
    for (const message of buyer(call).messages) message.read ||= call.body.ids.includes(message.id);
  },
  'unread-messages': (call: Call) => ({
    num_of_messages: buyer(call).messages.filter(({ read }) => !read).length,
  }),
  'send-brand-rating-with-image': (call: Call<RatingBody>) => {
    const guest = buyer(call);
    const { sale_point_id, purchase_id, rating, message, images } = call.body;
    const purchase = guest.purchases.find(({ id }) => id === purchase_id);
    guest.messages.unshift({
      id: `rating-${call.memory.nextNumber()}`,
      date: call.memory.now(),
      title: '',
      text: message,
      read: true,
      rating,
      salePointId: sale_point_id ?? purchase?.salePointId,
      images: images.map((id) => `${call.origin}/uploads/${id}`),
    });
  },
  'get-brand-rating-list': (call: Call) => ({
    rating_list: buyer(call)
      .messages.filter(({ rating }) => rating)
      .map(({ date, rating, text, salePointId }) => ({
        date: dateText(date),
        sale_poin_name: salePointName(salePointId) ?? '',
        rating,
        message: text,
      })),
  }),
  'upload-image': async ({ memory, body }: Call<{ image: unknown }>) => {
    if (!(body.image instanceof File)) throw new Refusal('Не удалось загрузить фото');
    const imageId = `photo-${memory.nextNumber()}`;
    memory.uploads.set(imageId, { type: body.image.type, data: Buffer.from(await body.image.arrayBuffer()) });
    return { imageId };
  },
};
