/*
 * Leads a page to the journal, reviews, messages, recipes and bookings. Three builders make the
 * entries that differ only in address, title or expected words; the others are written out, some
 * of them starting from the helpers for the rating and booking sheets. A way ends by waiting for
 * content of its screen rather than for the address, since a page can be there before its data.
 * Answers of the server are changed before the step that asks for them.
 */
import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../../platform/guests';
import { celvaroBonusContent, vel9BonusContent } from '../../src/deployment/brand-categories';
import { openApp } from '../buyer';
import type { Screen } from './screen';
import { button, NEWCOMER, openFromMenu, see, tap, topSheet } from './taps';

/**
 * Opens a list by its address, with the brand in the query before the hash: `grid` gives
 * `?brand=celvaro#/content/list/` and the menu's id. `words` goes into the pattern unescaped, so
 * characters with a meaning in a regular expression need escaping by the caller. The button's name
 * must begin with them, but may go on.
 */
const category = (name: string, brand: string, id: string, words: string): Screen => ({
  name: `content/list ${name}`,
  async reach(page) {
    await openApp(page, { at: `?brand=${brand}#/content/list/${id}` });
    await button(page, new RegExp(`^${words}`)).waitFor();
  },
});

/**
 * Reaches an article as a sheet, by a tap in the journal. The words are sought in the top sheet
 * alone, so the same words elsewhere on the page would not end the wait too early.
 */
const article = (name: string, title: RegExp, words: string, at = ''): Screen => ({
  name: `ContentShowModal ${name}`,
  async reach(page) {
    await openFromMenu(page, 'Журнал', { at });
    await tap(page, title);
    await see(topSheet(page), words);
  },
});

/**
 * Opens an article as a page of its own by its address, without the journal, and so looks inside
 * `app-content-show` instead of a sheet.
 */
const articlePage = (name: string, at: string, words: string): Screen => ({
  name: `content/show ${name}`,
  async reach(page) {
    await openApp(page, { at });
    await see(page.locator('app-content-show'), words);
  },
});

async function openRating(page: Page): Promise<void> {
  await openFromMenu(page, 'Оставить отзыв');
  await see(topSheet(page), 'Сдобрина на Баумана');
}

async function openBooking(page: Page): Promise<void> {
  await openFromMenu(page, 'Столик и мастер-классы');
  await button(page, /Услуга/).waitFor();
}

