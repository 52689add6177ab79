import type { Hono } from 'hono';
import { html } from 'hono/html';
import { content } from './brand/content';
import { scaledPicture } from './pictures';
import type { Env } from './stand';

/** What the café's contents show beside plain pictures: a video player, and the recipes' cards. */
export function addJournalMedia(app: Hono<Env>): void {
  app.get('/film', (c) =>
    c.html(
      html`<!doctype html>
        <html lang="ru">
          <title>Ночь в пекарне</title>
          <style>
            body {
              margin: 0;
              background: #182d80;
            }
            img {
              display: block;
              height: 100vh;
              margin: auto;
              animation: rise 4s ease-in-out infinite alternate;
            }
            @keyframes rise {
              from {
                scale: 0.5;
              }
            }
          </style>
          <img alt="Хлеб поднимается" src="/images/400x400/loaf.svg" />
        </html>`,
    ),
  );

  app.get('/recipe-cards/:id', async (c) => {
    const recipe = content.recipes.find(({ id }) => id === c.req.param('id'));
    if (!recipe) return c.notFound();
    const { type, data } = await scaledPicture('400x400', recipe.picture);
    const lines = recipe.ingredients.map(
      (line, at) => html`<text x="24" y="${132 + at * 26}">${line}</text>`,
    );
    const card = await html`<svg
      xmlns="http://www.w3.org/2000/svg"
      width="480"
      height="400"
      viewBox="0 0 480 400"
      font-family="sans-serif"
      font-size="18"
      fill="#1d1b1a"
    >
      <rect width="480" height="400" fill="#fcedc5" />
      <image href="data:${type};base64,${data.toString('base64')}" x="310" y="76" width="160" height="160" />
      <text x="24" y="52" font-size="21" font-weight="bold">${recipe.title}</text>
      <text x="24" y="84">${recipe.minutes} минут, порций: ${recipe.portions}</text>
      ${lines}
    </svg>`;
    return c.body(String(card), 200, { 'Content-Type': 'image/svg+xml; charset=utf-8' });
  });
}
