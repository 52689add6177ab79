import { brandMenus, journal, TREAT, type Article } from '../brand/articles';
import { content } from '../brand/content';
import { salePointItems } from '../brand/sale-points';
import { signUpSettings } from '../brand/settings';
import { buyer, pictures, Refusal, type Call, type Endpoints } from '../endpoint';
import { addPoints } from '../guests';
import { linkAction } from './main-page';

/** What a promotion's button says, by where it leads. */
const BUTTONS: Record<string, string> = { shop_group: 'Открыть меню', shop_product: 'Хочу попробовать' };

export const pages: Endpoints = {
  'content-category': category,
  'content-list': category,
  'content-item': (call: Call<{ id: string }>) => {
    const items = [
      ...promotions(call.origin),
      ...journal(call),
      ...salePointItems(pictures(call.origin)),
      ...[...brandMenus(call).values()].flatMap(({ list }) => list),
    ];
    const item = items.find(({ id }) => id === call.body.id);
    if (!item) throw new Refusal('Страница не найдена');
    return { item: { show_title: true, ...item, summary: undefined } };
  },
  'mobile-trigger': (call: Call<{ scriptId: string }>) => {
    if (call.body.scriptId !== TREAT.scriptId) return;
    const guest = buyer(call);
    if (guest.doneTasks.includes(TREAT.scriptId)) return;
    guest.doneTasks.push(TREAT.scriptId);
    addPoints(guest, call.memory.now(), TREAT.points, 'present');
  },
  'recipes-list': ({ origin }: Call) => ({
    list: content.recipes.map(({ id }) => ({ card_image: `${origin}/recipe-cards/${id}` })),
  }),
  'signup-page': () => ({
    data: { ...signUpSettings, service_list: content.services.map(({ name }) => name) },
  }),
  'sign-up': () => undefined,
};

/** The promotions, a brand's menu, or, for any other category, everything that the café has to tell. */
function category(call: Call<{ id?: string; category_id?: string }>): object {
  const id = call.body.id ?? call.body.category_id ?? '';
  const { title, list } =
    id === 'promotions'
      ? { title: 'Акции', list: promotions(call.origin) }
      : (brandMenus(call).get(id) ?? { title: 'Журнал', list: journal(call) });
  return {
    category: { id, title },
    list: list.map(({ id, title, summary, images }) => ({
      id,
      title,
      text: summary,
      // lists show them as they come, and the café's drawings would keep a phone busy
      images: images.map((address) => `${call.origin}/images/780x0/${address}`),
    })),
  };
}

function promotions(origin: string): Article[] {
  return content.promotions.map((promotion) => {
    const { action, param } = linkAction(promotion.link);
    return {
      id: promotion.id,
      title: promotion.name,
      summary: promotion.short,
      text: `<p><b>${promotion.short}</b></p><p>${promotion.text}</p>`,
      images: [pictures(origin)(promotion.picture)],
      image_ratio: 600 / 360,
      button_text: BUTTONS[action],
      button_action: action,
      button_action_param: param,
    };
  });
}
