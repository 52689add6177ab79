/** Names under which the start, an order and each section are reported; sections are keyed by their address. */
export const METRICA_EVENTS = {
  start: 'Запуск',
  order_has_created: 'Покупка (заказ сформирован)',
  '/main': 'Раздел - Главная страница',
  '/profile/view': 'Раздел - Просмотр профиля',
  '/profile/view#info': 'Раздел - Редактирование профиля',
  '/invite_friend/code': 'Раздел - Пригласи друга (код)',
  '/sale_point/list': 'Раздел - Список торговых точек',
  '/sale_point/list?openList=true': 'Раздел - Список торговых точек',
  '/purchase/list': 'Раздел - Список покупок',
  '/social/list': 'Раздел - Мы в соцсетях',
  '/message/list': 'Раздел - Список сообщений',
  '/feedback/list': 'Раздел - Список отзывов',
  '/shop/category-list': 'Раздел - Список категорий',
  '/social/earn_bonus_list': 'Раздел - Заработай бонусы',
  '/shop/cart': 'Раздел - Корзина',
  '/shop/order': 'Раздел - Оформление заказа',
  '/present_bonus': 'Раздел - Подарить бонусы',
} as const;

type KnownEvents = typeof METRICA_EVENTS;

/** Any address may be looked up; most have no name. */
export type MetricaEvents = KnownEvents & Readonly<Record<string, string | undefined>>;
