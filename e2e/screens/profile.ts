/*
 * Builds the screens of the profile: its first view, its sections, the status sheet, the empty
 * sections of a newcomer and the question before logging out. `profileScreens` makes the set for
 * one brand and is exported, so that other lists can take it with a brand; here it is spread once
 * with none. The shared helpers open the profile or a section, and each section is then known by a
 * word from its content.
 */
import type { Screen } from './screen';
import { button, NEWCOMER, openProfile, openProfileSection, see, tap } from './taps';

/** The profile of a brand, or the usual one, with its sections and its sheet. */
export function profileScreens(brand = ''): Screen[] {
  // `trim` drops the space that an empty brand leaves: 'info' gives 'profile/view info', and with
  // a brand 'x' it gives 'profile/view info x'. The tab is a pattern that ignores case, so it can
  // match differently worded tabs.
  const section = (name: string, tab: RegExp, words: string): Screen => ({
    name: `profile/view ${name} ${brand}`.trim(),
    async reach(page) {
      await openProfileSection(page, tab, { brand });
      await see(page, words);
    },
  });
  return [
    { name: `profile/view ${brand}`.trim(), reach: (page) => openProfile(page, { brand }) },
    section('info', /данные/i, 'Фамилия'),
    section('addresses', /адреса/i, 'Чистопольская'),
    section('cards', /карты/i, '4417'),
    section('history', /заказ/i, 'Капучино'),
    {
      name: `ProfileStatusModal ${brand}`.trim(),
      async reach(page) {
        await openProfile(page, { brand });
        await page.locator('app-status-tile').getByRole('button').click();
        await page.locator('app-profile-status-modal').waitFor();
      },
    },
  ];
}

/**
 * A newcomer has nothing saved, so `words` matches the text shown in place of the list. Waiting
 * for it tells an empty section from one that is still loading.
 */
const emptySection = (name: string, tab: string, words: RegExp): Screen => ({
  name: `profile/view ${name} empty`,
  async reach(page) {
    await openProfileSection(page, tab, { as: NEWCOMER });
    await see(page, words);
  },
});

export const PROFILE_SCREENS: Screen[] = [
  ...profileScreens(),
  { name: 'profile/view newcomer', reach: (page) => openProfile(page, { as: NEWCOMER }) },
  {
    name: 'profile/view info end',
    async reach(page) {
      await openProfileSection(page, 'Мои данные');
      // Scrolls only when the button is out of view, and waits for the button to be there first.
      await button(page, 'удалить учетную запись').scrollIntoViewIfNeeded();
    },
  },
  emptySection('addresses', 'Мои адреса', /не добавляли/),
  emptySection('cards', 'Мои карты', /не добавляли/),
  emptySection('history', 'История заказов', /пока не было/),
  {
    name: 'profile/view logout',
    async reach(page) {
      await openProfile(page);
      await tap(page, 'Выйти');
      await see(page, 'Выйти из приложения?');
    },
  },
];
