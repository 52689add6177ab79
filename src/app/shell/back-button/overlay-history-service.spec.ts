/*
 * Runs the browser's real history against `OverlayHistoryService` and the router, to check what a
 * step back closes or opens. Each test starts on /cart, with /shop and /main before it, and opens
 * fake sheets: plain elements that send the events the service listens for. `open` holds the names
 * of those not yet closed, and `back()` returns the router's address followed by these names, so
 * one comparison shows both the page and what lies over it. The browser's steps end later than the
 * calls that start them, so the tests count `popstate` events and wait until no more arrive.
 */
import { BrowserPlatformLocation, PlatformLocation } from '@angular/common';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { NavController } from '../../core/kit';
import { ModalCtrlService } from '../../core/modals';
import { provideAreas } from '../routes/provide-areas';
import { SHOP } from '../start/shop';
import { OverlayHistoryService } from './overlay-history-service';

@Component({ template: '' })
class Page {}

describe('"back" in a browser', () => {
  let router: Router;
  let open: string[];
  /** Whether the order page opens: it may ask first. */
  let mayEnter: () => Promise<boolean>;
  const shop = { isMultiCity: true, cityId: 'kazan' as string | null };

  /** As the kit does it. */
  function openSheet(name: string, mayClose = () => true, kind = 'ion-modal') {
    const sheet = document.body.appendChild(document.createElement(kind));
    // The service listens on the document, so the events have to bubble, and the closing one must
    // go out before the sheet is removed.
    const tell = (event: string) => sheet.dispatchEvent(new Event(event, { bubbles: true }));
    const dismiss = async () => {
      // A refusal sends no event and leaves the element in place, so the service still counts the
      // sheet as open.
      if (!mayClose()) return false;
      tell('ionModalWillDismiss');
      sheet.remove();
      open = open.filter((other) => other !== name);
      return true;
    };
    // The name goes in first: while it handles the event, the service asks `getTopName()`, which
    // reads the last name here, to tell the city sheet from others.
    open.push(name);
    tell('ionModalWillPresent');
    return Object.assign(sheet, { dismiss });
  }
  let steps = 0;
  const countStep = () => steps++;
  /** One step of the browser may lead to another, and each is late on a busy machine. */
  async function rest() {
    // Starting from -1 makes it wait at least once. It ends after 150 ms without a new step.
    for (let before = -1; before !== steps;) {
      before = steps;
      await new Promise((resolve) => setTimeout(resolve, 150));
    }
  }
  async function back() {
    await rest();
    // Read only after the rest, so that a late step of an earlier action is not taken for this
    // one.
    const before = steps;
    history.back();
    await vi.waitUntil(() => steps > before);
    await rest();
    return [router.url, ...open];
  }

  beforeEach(async () => {
    addEventListener('popstate', countStep, { capture: true }); // before the service, which keeps steps to itself
    open = [];
    shop.cityId = 'kazan';
    mayEnter = async () => true;
    const pages = ['main', 'shop', 'cart', 'order'].map((path) => ({
      path,
      component: Page,
      canActivate: path === 'order' ? [() => mayEnter()] : [],
    }));
    // With `BrowserPlatformLocation` the router reads and writes the same history that
    // `history.back()` moves through.
    TestBed.configureTestingModule({
      providers: [
        provideAreas([{ pages }]),
        { provide: SHOP, useValue: shop },
        {
          provide: ModalCtrlService,
          useValue: { getTopName: () => (open.at(-1) === 'cities' ? 'CitiesListPage' : 'LoginPage') },
        },
        { provide: PlatformLocation, useClass: BrowserPlatformLocation },
      ],
    });
    await RouterTestingHarness.create();
    router = TestBed.inject(Router);
    // `enable()` calls `inject()` itself, so it needs an injection context.
    TestBed.runInInjectionContext(() => TestBed.inject(OverlayHistoryService).enable());
    // No initial navigation runs here, which would otherwise make the router listen for
    // `popstate`.
    router.setUpLocationChangeListener();
    for (const page of ['/main', '/shop', '/cart']) await router.navigateByUrl(page);
  });

  afterEach(() => removeEventListener('popstate', countStep, { capture: true }));

  it('closes what is on top, and turns the page only when nothing is open', async () => {
    openSheet('product');
    await rest();
    openSheet('modifiers');
    expect(await back()).toEqual(['/cart', 'product']);
    expect(await back()).toEqual(['/cart']);
    expect(await back()).toEqual(['/shop']);
  });

  it('takes the sheets along when a long press leads to an earlier page', async () => {
    openSheet('product');
    await rest();
    openSheet('modifiers');
    await rest();
    // Five entries exist: /main, /shop, /cart and one for each sheet, at depths 1 and 2. Four
    // steps back from the fifth reach /main. That is another page, so the service dismisses both
    // sheets and lets the router follow.
    history.go(-4);
    await vi.waitUntil(() => router.url === '/main');
    await rest();
    expect(open).toEqual([]);
  });

  it('leads to the page before also after a sheet has closed by itself, and when the app has gone on from it', async () => {
    // The closed sheet leaves its entry at depth 1. The step back from it arrives at /cart with
    // nothing to close, so the service goes one further, to /shop.
    await openSheet('address').dismiss();
    expect(await back()).toEqual(['/shop']);

    await router.navigateByUrl('/cart');
    void openSheet('place').dismiss();
    await router.navigateByUrl('/order');
    expect(await back()).toEqual(['/cart']);

    const sheet = openSheet('login');
    // The login is still open, so /order gets an entry of its own and another at depth 1 for the
    // sheet. Once that is closed, "back" passes over both to /cart.
    await router.navigateByUrl('/order'); // and closes only then
    await sheet.dismiss();
    expect(await back()).toEqual(['/cart']);
    expect(await back()).toEqual(['/shop']);
  });

  it('leads to the page that has taken the place of another one, not to that one', async () => {
    await openSheet('place').dismiss();
    // /order is written into the spent entry, which keeps the page number of /cart. /main then
    // takes that entry over. On the way back the service finds /order as the latest address for
    // that number, and puts it into the old entry of /cart.
    await router.navigateByUrl('/order', { replaceUrl: true });
    await router.navigateByUrl('/main');
    expect(await back()).toEqual(['/order']);
    expect(await back()).toEqual(['/shop']);
  });

  it('leaves no trace of pages from which the guest has gone back in the app, but "forward" finds them', async () => {
    await openSheet('place').dismiss();
    void router.navigateByUrl('/shop', { replaceUrl: true });
    await router.navigateByUrl('/main', { replaceUrl: true }); // the browser is still on its way to the shop
    await router.navigateByUrl('/order');
    expect(await back()).toEqual(['/main']);

    await router.navigateByUrl('/cart');
    await router.navigateByUrl('/shop');
    await router.navigateByUrl('/main', { replaceUrl: true });
    // /main lies two entries back, behind /cart, and the browser looks for it step by step. The
    // navigation can end before the address is written there, so the test waits for that.
    await TestBed.inject(NavController).returned();
    expect(location.hash).toBe('#/main');
    history.forward();
    await vi.waitUntil(() => router.url === '/cart');
    expect(await back()).toEqual(['/main']);
  });

  it('neither closes nor leaves a sheet that may not be closed', async () => {
    let isPaying = true;
    openSheet('payment', () => !isPaying);
    // The browser has already left the sheet's entry when `dismiss()` returns false. The service
    // then adds the entry again, so the next "back" has something to step from.
    expect(await back()).toEqual(['/cart', 'payment']);
    isPaying = false;
    expect(await back()).toEqual(['/cart']);
  });

  it('closes what a page asks for before it opens; else that is no step of its own', async () => {
    const ask = async () => {
      let sheet!: ReturnType<typeof openSheet>;
      let goOn!: (opens: boolean) => void;
      mayEnter = () => {
        sheet = openSheet('login');
        return new Promise((resolve) => (goOn = resolve));
      };
      const navigation = router.navigateByUrl('/order');
      await vi.waitUntil(() => open.length);
      // The navigation is handed out only together with the answer: awaited before the guard has
      // one, it would never settle.
      return { sheet, answer: (opens: boolean) => (goOn(opens), navigation) };
    };
    const left = await ask();
    expect(await back()).toEqual(['/cart']);
    await left.answer(false);

    // This login leaves its entry at depth 1. The next login uses it again, and /order finally
    // takes it over, so one step leads from there to /cart.
    const declined = await ask();
    await declined.sheet.dismiss();
    await declined.answer(false);

    const given = await ask();
    await given.sheet.dismiss();
    await given.answer(true);
    expect(router.url).toBe('/order');
    expect(await back()).toEqual(['/cart']);
    expect(await back()).toEqual(['/shop']);
  });

  it('lets a guest leave who does not want to choose a city', async () => {
    shop.cityId = null;
    // Without a chosen city this sheet gets no entry, while the login and the alert get depths 1
    // and 2. Two steps back close those, and the third leaves for /shop with the city sheet still
    // open.
    openSheet('cities');
    openSheet('login');
    openSheet('alert', () => true, 'ion-alert');
    expect(await back()).toEqual(['/cart', 'cities', 'login']);
    expect(await back()).toEqual(['/cart', 'cities']);
    expect(await back()).toEqual(['/shop', 'cities']);
  });
});
