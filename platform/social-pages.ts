import type { Context, Hono } from 'hono';
import { html } from 'hono/html';
import { page } from './plain-page';
import type { Env, Stand } from './stand';

/** Where each network's login leads, when the guest allows it and when not. */
const LOGIN_RESULTS: Record<string, [string, string] | undefined> = {
  vkontakte: ['#code=demo-code', '#error=access_denied&error_description=denied'],
  odnoklassniki: ['#access_token=demo-access-token&expires_in=1800', '#error=access_denied'],
};

/** The social networks' pages. They lie on the app's own origin, since a browser lets it watch no other. */
export function addSocialPages(app: Hono<Env>, stand: Stand): void {
  const show = (c: Context, title: string, content: ReturnType<typeof html>) =>
    c.html(
      page(
        title,
        html`<h1>${title}</h1>
          ${content}`,
      ),
    );
  const way = (label: string, address: string, style = '') =>
    html`<form method="post" action="${address}"><button class="${style}">${label}</button></form>`;
  /** The platform's own pages, which know the buyer by the token in their address. */
  const forBuyer = (title: string, label: string, next: string) => (c: Context) =>
    stand.memory.device(c.req.query('token') ?? '').guest
      ? show(c, title, way(label, next))
      : c.text('Ошибка авторизации', 401);

  app.get('/social/login/:network', (c) => {
    const results = LOGIN_RESULTS[c.req.param('network')];
    if (!results) return c.notFound();
    const [allowed, refused] = results.map((result) => `/social/done${result}`);
    return show(c, 'Вход в соцсеть', html`${way('Разрешить', allowed)} ${way('Отказать', refused, 'quiet')}`);
  });
  app.get('/social/wall', (c) => show(c, 'Новая запись', way('Поделиться', '/social/wall', 'button-pro')));
  app.post('/social/wall', (c) =>
    show(
      c,
      'Опубликовано',
      html`<button class="js-confirm-widget-cancel" onclick="window.close()">Закрыть</button>`,
    ),
  );
  app.get(
    '/api/social-facebook-group-join',
    forBuyer('Сдобрина', 'Нравится', '/social/close_popup.php?reload=1'),
  );
  app.get('/api/social-facebook-post', forBuyer('Новая запись', 'Поделиться', '/social/dialog/share/submit'));
  app.post('/social/*', (c) => show(c, 'Готово', html`<p>Возвращаемся в приложение…</p>`));
}
