import { content, type ContentLink } from '../brand/content';
import { addDays, dateText } from '../brand/dates';
import { allProducts, SHOWCASE_ID, type PictureAddress } from '../brand/products';
import { pictures, type Call, type Endpoints } from '../endpoint';
import { isProfileFilled, balance, type Guest } from '../guests';
import { levelName, spent, transitions } from '../loyalty';

const COUNTRIES = [
  { code: 'RU', name: 'Россия', phone_code: '7', flag: 'flag-ru.svg', mask: '+7 (***) ***-**-**' },
  { code: 'BY', name: 'Беларусь', phone_code: '375', flag: 'flag-by.svg', mask: '+375 (**) ***-**-**' },
  { code: 'KZ', name: 'Казахстан', phone_code: '7', flag: 'flag-kz.svg', mask: '+7 (***) ***-**-**' },
];
const COUNTER = ['roll', 'tart', 'lemonade', 'eclair', 'cookie'];
const BUTTONS = [
  { file: 'button-menu.svg', action_code: 'catalog', action_params: '' },
  { file: 'button-bakery.svg', action_code: 'shop_group', action_params: 'bakery' },
  { file: 'button-coffee.svg', action_code: 'shop_group', action_params: 'coffee' },
];
const STYLE = { marginVertical: 12, marginHorizontal: 16, borderWidthVertical: 0, borderWidthHorizontal: 0 };

export const mainPage: Endpoints = {
  'main-page': ({ origin, device, memory }: Call) => {
    const picture = pictures(origin);
    const { guest } = device;
    return {
      logo_raw: picture('logo.svg'),
      country_code: 'RU',
      countries: COUNTRIES.map(({ flag, ...country }) => ({ ...country, image_url: picture(flag) })),
      blocks: blocks(picture, guest, memory.now()),
      ...(guest ? aboutGuest(guest) : {}),
    };
  },
};

function aboutGuest(guest: Guest): object {
  const { profile } = guest;
  const total = balance(guest);
  return {
    name: profile.name,
    phone: profile.phone,
    group: levelName(guest),
    payment_amount: spent(guest),
    card: {
      balance_total: total,
      balance_accumulated: balance(guest, 'accumulated'),
      balance_action: balance(guest, 'action'),
      balance_present: balance(guest, 'present'),
      next_expire: nextExpiry(guest),
    },
    profile_filled: isProfileFilled(guest),
    fill_profile_message: 'Расскажите о себе, и мы поздравим вас с днём рождения',
    is_agreed_receive_electronic_receipt: profile.is_agreed_receive_electronic_receipt,
    client_group_transition_leftover: transitions(guest),
  };
}

function nextExpiry(guest: Guest): object | null {
  const dated = guest.points.flatMap(({ sum, expiresAt }) =>
    sum > 0 && expiresAt ? [{ sum, expiresAt }] : [],
  );
  const [next] = dated.sort((a, b) => a.expiresAt.getTime() - b.expiresAt.getTime());
  return next ? { balance: next.sum, expire_at: dateText(next.expiresAt) } : null;
}

function blocks(picture: PictureAddress, guest: Guest | undefined, now: Date): object[] {
  const { stampCard } = content.loyalty;
  return [
    {
      type: 'balance',
      id: 'balance',
      params: { balance_detailed: true, balance_generate_code: true, balance_card_payment_code: false },
    },
    {
      type: 'slider',
      id: 'promotions',
      style: STYLE,
      image_param: { width: 600, height: 360 },
      slider_options: {
        show_slider_mode: 'all',
        slides_per_view: '1',
        slides_offset: '18',
        space_between: '12',
        free_mode: true,
      },
      slider_content: content.promotions.map((promotion) => ({
        file: picture(promotion.picture),
        name: promotion.name,
        action_code: 'content_item',
        action_params: promotion.id,
        element_code: `promotion-${promotion.id}`,
      })),
    },
    {
      type: 'block_with_buttons',
      id: 'quick-buttons',
      style: { ...STYLE, marginHorizontal: 12 }, // the pictures have 4 px of air around them
      image_param: { width: 244, height: 256 },
      block_options: { one_row: true },
      block_content: BUTTONS.map((button) => ({
        ...button,
        file: picture(button.file),
        upper_block_product_showcase_id: SHOWCASE_ID,
        element_code: `quick-${button.action_params || button.action_code}`,
      })),
    },
    {
      type: 'shtamps',
      id: 'coffee-stamps',
      title: stampCard.name,
      element_code: 'coffee-stamps',
      hide_block_on_main: false,
      shtamps_options: {
        iconSize: 'medium',
        logo: 'coffee',
        surprise_logo: 'surprise1',
        promotion_title: stampCard.name,
        promotion_description: stampCard.description,
      },
      counter: { max_value: stampCard.stamps + 1 },
      counter_value: guest
        ? [
            {
              value: guest.stamps,
              sale_point_name: content.cafe.salePoints[0].name,
              expire_at: addDays(now, stampCard.liveDays).getTime(),
            },
          ]
        : [],
    },
    {
      type: 'slider',
      id: 'from-the-counter',
      style: STYLE,
      slider_options: {
        show_slider_mode: 'all',
        slides_per_view: '2',
        slides_offset: '50',
        space_between: '8',
        free_mode: true,
      },
      slider_content: [],
      cashbox_products: allProducts(picture)
        .filter(({ id }) => COUNTER.includes(id))
        .map(({ id, name, price, images_url, product_showcase_id }) => {
          return { id, name, price, images_url, product_showcase_id, element_code: `counter-${id}` };
        }),
    },
    {
      type: 'image_with_buttons',
      id: 'window-table',
      title: 'Столик у окна',
      element_code: 'window-table',
      image: picture('table-window.svg'),
      image_param: { width: 400, height: 300 },
      action: 'sale_point_list',
      button0: { title: 'Забронировать столик', action: 'signup', element_code: 'window-table-sign-up' },
      style: {
        ...STYLE,
        buttonHeight: 48,
        buttonInnerSpacing: 8,
        buttonOuterSpacing: 12,
        buttonBackgroundColor: '#2440a8',
        buttonTextColor: '#ffffff',
        buttonOpacity: 1,
      },
    },
    { type: 'widget', id: 'evening-bread', widget_hash: 'evening-bread', style: STYLE },
    {
      type: 'text',
      id: 'invite-friend',
      style: STYLE,
      text_content: {
        text: '<p><b>Позовите друга в «Сдобрину»</b><br>300 бонусов ему и 300 вам</p>',
        action_code: 'wexor_widget',
        action_params: 'invite-friend',
        element_code: 'invite-friend',
        upper_block_product_showcase_id: SHOWCASE_ID,
      },
    },
  ];
}

/** What a tap on a promotion or a message does. */
export function linkAction(link: ContentLink): { action: string; param: string } {
  if (link.category) return { action: 'shop_group', param: link.category };
  if (link.product) return { action: 'shop_product', param: link.product };
  if (link.service) return { action: 'signup', param: '' };
  if (link.action === 'review') return { action: 'give_feedback', param: '' };
  return { action: 'content_item', param: link.promotion ?? link.page ?? '' };
}
