// `npm run webkit`, after a build and before a release: the places where Safari's engine has gone its own way.
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as pause } from 'node:timers/promises';
import { startPlatform } from '../../platform/app';
import { Stand } from '../fixtures';
import { openWebKit } from './browser';

/** One page that says "Menu". */
const PDF = `%PDF-1.4
1 0 obj <</Type/Catalog/Pages 2 0 R>> endobj
2 0 obj <</Type/Pages/Kids[3 0 R]/Count 1>> endobj
3 0 obj <</Type/Page/Parent 2 0 R/MediaBox[0 0 300 400]/Contents 4 0 R/Resources<</Font<</F 5 0 R>>>>>> endobj
4 0 obj <</Length 38>> stream
BT /F 48 Tf 80 200 Td (Menu) Tj ET    
endstream endobj
5 0 obj <</Type/Font/Subtype/Type1/BaseFont/Helvetica>> endobj
trailer <</Root 1 0 R>>`;

/** A button that has come to the place of the last tap takes no other one before the guest can have seen it. */
const LOOK_MS = 1500;

async function walk(): Promise<void> {
  // Any path gets the same PDF. Port 0 lets the system choose a free one, and the header lets a
  // page of another origin read the reply.
  const documents = createServer((_, reply) => {
    reply.writeHead(200, { 'Content-Type': 'application/pdf', 'Access-Control-Allow-Origin': '*' }).end(PDF);
  }).listen(0, '127.0.0.1');
  const platform = await startPlatform({ appFolder: 'dist/app/browser', control: true });
  const stand = new Stand(platform);
  const phone = await openWebKit();
  // A new hash changes the route without loading the page again, so the app keeps its state.
  const goTo = (page: string) => phone.run(`location.hash = '${page}'`);
  // The tick is printed after the step has succeeded. A failing step rejects the whole walk, and
  // those after it don't run, as they build on what it leaves behind, such as the login.
  const step = async (title: string, take: () => Promise<unknown>) => {
    await take();
    console.log(`✔ ${title}`);
  };

  // The server has an address once it listens; the awaits above have given it the time for that.
  const { port } = documents.address() as AddressInfo;
  const document = {
    action: 'url_internal',
    action_param: `http://127.0.0.1:${port}/menu.pdf`,
    title: 'PDF',
    icon: 'info',
  };
  // Both entries lead to the same address and differ in action and title, which is how the steps
  // below tell them apart. They are put into the menu before the app is opened.
  const site = { ...document, action: 'url_external', title: 'На сайт' };
  await stand.answer('main-menu', { patch: { side_menu: [document, site] } });

  await step('logs in', async () => {
    await phone.go(platform.origin);
    await phone.tap('Войти');
    await phone.tap('+7', 'input');
    await phone.type('9000000000');
    await phone.tap('', 'input[type=checkbox]');
    await phone.tap('Далее');
    await phone.sees('Код подтверждения');
    await phone.tap('', 'input');
    await phone.type('0000');
    await phone.tap('Войти');
    await phone.sees('Показать код');
  });
  await step('sees round stamps', () =>
    phone.until('A round stamp', async () => {
      // Round means here that the sides differ by less than a pixel: 64 by 64.4 passes, 64 by 66
      // does not. A width that is no number, such as auto, fails the first comparison, so the wait
      // goes on.
      const size = "const { width, height } = getComputedStyle(e, '::before')";
      return phone.run(`const e = document.querySelector('app-shtamp-glyph'); if (!e) return false;
        ${size}; return parseFloat(width) > 0 && Math.abs(parseFloat(width) - parseFloat(height)) < 1;`);
    }),
  );
  await step('reads a PDF', async () => {
    await phone.tap('Открыть меню');
    await phone.tap('PDF');
    // The label is the one word written in the PDF above, so an empty canvas doesn't pass for the
    // page.
    await phone.until('Its page', () =>
      phone.run(`return !!document.querySelector('canvas[aria-label="Menu"]')`),
    );
    await phone.tap('Назад');
  });
  await step("opens the brand's site in the tap on the menu", async () => {
    await phone.tap('Открыть меню');
    await phone.tap('На сайт');
    // The app's own window is the first. This second one is left open, which is why the last step
    // counts to three.
    await phone.until('Its window', async () => (await phone.windows()) === 2);
  });
  await step('orders for take-away', async () => {
    await goTo('/shop/product-list/coffee');
    await phone.tap('Добавить');
    await phone.tap('Самовывоз');
    await phone.tap('Выбрать адрес самовывоза');
    await phone.tap('Сдобрина на Пушкина');
    await phone.tap('Продолжить');
    await phone.tap('В корзину за');
    await phone.tap('Корзина');
    await phone.sees('Итого к оплате');
    await phone.tap('Оформить заказ');
    await phone.tap('Способ оплаты');
    await phone.tap('Наличными');
    await phone.tap('Продолжить');
    // A tap is sent once and not repeated. Sent too early, it would be dropped, and the wait for
    // the order below would run out.
    await pause(LOOK_MS);
    await phone.tap('Оформить заказ');
    // Asks the platform and not the screen. The count has to be exactly one, so an order placed
    // twice fails too.
    await phone.until('The order', async () => (await stand.calls('shop-place-order')).length === 1);
    await pause(LOOK_MS);
    await phone.tap('Закрыть', 'button.main'); // else the next start shows the order's number
    // Waits until the sheet has left the document, so that the next step doesn't load the page
    // while it is still closing.
    await phone.until('The end of its result', () =>
      phone.run("return !document.querySelector('ion-modal')"),
    );
  });
  await step("opens a network's page in the tap on its button", async () => {
    // The query makes this another address. With a change in the hash alone the browser would stay
    // in the loaded page and not start the app again.
    await phone.go(`${platform.origin}/?again#/social/earn_bonus_list`);
    await phone.tap('ВКонтакте');
    await phone.tap('Войти');
    await phone.until('Its window', async () => (await phone.windows()) === 3);
  });
}

// The servers and child processes would keep Node running, so the end is explicit. Leaving through
// exit also sets off the handler that ends the display and the driver, after a failure as well.
walk().then(
  () => process.exit(0),
  (error: unknown) => {
    console.error(error);
    process.exit(1);
  },
);
