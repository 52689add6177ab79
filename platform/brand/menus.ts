import type { PictureAddress } from './products';

interface MenuItem {
  action: string;
  action_param?: string;
  title: string;
  icon: string;
  element_code: string;
  is_unusual_icon?: boolean;
  unusual_img?: string;
  unusual_border_width?: number;
  unusual_border_color?: string;
  unusual_border_radius?: number;
}

export const sideMenu: MenuItem[] = [
  { action: 'catalog', title: 'Меню', icon: 'catalogue', element_code: 'side-menu-catalog' },
  { action: 'purchase_history', title: 'Мои заказы', icon: 'bag', element_code: 'side-menu-orders' },
  { action: 'sale_point_list', title: 'Кафе рядом', icon: 'placeholder', element_code: 'side-menu-places' },
  { action: 'register_desk', title: 'Заказать за столиком', icon: 'qr_2', element_code: 'side-menu-table' },
  { action: 'call_waiter', title: 'Позвать официанта', icon: 'hello', element_code: 'side-menu-waiter' },
  { action: 'signup', title: 'Столик и мастер-классы', icon: 'date', element_code: 'side-menu-sign-up' },
  { action: 'present_bonus', title: 'Подарить бонусы', icon: 'gift', element_code: 'side-menu-present' },
  {
    action: 'invite_friend_code',
    title: 'Пригласить друга',
    icon: 'add-user',
    element_code: 'side-menu-invite',
  },
  { action: 'promocode', title: 'Промокод', icon: 'promokod', element_code: 'side-menu-promo-code' },
  { action: 'give_feedback', title: 'Оставить отзыв', icon: 'comment-1', element_code: 'side-menu-feedback' },
  { action: 'kiosk_recipes', title: 'Рецепты', icon: 'cook_1', element_code: 'side-menu-recipes' },
  { action: 'social_list', title: 'Мы в соцсетях', icon: 'share', element_code: 'side-menu-social' },
  {
    action: 'content_item',
    action_param: 'about',
    title: 'О нас',
    icon: 'info',
    element_code: 'side-menu-about',
  },
  {
    action: 'content_category',
    action_param: 'journal',
    title: 'Журнал',
    icon: 'newspaper',
    element_code: 'side-menu-journal',
  },
  {
    action: 'content_category',
    action_param: 'promotions',
    title: 'Акции',
    icon: 'promo',
    element_code: 'side-menu-promotions',
  },
  { action: 'cross', title: 'Наши соседи', icon: 'restaurant', element_code: 'side-menu-partners' },
  { action: 'social_earn_bonus', title: 'Заработать бонусы', icon: 'like', element_code: 'side-menu-earn' },
  { action: 'feedback', title: 'Мои отзывы', icon: 'star', element_code: 'side-menu-ratings' },
  { action: 'messages', title: 'Сообщения', icon: 'email', element_code: 'side-menu-messages' },
];

export function bottomMenu(picture: PictureAddress): MenuItem[] {
  return [
    { action: 'home', title: 'Главная', icon: 'home', element_code: 'tab-home' },
    { action: 'catalog', title: 'Меню', icon: 'dinner', element_code: 'tab-catalog' },
    {
      action: 'ident_code',
      title: 'Код',
      icon: 'qr_2',
      element_code: 'tab-code',
      is_unusual_icon: true,
      unusual_img: picture('tab-code.svg'),
      unusual_border_width: 2,
      unusual_border_color: '#2440a8',
      unusual_border_radius: 26,
    },
    // At a table the catalogue has no cart button: there this tab leads to the order.
    { action: 'cart', title: 'Корзина', icon: 'cart', element_code: 'tab-cart' },
    { action: 'profile', title: 'Профиль', icon: 'profile', element_code: 'tab-profile' },
  ];
}
