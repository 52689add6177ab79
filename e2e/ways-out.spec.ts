import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../platform/guests';
import { openApp } from './buyer';
import { openWithCart } from './cart';
import { expect, type Stand, test } from './fixtures';
import { closeSheet, expectNoSheet, fromMenu, orderResult } from './steps';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).last();

/** Safari opens a new tab and shares only within the tap itself. */
test.beforeEach(({ page }) =>
  page.addInitScript(() => {
    const open = window.open.bind(window);
    let isInTap = false;
    const onTap = (tap: Event) => {
      if (!tap.isTrusted) return;
      isInTap = true;
      setTimeout(() => (isInTap = false));
    };
    addEventListener('click', onTap, { capture: true });
    window.open = (...to) => (isInTap ? open(...to) : null);
    navigator.share = async ({ text } = {}) => void (isInTap && (document.title = `shared: ${text}`));
  }),
);

/** What the server says of a tap that leads to the brand's site. */
const site = (stand: Stand, place: string) => ({
  action: 'url_external',
  param: `${stand.origin}/empty-plate.svg?${place}`,
});

/** Taps, and expects the site in a tab of its own. */
async function expectTab(page: Page, place: string, tap: () => Promise<void>): Promise<void> {
  const opened = page.waitForEvent('popup');
  await tap();
  const tab = await opened;
  await expect(tab).toHaveURL(new RegExp(`\\?${place}$`));
  expect(await tab.evaluate(() => window.opener), 'the site has no hold on the app').toBeNull();
  await tab.close();
}

test('links of menus, blocks and articles open in the tap', async ({ page, stand }) => {
  const link = (place: string) => {
    const { action, param } = site(stand, place);
    return { title: place, action, action_param: param, action_code: action, action_params: param };
  };
  const file = `${stand.origin}/empty-plate.svg`;
  await stand.answer('main-menu', { patch: { side_menu: [{ ...link('side-menu'), icon: 'info' }] } });
  await stand.answer('main-page', {
    patch: {
      blocks: [
        { type: 'text', text_content: { text: 'Слова', ...link('text') } },
        {
          type: 'text',
          text_content: {
            text: `<a href="${file}?inner">Ссылка</a>`,
            action_code: 'content_item',
            action_params: 'about',
          },
        },
        { type: 'block_with_buttons', block_content: [{ file, ...link('row') }] },
        {
          type: 'image_with_buttons',
          image: file,
          style: { height: 200 },
          ...link('picture'),
          button0: link('button'),
        },
        {
          type: 'slider',
          slider_options: { show_slider_mode: 'all' },
          slider_content: [{ file, name: 'slide', ...link('slide') }],
        },
      ],
    },
  });
  const { action, param } = site(stand, 'article');
  const item = {
    title: 'О нас',
    text: 'Печём',
    button_text: 'На сайт',
    button_action: action,
    button_action_param: param,
  };
  await stand.answer('content-item', { patch: { item } });
  await openApp(page, { as: DEMO_PHONE });
  await expectTab(page, 'text', () => page.getByText('Слова').click());
  await expectTab(page, 'inner', () => page.getByText('Ссылка').click());
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expectTab(page, 'row', () => button(page, 'Кнопка 1').click());
  await expectTab(page, 'picture', () => page.locator('.picture').click());
  await expectTab(page, 'button', () => button(page, 'button').click());
  await expectTab(page, 'slide', () => page.locator('.slider-image-wrapper').click());
  await expectTab(page, 'side-menu', () => fromMenu(page, 'side-menu'));
  await expect(page.locator('ion-menu')).toBeHidden();
  await page.evaluate(() => (location.hash = '/content/list/journal'));
  await button(page, /Наше первое кафе/).click();
  await expectTab(page, 'article', () => button(page, 'На сайт').click());
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await page.evaluate(() => (location.hash = '/invite_friend/code'));
  await button(page, 'Поделиться кодом').click();
  await expect(page).toHaveTitle(/^shared: /);
});

