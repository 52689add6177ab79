/*
 * Lists the screens around bonuses: purchases, tasks, presents, the promo code, inviting a friend,
 * social networks and giving bonuses away. They are mostly reached through the side menu or the
 * profile, as a guest would go. `openPurchases`, `openTasks` and `openPresents` are screens in
 * their own right and also the first step to the sheets behind them. Each ends when a known item
 * is on the page, so the next tap has something to hit.
 */
import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../../platform/guests';
import { openApp } from '../buyer';
import { IPHONE } from '../fixtures';
import type { Screen } from './screen';
import { button, NEWCOMER, openFromMenu, openProfile, see, tap, topSheet } from './taps';

/**
 * The purchase with 7215 in its name marks the list as loaded, and 'PurchaseShowModal' taps that
 * same one.
 */
async function openPurchases(page: Page): Promise<void> {
  await openFromMenu(page, 'Мои заказы');
  await button(page, /7215/).waitFor();
}

async function openTasks(page: Page): Promise<void> {
  await openFromMenu(page, 'Заработать бонусы');
  await button(page, 'ВКонтакте').waitFor();
}

async function openPresents(page: Page): Promise<void> {
  await openProfile(page);
  // The name must start with a single digit and a space: '3 Подарки' matches, '12 Подарки' does
  // not.
  await tap(page, /^\d Подарки/);
  await button(page, /Пончик/).waitFor();
}

export const REWARDS_SCREENS: Screen[] = [
  { name: 'purchase/list', reach: openPurchases },
  {
    name: 'purchase/list empty',
    async reach(page) {
      await openFromMenu(page, 'Мои заказы', { as: NEWCOMER });
      // A newcomer has no purchase to wait for, so the list's own tag is the sign. `openPurchases`
      // would wait here in vain for its button.
      await page.locator('app-purchase-list').waitFor();
    },
  },
  {
    name: 'PurchaseShowModal',
    async reach(page) {
      await openPurchases(page);
      await tap(page, /7215/);
      await see(topSheet(page), 'Баумана');
    },
  },
  {
    name: 'present_bonus',
    async reach(page) {
      await openFromMenu(page, 'Подарить бонусы');
      await page.getByRole('textbox', { name: 'Введите имя или номер телефона' }).waitFor();
    },
  },
  {
    name: 'present_bonus friend',
    async reach(page) {
      await openFromMenu(page, 'Подарить бонусы');
      // The number is typed in full and nothing is sent: the screen is the form with both boxes
      // filled.
      await page.getByRole('textbox', { name: 'Введите имя или номер телефона' }).fill('89000000001');
      await page.getByRole('textbox', { name: 'Введите количество бонусов' }).fill('150');
    },
  },
  {
    name: 'present_bonus contacts',
    device: IPHONE,
    async reach(page) {
      // The index ends each number, so the three contacts get 30, 31 and 32 as their last digits.
      // The long second name shows how a row copes with one that may not fit.
      const contacts = ['Олег', 'Анна Константиновна Преображенская', 'Тимур'].map((display, n) => ({
        name: { display },
        phones: [{ number: `8 900 555-44-3${n}` }],
      }));
      // Keyed by plugin, then by method: `getContacts` of `Contacts` answers with this object. It
      // goes in with `openApp`, so the answer is ready before the page asks for it.
      const answers = { Contacts: { getContacts: { contacts } } };
      await openApp(page, { as: DEMO_PHONE, at: '#/present_bonus', phone: 'ios', answers });
      await button(page, /^Олег/).waitFor();
    },
  },
  {
    name: 'promocode',
    async reach(page) {
      await openFromMenu(page, 'Промокод');
      await button(page, 'Применить').waitFor();
    },
  },
  {
    name: 'invite_friend/code',
    async reach(page) {
      await openFromMenu(page, 'Пригласить друга');
      // Allows white space before the code, then wants 'ДРУГ' and at least one digit, so a code
      // without its number does not end the wait.
      await see(page, /^\s*ДРУГ\d+/);
    },
  },
  {
    name: 'social/list',
    async reach(page) {
      await openFromMenu(page, 'Мы в соцсетях');
      await button(page, /^Телеграм/).waitFor();
    },
  },
  { name: 'social/earn_bonus_list', reach: openTasks },
  {
    name: 'social/earn_bonus_item group',
    async reach(page) {
      await openTasks(page);
      // More than one button may have this word in its name, and a plain click on several matches
      // would throw; `first` settles which one is meant.
      await page.getByRole('button', { name: 'ВКонтакте' }).first().click();
      await button(page, 'Получить').waitFor();
    },
  },
  {
    name: 'social/earn_bonus_item post',
    async reach(page) {
      await openTasks(page);
      await tap(page, 'Одноклассники');
      await button(page, 'Разместить').waitFor();
    },
  },
  {
    name: 'ProfileBonusModalComponent',
    async reach(page) {
      await openProfile(page);
      // Anchored at both ends: 'Бонусы 1240' matches, while a longer name that merely begins so
      // does not.
      await tap(page, /^Бонусы \d+$/);
      await topSheet(page).getByRole('article').first().waitFor();
    },
  },
  { name: 'ProfilePresentModal', reach: openPresents },
  {
    name: 'ProfilePresentItemModal cart',
    async reach(page) {
      await openPresents(page);
      await tap(page, /Пончик/);
      await button(page, 'В корзину').waitFor();
    },
  },
  {
    name: 'ProfilePresentItemModal till',
    async reach(page) {
      await openPresents(page);
      // The two kinds of present differ in the button that ends the wait: 'В корзину' for the one
      // above, 'см. адреса' for this one.
      await tap(page, /эклер/i);
      await button(page, 'см. адреса').waitFor();
    },
  },
];
