import { content } from '../brand/content';
import { salePointItems } from '../brand/sale-points';
import { signUpSettings } from '../brand/settings';
import { pictures, Refusal, type Call, type Endpoints } from '../endpoint';
import { linkAction } from './main-page';

interface ContentRecord {
  id: string;
  title: string;
  show_title: boolean;
  text: string;
  images: string[];
  image_ratio: number;
  button_text?: string;
  button_action?: string;
  button_action_param?: string;
}

/** What a promotion's button says, by where it leads. */
const BUTTONS: Record<string, string> = { shop_group: 'Открыть меню', shop_product: 'Хочу попробовать' };

export const pages: Endpoints = {
  'content-category': category,
  'content-list': category,
  'content-item': ({ origin, body }: Call<{ id: string }>) => {
    const item = [...promotions(origin), ...articles(origin), ...salePointItems(pictures(origin))].find(
      ({ id }) => id === body.id,
    );
    if (!item) throw new Refusal('Страница не найдена');
    return { item };
  },
  'recipes-list': ({ origin }: Call) => ({
    list: content.recipes.map(({ id, title, picture }) => ({
      id,
      title,
      card_image: pictures(origin)(picture),
    })),
  }),
  'signup-page': () => ({
    data: { ...signUpSettings, service_list: content.services.map(({ name }) => name) },
  }),
  'sign-up': () => undefined,
};

/** The promotions, or, for any other category, everything that the café has to tell. */
function category({ origin, body }: Call<{ id?: string; category_id?: string }>): object {
  const id = body.id ?? body.category_id;
  const isPromotions = id === 'promotions';
  return {
    category: { id, title: isPromotions ? 'Акции' : 'О кафе' },
    list: isPromotions ? promotions(origin) : articles(origin),
  };
}

function promotions(origin: string): ContentRecord[] {
  return content.promotions.map((promotion) => {
    const { action, param } = linkAction(promotion.link);
    return {
      id: promotion.id,
      title: promotion.name,
      show_title: true,
      text: `<p><b>${promotion.short}</b></p><p>${promotion.text}</p>`,
      images: [pictures(origin)(promotion.picture)],
      image_ratio: 600 / 360,
      button_text: BUTTONS[action],
      button_action: action,
      button_action_param: param,
    };
  });
}

function articles(origin: string): ContentRecord[] {
  return content.pages.map((page) => ({
    id: page.id,
    title: page.title,
    show_title: true,
    text: page.blocks.map((block) => `<p>${block}</p>`).join(''),
    images: [pictures(origin)(page.picture)],
    image_ratio: 1,
  }));
}