export const CONTENT_SCREENS: Screen[] = [
  category('rows', '', 'journal', 'Ночь в пекарне'),
  {
    name: 'content/list small rows',
    async reach(page, stand) {
      await stand.answer('app-start', { patch: { shop_settings: { is_inverted_materials_list: true } } });
      await openFromMenu(page, 'Журнал');
      await see(page, 'Ночь в пекарне');
    },
  },
  category('grid', 'celvaro', celvaroBonusContent.idMenu, 'Завтраки'),
  category('tall grid', 'celvaro', celvaroBonusContent.idSubMenu.bar.to, 'Сырники'),
  category('tiles', 'vel9', vel9BonusContent.idSubMenu.profession_1.to, 'Сырники'),
  articlePage('links', '#/content/show/first-cafe', 'Маршрут'),
  articlePage('button', '#/content/show/treat', 'Забрать бонусы'),
  articlePage('rellisk', '?brand=rellisk#/content/show/treat', 'Вы читаете'),
  article('links', /Наше первое кафе/, 'Маршрут'),
  article('video', /Ночь в пекарне/, 'Записаться'),
  article('rellisk', /Угощение для читателей/, 'Вы читаете', '?brand=rellisk'),
  {
    name: 'DefaultContentModalComponent',
    async reach(page, stand) {
      const text = '<button class="button take-gift-celvaro">Подарок</button>';
      // Holds for one request, the one that opening the article makes. It puts the gift button
      // into the article's text; the tap on that button asks for `content-item` again and gets the
      // reply set further down.
      await stand.answer('content-item', { patch: { item: { text } }, times: 1 });
      await openFromMenu(page, 'Журнал', { at: '?brand=celvaro' });
      await tap(page, /Угощение для читателей/);
      await button(page, 'Подарок').waitFor();
      const item = {
        id: 'gift',
        title: 'Чизкейк за наш счёт',
        show_title: true,
        image_ratio: 2,
        images: [`${stand.origin}/pictures/cheesecake.svg`],
        button_text: 'Забрать',
        button_action: 'home',
      };
      // Set only after the button has appeared. Any earlier, this reply could have gone to the
      // article itself, and there would be no gift button to tap.
      await stand.answer('content-item', { reply: { success: true, item } });
      await tap(page, 'Подарок');
      await button(page, 'Забрать').waitFor();
    },
  },
  {
    name: 'feedback/list',
    async reach(page) {
      await openFromMenu(page, 'Мои отзывы');
      await see(page, 'Борщ как дома');
    },
  },
  {
    name: 'feedback/list empty',
    async reach(page) {
      await openFromMenu(page, 'Мои отзывы', { as: NEWCOMER });
      // A guest without reviews has no review text to wait for, so the component itself has to do
      // as the sign.
      await page.locator('app-feedback').waitFor();
    },
  },
  { name: 'FeedbackAddModal', reach: openRating },
  {
    name: 'FeedbackAddModal photos',
    async reach(page) {
      await openRating(page);
      await page.getByRole('radio', { name: '3 из 5' }).click();
      await page.getByRole('textbox', { name: 'Ваш отзыв' }).fill('Кофе остыл');
      // The file goes straight to the input, with no system dialog. Playwright resolves a relative
      // path against the working directory, so the tests must be started from the folder that
      // holds `platform`.
      await page.locator('#feedbackFileInput').setInputFiles('platform/brand/pictures/cappuccino.svg');
      await page.getByRole('img', { name: 'Фото 1' }).scrollIntoViewIfNeeded();
    },
  },
  {
    name: 'OrderListModal',
    async reach(page) {
      await openRating(page);
      await page.getByRole('radio', { name: 'Самовывоз' }).click();
      await tap(page, /^Заказ от/);
      // One button must hold both the order's number and its first dish. Another order with the
      // same dish does not match, nor does this one before its dishes are shown.
      await button(page, /A-1064.*1\. Сырники/).waitFor();
    },
  },
  {
    name: 'MessagesListModal',
    async reach(page) {
      await openFromMenu(page, 'Сообщения');
      await page.locator('app-message-item').first().waitFor();
    },
  },
  {
    name: 'MessagesListModal empty',
    async reach(page, stand) {
      await stand.answer('push-notification-list', { patch: { list: [] } });
      await openFromMenu(page, 'Сообщения');
      await button(page, 'Написать нам').waitFor();
    },
  },
  {
    name: 'AcceptNotificationsModalComponent',
    async reach(page, stand) {
      // Nothing is tapped on this way: the sheet comes up by itself once the app opens for a guest
      // who has refused messages, so the answer must be ready beforehand.
      await stand.answer('buyer-info', { patch: { is_refused_receive_messages: true } });
      await openApp(page, { as: DEMO_PHONE });
      await button(page, 'Разрешить уведомления').waitFor();
    },
  },
  {
    name: 'recipes/list',
    async reach(page) {
      await openFromMenu(page, 'Рецепты');
      await page.getByRole('img', { name: 'Рецепт 1' }).waitFor();
    },
  },
  {
    name: 'sign_up',
    async reach(page) {
      await openApp(page, { as: DEMO_PHONE, at: '#/sign_up' });
      await button(page, 'Записаться').waitFor();
    },
  },
  { name: 'SignupModal', reach: openBooking },
  {
    name: 'SignupServiceListModal',
    async reach(page) {
      await openBooking(page);
      await tap(page, /Услуга/);
      await button(page, /^Столик у окна/).waitFor();
    },
  },
  {
    name: 'DateWheelModal time',
    async reach(page) {
      await openBooking(page);
      await tap(page, /Время/);
      // Ionic adds `datetime-ready` once the picker is set up. The element alone can be on the
      // page earlier, with its wheels not yet in place.
      await page.locator('ion-datetime.datetime-ready').waitFor();
    },
  },
];
