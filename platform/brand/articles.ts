import { celvaroBonusContent, vel9BonusContent } from '../../src/deployment/brand-categories';
import { pictures, type Call } from '../endpoint';
import { content } from './content';
import { BRAND_ID } from './sale-points';

type Origins = Pick<Call, 'origin' | 'bankOrigin'>;

/** A content item with the platform's own field names, and the plain text under which a category lists it. */
export interface Article {
  id: string;
  title: string;
  summary: string;
  text: string;
  images: string[];
  image_ratio: number;
  video_url?: string;
  custom_css?: string;
  physical_sale_point?: { organization_brand_ids: string; address_coord: string };
  button_text?: string;
  button_action?: string;
  button_action_param?: string;
  button_script_action_id?: string;
  button_element_code?: string;
}

/** The script behind the button of one article. */
export const TREAT = { scriptId: 'treat', points: 50 };

/** What the café tells of itself: first what uses all that an article can have, then its plain pages. */
export function journal(origins: Origins): Article[] {
  const picture = pictures(origins.origin);
  const plain = content.pages.map(({ id, title, blocks, picture: file }) => ({
    id,
    title,
    summary: blocks[0],
    text: blocks.map((block) => `<p>${block}</p>`).join(''),
    images: [picture(file)],
    image_ratio: 1,
    ...pageButtons(origins)[id],
  }));
  return [firstCafe(origins), film(origins), treat(origins), ...plain, atHand(origins), pasted(origins)];
}

/** By page. With these the demo has a way to each action that its menus and its main page lack. */
function pageButtons({ origin, bankOrigin }: Origins): Record<string, Partial<Article>> {
  return {
    about: { button_text: 'Кафе на карте', button_action: 'sale_point_map' },
    delivery: { button_text: 'Заказать', button_action: 'shop' },
    loyalty: { button_text: 'Заполнить профиль', button_action: 'profile_change' },
    allergens: {
      button_text: 'Наши поставщики',
      button_action: 'url_internal',
      button_action_param: `${bankOrigin}/partners`,
    },
    vacancy: {
      button_text: 'Посмотреть на пекарню',
      button_action: 'url_external',
      button_action_param: `${origin}/film`,
    },
  };
}

/** The menus of the brands whose items lead to further categories, by category id. */
export function brandMenus({ origin }: Origins): Map<string, { title: string; list: Article[] }> {
  const picture = pictures(origin);
  const menus = new Map<string, { title: string; list: Article[] }>();
  for (const { idMenu, idSubMenu } of [celvaroBonusContent, vel9BonusContent]) {
    const list = Object.values(idSubMenu).map(({ from, to }, at) => {
      const category = content.categories[at % content.categories.length];
      const dishes = content.products.filter((product) => product.category === category.id);
      menus.set(to, { title: category.name, list: dishes.map((dish) => article(`dish-${dish.id}`, dish)) });
      return article(from, category);
    });
    menus.set(idMenu, { title: 'Меню', list });
  }
  return menus;

  function article(id: string, of: { name: string; description: string; picture: string }): Article {
    const { name: title, description: summary } = of;
    return { id, title, summary, text: `<p>${summary}</p>`, images: [picture(of.picture)], image_ratio: 1 };
  }
}

function firstCafe({ origin, bankOrigin }: Origins): Article {
  const { name, address, landmark, phone, coordinates } = content.cafe.salePoints[0];
  const [latitude, longitude] = coordinates;
  return {
    id: 'first-cafe',
    title: name,
    summary: 'Наше первое кафе: как добраться и занять столик у окна',
    text: `<p>${address}. ${landmark}.</p>
      <p><a class="telephone" href="tel:${phone.replace(/[^+\d]/g, '')}">${phone}</a></p>
      <div class="ways">
        <button class="way order-delivery">Заказать</button>
        <button class="way booking">Занять столик</button>
        <button class="way route">Маршрут</button>
        <button class="way yandex-taxi">Такси</button>
        <button class="way menu ${bankOrigin}/partners">Соседи</button>
        <button class="way close-window">Не сейчас</button>
      </div>`,
    images: ['table-window.svg', 'croissant.svg', 'cappuccino.svg'].map(pictures(origin)),
    image_ratio: 4 / 3,
    custom_css: `.element .ways { display: grid; grid-template-columns: 1fr 1fr; gap: 8px; }
      .element .way { min-height: 48px; border-radius: 24px; background: #f5b91f42; font-weight: 620; }`,
    physical_sale_point: {
      organization_brand_ids: `{${BRAND_ID}}`,
      address_coord: `(${longitude},${latitude})`,
    },
  };
}

function film({ origin }: Origins): Article {
  return {
    id: 'film',
    title: 'Ночь в пекарне',
    summary: 'Как из закваски к утру получается хлеб',
    text: '<p>Пока город спит, тесто поднимается. Хотите попробовать сами? Приходите на мастер-класс.</p>',
    images: [pictures(origin)('baking-class.svg')],
    image_ratio: 16 / 9,
    video_url: `<iframe title="Ночь в пекарне" width="560" height="315" src="${origin}/film"></iframe>`,
    button_text: 'Записаться',
    button_action: 'signup',
  };
}

function treat({ origin }: Origins): Article {
  return {
    id: 'treat',
    title: 'Угощение для читателей',
    summary: `${TREAT.points} бонусов каждому, кто сюда заглянул`,
    text: `<p>Вы читаете наш журнал, и нам приятно. Вот ${TREAT.points} бонусов, один раз и просто так.</p>`,
    images: [pictures(origin)('cookie.svg')],
    image_ratio: 4 / 3,
    button_text: 'Забрать бонусы',
    button_action: 'home_and_reload',
    button_script_action_id: TREAT.scriptId,
    button_element_code: 'journal-treat',
  };
}

/** As somebody writes it on a large screen: with the measures and styles of an office program. */
function pasted({ origin }: Origins): Article {
  const photo = pictures(origin)('table-window.svg');
  const prices = ['Будни', 'Выходные', 'Праздники', 'Выпускные', 'Свадьбы', 'Переговоры'];
  return {
    id: 'pasted',
    title: 'Банкеты',
    summary: 'Сколько стоит собраться у нас большой компанией',
    text: `<p class="MsoNormal" style="font-family: Calibri"><span style="font-size: 11pt">Накроем стол на 30 гостей.</span></p>
      <p><img alt="Стол у окна" src="${photo}" width="900" height="900"></p>
      <figure style="width: 800px"><img alt="Зал" src="${photo}" style="width: 800px; height: 800px"></figure>
      <table border="1" width="900"><tr>${prices.map((day) => `<th width="150">${day}</th>`).join('')}</tr>
        <tr>${prices.map((_, at) => `<td>${2 + at} 500 ₽</td>`).join('')}</tr></table>
      <p><iframe title="Наш зал" width="560" height="315" src="${origin}/film"></iframe></p>
      <video width="640" height="360" controls></video>`,
    images: [],
    image_ratio: 1,
  };
}

function atHand({ origin }: Origins): Article {
  return {
    id: 'at-hand',
    title: 'Всё под рукой',
    summary: 'Что ещё есть в нашем приложении',
    text: '<p>Заказы, бронь столика, подарки друзьям и рецепты собраны в боковом меню.</p>',
    images: [pictures(origin)('cappuccino.svg')],
    image_ratio: 4 / 3,
    button_text: 'Показать меню',
    button_action: 'menu',
  };
}
