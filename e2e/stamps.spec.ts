/*
 * Checks how stamp promotions among the blocks of the main page are shown. The stand replaces the
 * blocks, with a text between two promotions; the app is then opened as a guest, who gets no card,
 * and as a buyer, who gets one card for both.
 */
import { DEMO_PHONE } from '../platform/guests';
import { openApp } from './buyer';
import { expect, test } from './fixtures';

/**
 * A `max_value` of 6 is shown as a goal of 5. Without `counter_value` the card reads 0/5, with a
 * value of 2 it reads 2/5.
 */
const stamps = (title: string, counter_value?: object[]) => ({
  type: 'shtamps',
  title,
  shtamps_options: {
    promotion_title: title,
    promotion_description: `Правила: ${title}\nОдин штамп в день`,
    logo: 'coffee',
  },
  counter: { max_value: 6 },
  counter_value,
});

test('stamp promotions share a card in the place of the first, for those who collect', async ({
  page,
  stand,
}) => {
  const blocks = [
    stamps('Кофе'), // the server may leave out what was never collected
    { type: 'text', text_content: { text: 'Мы открылись' } },
    stamps('Пицца', [{ value: 2, sale_point_name: 'Баумана' }]),
  ];
  await stand.answer('main-page', { patch: { blocks } });
  await openApp(page);
  const text = page.getByText('Мы открылись');
  const card = page.getByRole('button', { name: /^Кофе Подробнее/ });
  await expect(text).toBeVisible();
  // The text was awaited first, so the blocks are drawn and the missing card is not merely late.
  await expect(card).toHaveCount(0);

  await openApp(page, { as: DEMO_PHONE });
  await expect(card).toContainText(/Кофе\s*0\/5\s*Пицца\s*2\/5/);
  // The joined card stands above the text, where the first promotion was.
  expect((await card.boundingBox())!.y).toBeLessThan((await text.boundingBox())!.y);

  await card.click();
  const promotions = page.locator('ion-modal').getByRole('listitem');
  // In the sheet the promotion with stamps comes first, although the blocks and the card begin
  // with the other.
  await expect(promotions).toHaveText([/Пицца/, /Кофе/]);
  await promotions.first().getByRole('button', { name: 'Подробнее' }).click();
  const rules = page.locator('ion-modal p', { hasText: 'Правила: Пицца' });
  // `innerText` keeps the line break as it is drawn, while `toHaveText` would treat it as a space.
  expect(await rules.innerText()).toBe('Правила: Пицца\nОдин штамп в день');
  await expect(page.getByText('Правила: Кофе')).toBeHidden();
});
