import { Hono } from 'hono';
import { html, raw } from 'hono/html';
import { dateText } from './brand/dates';
import { page } from './plain-page';
import type { Env, Stand } from './stand';

const PAID = 2;
const HELD = 3;
const FAILED = 4;

/**
 * By the end of its number: a card whose bank asks for a code on a page of its own, one that is confirmed in an inner
 * frame and only held, and one whose page says nothing.
 */
const ASKS_FOR_CODE = '0002';
const CONFIRMED_INSIDE = '0003';
const SILENT = '0000';
/** The bank's page knows of the money at once, and the platform a while later. */
const LATE = '0001';
const LATE_MS = 5000;

const codePage = (number: string) =>
  page(
    'Подтверждение',
    html`<form method="post">
      <input type="hidden" name="number" value="${number}" />
      <label>Код из SMS <input name="code" inputmode="numeric" /></label>
      <button name="result" value="pay">Подтвердить</button>
      <button name="result" value="refuse" class="quiet">Отменить</button>
    </form>`,
  );

/** The bank's payment and card pages, and other sites that the app leads to: an origin of their own, as in real life. */
export function bank(stand: Stand): Hono<Env> {
  const app = new Hono<Env>();

  app.get('/pay/:id', (c) => {
    const payment = stand.memory.payments.get(c.req.param('id'));
    if (!payment) return c.notFound();
    return c.html(
      page(
        payment.title,
        html`<form method="post">
          <h1>${payment.title}</h1>
          ${payment.amount ? html`<p class="sum">${payment.amount} ₽</p>` : html`<p>Проверим карту и сохраним её.</p>`}
          <label>Номер карты <input name="number" value="2200 7000 0000 2024" inputmode="numeric" /></label>
          <div class="pair">
            <label>Срок <input value="12/30" inputmode="numeric" /></label>
            <label>Код <input value="123" inputmode="numeric" /></label>
          </div>
          <button name="result" value="pay">${payment.amount ? 'Оплатить' : 'Сохранить'}</button>
          <button name="result" value="refuse" class="quiet">Отказаться</button>
        </form>`,
      ),
    );
  });

  app.post('/pay/:id', async (c) => {
    const { memory } = stand;
    const payment = memory.payments.get(c.req.param('id'));
    if (!payment) return c.notFound();
    const { result, number, code } = await c.req.parseBody();
    const success = result === 'pay';
    const digits = String(number).replace(/\D/g, '');
    if (success && code === undefined && digits.endsWith(ASKS_FOR_CODE)) return c.html(codePage(digits));
    const isInside = digits.endsWith(CONFIRMED_INSIDE);
    const wasPaid = payment.status === PAID || payment.status === HELD;
    if (success && !wasPaid) {
      payment.paid({
        id: `card-${memory.nextNumber()}`,
        card_type: 'MIR',
        card_number: digits.replace(/^(\d{6})\d+(\d{4})$/, '$1******$2'),
        last_used_at: dateText(memory.now()),
        is_recurrent: true,
      });
    }
    const outcome = !success ? FAILED : isInside ? HELD : PAID;
    if (success && digits.endsWith(LATE)) setTimeout(() => (payment.status = outcome), LATE_MS).unref();
    else if (!wasPaid) payment.status = outcome;
    if (digits.endsWith(SILENT)) return c.html(page('Готово', html`<p>Операция завершена.</p>`));
    const answer = `/result/${success ? 'paid' : 'refused'}`;
    return isInside
      ? c.html(page('Подтверждение', html`<iframe title="Подтверждение" src="${answer}"></iframe>`))
      : c.redirect(answer, 303);
  });

  app.get('/result/:outcome', (c) => {
    const success = c.req.param('outcome') === 'paid';
    const message = JSON.stringify(
      success ? { success } : { success, error_description: 'Банк отклонил операцию' },
    );
    return c.html(
      page(
        'Готово',
        html`<p>${success ? 'Готово, возвращаемся в приложение…' : 'Операция отменена.'}</p>
          <script>
            top.postMessage(${raw(JSON.stringify(message))}, '*');
          </script>`,
      ),
    );
  });

  app.get('/partners', (c) =>
    c.html(
      page(
        'Партнёры',
        html`<h1>Партнёры</h1>
          <p>Цветы, книги и кино со скидкой.</p>`,
      ),
    ),
  );
  app.get('/social', (c) =>
    c.html(
      page(
        'Соцсеть',
        html`<h1>Сдобрина</h1>
          <p>Вы в гостях у нашей страницы.</p>`,
      ),
    ),
  );
  return app;
}