test('what comes too late for a tab leads the page itself away, and "back" brings back what was chosen', async ({
  page,
  stand,
}) => {
  await page.context().route('https://taxi.loyalty.example/**', (route) => route.fulfill({ body: 'Такси' }));
  await openWithCart(page, { syrniki: 2 });
  const count = page.getByRole('group', { name: 'Сырники' });
  await count.getByLabel('Больше').click();
  await page.evaluate(() => (location.hash = '/content/list/journal'));
  await button(page, /Наше первое кафе/).click();
  await button(page, 'Такси').click(); // the device looks for its place first
  await expect(page).toHaveURL(/\/route\?start-lat=55\.79&/);
  await page.goBack();
  await expect(page).toHaveURL(/content\/list\/journal/);

  const toSite = { type: 'link', link: site(stand, 'registered').param };
  const kvrButton = {
    id: '1',
    elementType: 'kvrButton',
    title: 'Стать гостем',
    label: 'Стать гостем',
    size: { width: 300, height: 60 },
  };
  const settings = {
    elementsProps: [{ ...kvrButton, kvrButtonActionRegistered: toSite, kvrButtonActionExists: toSite }],
  };
  await stand.answer('widgets', { reply: { widgetShowId: 'own', settings } });
  await stand.answer('widget-lead-unauthorized', { delay: 500 });
  await page.waitForFunction('window.ecom?.widget');
  await page.evaluate('ecom.widget.show("own")');
  await button(page, 'Стать гостем').click();
  await expect(page).toHaveURL(/\?registered$/);
  await page.goBack();

  await page.evaluate(() => (location.hash = '/shop/cart'));
  await expect(count).toHaveText('3');
});

test("links in a brand's texts can be seen, leave the app where it is, and keep inside the screen", async ({
  page,
  stand,
}) => {
  const link = (place: string) => `<a href="${site(stand, place).param}">${place}</a>`;
  const wide = `<table><tr>${'<td>ДолгоеСлово</td>'.repeat(9)}</tr></table>https://cafe.example/${'long'.repeat(40)}`;
  await stand.answer('app-start', {
    patch: {
      app_variables: {
        'agreement.content': `<p>${link('offer')}</p>${wide}`,
        'shop.order.sendButton.before.text': link('note'),
        'order.result.takeaway.text': link('thanks'),
      },
    },
  });
  const sale_point_list = [
    { id: 'pushkina', name: 'Сдобрина на Пушкина', short_description: `Вход со двора, ${link('way-in')}` },
    { id: 'baumana', name: 'Сдобрина на Баумана' },
  ];
  await stand.answer('self-sale-point-list', { patch: { sale_point_list } });
  const follow = async (place: string) => {
    const text = page.getByRole('link', { name: place });
    await expect.soft(text).toHaveCSS('text-decoration-line', 'underline');
    await expectTab(page, place, () => text.click());
  };

  await openApp(page);
  await button(page, 'Войти').click();
  const phone = page.getByRole('textbox', { name: 'Номер телефона' });
  await phone.fill('9000000000');
  await page.locator('app-agreement a').click();
  await follow('offer');
  const offer = page.locator('app-agreement-page');
  const hangsOver = (it: HTMLElement) => it.scrollWidth > it.clientWidth;
  expect(await offer.locator('ion-content').evaluate(hangsOver)).toBe(false);
  await offer.getByRole('button', { name: 'Закрыть' }).last().click();
  await expect(phone).toHaveValue(/000.?00.?00$/);

  await openWithCart(page, { syrniki: 1 }, { at: '#/shop/order' });
  await follow('note');
  await button(page, 'Выбрать адрес самовывоза').click();
  await follow('way-in');
  await page.getByText('Вход со двора').click({ position: { x: 5, y: 5 }, force: true }); // the button lies over it
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await button(page, 'Оформить заказ').click();
  await orderResult(page).waitFor();
  await follow('thanks');
});

test("a link in a sheet's text to a page of the app takes the sheet away", async ({ page, stand }) => {
  await stand.answer('status-data', {
    patch: {
      header_text: '<a href="#/promocode">Промокод</a>',
      chain_image_url: `${stand.origin}/empty-plate.svg`,
      additional_info_text: 'Ещё',
    },
  });
  await openApp(page, { as: DEMO_PHONE, at: '#/profile/view' });
  await page.locator('app-status-tile').getByRole('button').click();
  await page.getByRole('link', { name: 'Промокод' }).click();
  await expect(page).toHaveURL(/#\/promocode$/);
  await expectNoSheet(page);
});

test('whoever has gone back to the main page leaves with the next "back" of the browser', async ({
  page,
}) => {
  const goBack = async (screen: string) => {
    await page.locator(screen).getByRole('button', { name: 'Назад' }).click();
    await expect(page.locator(screen)).toHaveCount(0);
  };
  await openApp(page, { as: DEMO_PHONE });
  await page.getByRole('navigation').getByRole('button', { name: 'Меню' }).click();
  await page.locator('app-shop-category-list').getByRole('button', { name: 'Завтраки' }).click();
  await page
    .locator('app-shop-product-list')
    .getByRole('article')
    .first()
    .getByRole('button')
    .first()
    .click();
  await closeSheet(page);
  await goBack('app-shop-product-list');
  await goBack('app-shop-category-list');
  await expect(page).toHaveURL(/#\/main$/);
  await page.goBack();
  await expect(page).toHaveURL('about:blank');
});
