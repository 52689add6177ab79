import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { EcomPageObject, WidgetPageInterface } from './page-object';

const FADE = {
  appearance: 'fade',
  appearanceDuration: 300,
  disappearance: 'fade',
  disappearanceDuration: 300,
};
const SHOW = 'ecom_popup_show';
const CLOSE = 'ecom_popup_close';
const SUBMIT = 'ecom_popup_submit';
const CLICK = 'ecom_popup_button_click';
const required = { use: true, message: 'Заполните' };

/** what the widget service has, by hash */
let widgets: Record<string, object>;
let requests: [address: string, body: unknown][];
let reports: [name: string, payload: { widget_meta: object; widget_data?: object[] }][];
let answer: (address: string) => object;
let ecom: WidgetPageInterface;

beforeEach(async () => {
  vi.useFakeTimers({ now: 1_000_000 });
  vi.resetModules();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  document.body.innerHTML = '<div id="place"></div>';
  widgets = {};
  requests = [];
  reports = [];
  let shows = 0;
  answer = (address) =>
    address.endsWith('/register')
      ? { widgetShowId: `show-${++shows}` }
      : { settings: widgets[address.split('/').at(-1) as string] };
  vi.stubGlobal('fetch', async (address: string, init?: RequestInit) => {
    requests.push([address.replace(/.*example/, ''), init?.body && JSON.parse(String(init.body))]);
    return new Response(JSON.stringify(answer(address)));
  });
  const page: EcomPageObject = {
    processEvent: (name, payload) => reports.push([name, payload as (typeof reports)[0][1]]),
    getSessionKey: () => 'session',
  };
  vi.stubGlobal('ecom', page);
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe = () => undefined;
    },
  );
  await import('./main');
  ecom = page.widget as WidgetPageInterface;
});

const pass = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);
const names = () => reports.map(([name]) => name);
const popups = () => document.querySelector('wexor-widget')?.shadowRoot as ShadowRoot;
const element = (id: string) => popups().querySelector<HTMLElement>(`[id="d2lkz2v0-${id}"]`) as HTMLElement;
const isSeen = (id: string) =>
  element(id)?.closest<HTMLElement>('.d2lkz2v0-widget__wrapper')?.style.display === 'block';
const button = (id: string, buttonAction: object, more = {}) => ({
  id,
  elementType: 'button',
  label: id,
  buttonAction,
  ...more,
});

/** Settings of a widget; the elements of a second page follow those of the first. */
function settings(first: object[], second?: object[]): object {
  const on = (pageId: string, elements: object[]) => elements.map((props) => ({ ...props, pageId }));
  if (!second) return { animation: FADE, elementsProps: first };
  const pages = [{ id: 'first' }, { id: 'second' }];
  return { animation: FADE, pages, elementsProps: [...on('first', first), ...on('second', second)] };
}

async function show(widget: object, ...more: unknown[]): Promise<void> {
  widgets['w'] = widget;
  ecom.show('w', 'a-show', ...(more as []));
  await pass(1000);
}

describe('a popup', () => {
  const cancel = settings([button('1', { type: 'cancel' })]);

  it('is registered, shown once, and comes again more than two seconds after its close', async () => {
    widgets['w'] = cancel;
    ecom.show('w');
    ecom.show('w'); // on its way, though not to be seen yet
    await pass(500);
    expect(requests).toEqual([
      ['/widgets/register', { widgetHash: 'w', widgetShowId: null, sessionKey: 'session' }],
      ['/widgets/w', undefined],
    ]);
    ecom.show('w');
    ecom.close('w', null); // another one, if there were one
    await pass(300);
    expect(isSeen('1')).toBe(true);
    ecom.close('w', 'show-1');
    await pass(300);
    expect(reports).toEqual(
      [SHOW, CLOSE].map((name) => [name, { widget_meta: { widget_show_id: 'show-1' } }]),
    );
    await pass(2000);
    ecom.show('w');
    await pass(1);
    expect(requests).toHaveLength(2);
    ecom.show('w');
    await pass(500);
    expect(names()).toEqual([SHOW, CLOSE, SHOW]);
  });

  it('that is closed while it appears was never shown, and may come at once', async () => {
    widgets['w'] = cancel;
    ecom.show('w', 'a-show');
    await pass(100);
    ecom.close('w', 'a-show');
    await pass(100);
    expect(isSeen('1')).toBe(true); // only what has appeared can leave
    ecom.closeAll();
    await pass(500);
    expect(reports).toEqual([]);
    ecom.show('w', 'a-show');
    await pass(500);
    expect(names()).toEqual([SHOW]);
  });

  it('does not appear when it is closed or no longer wanted while its pictures come', async () => {
    class SlowPicture {
      onload = () => undefined;
      set src(_: string) {
        setTimeout(() => this.onload(), 3000);
      }
    }
    vi.stubGlobal('Image', SlowPicture);
    const picture = { id: '1', elementType: 'rectangle', imageUrl: 'https://cafe.example/offer.png' };
    let isWanted = true;
    await show(settings([picture]), undefined, undefined, () => isWanted);
    ecom.close('w', 'a-show');
    await pass(5000);
    await show(
      settings([{ ...picture, imageUrl: `${picture.imageUrl}?2` }]),
      undefined,
      undefined,
      () => isWanted,
    );
    isWanted = false;
    await pass(5000);
    expect([element('1'), names()]).toEqual([null, []]);
  });

  it('closes once, however often its button is pressed', async () => {
    await show(cancel);
    element('1').click();
    element('1').click();
    await pass(1000);
    expect(names().filter((name) => name === CLOSE)).toHaveLength(1);
  });

  it('is shown without an id when it can’t be registered, and reported when that works at last', async () => {
    const usual = answer;
    let failures = 1;
    answer = (address) => (address.endsWith('/register') && failures-- > 0 ? {} : usual(address));
    widgets['w'] = cancel;
    ecom.show('w');
    await pass(500);
    expect(reports).toEqual([[SHOW, { widget_meta: { widget_show_id: 'show-1' } }]]);
  });

  it('stays when somebody taps beside it while it appears', async () => {
    widgets['w'] = { ...cancel, overlay: { use: true, clickable: true } };
    ecom.show('w', 'a-show');
    await pass(100);
    popups().querySelector<HTMLElement>('.d2lkz2v0-widget-overlay')?.click();
    await pass(1000);
    expect(names()).toEqual([SHOW]);
  });

  it('over another one closes alone by a tap beside it', async () => {
    const overlay = { use: true, clickable: true };
    await show({ ...settings([button('1', {})]), overlay });
    widgets['other'] = { ...settings([button('2', {})]), overlay };
    ecom.show('other', 'other-show');
    await pass(1000);
    const tapBeside = async () => {
      [...popups().querySelectorAll<HTMLElement>('.d2lkz2v0-widget-overlay')].at(-1)?.click();
      await pass(1000);
    };
    await tapBeside();
    expect([isSeen('1'), !!element('2')]).toEqual([true, false]);
    expect(document.body.className, 'the page still does not scroll').toContain('no-scroll');
    await tapBeside();
    expect(popups().querySelector('.d2lkz2v0-widget, .d2lkz2v0-widget-overlay')).toBeNull();
    expect(document.body.className).toBe('');
  });

  it('tells the host, which may close it', async () => {
    const told: string[] = [];
    let popup: { dismiss?(): Promise<void> } = {};
    for (const name of ['ecom-popup-opens', 'ecom-popup-closes'])
      document.addEventListener(name, (event) => {
        told.push(name);
        popup = event.composedPath()[0] as typeof popup;
      });
    await show(settings([button('1', {})]));
    expect(told).toEqual(['ecom-popup-opens']);
    void popup.dismiss?.();
    await pass(1000);
    expect([told.at(-1), element('1')]).toEqual(['ecom-popup-closes', null]);
  });

  it('keeps the keyboard when the page opens something beneath it, but not when the visitor goes there', async () => {
    const sheet = document.body.appendChild(document.createElement('button'));
    await show(settings([{ id: '1', elementType: 'textInput' }]));
    const field = element('1').querySelector('input') as HTMLElement;
    field.focus();
    sheet.focus();
    expect(popups().activeElement).toBe(field);
    sheet.dispatchEvent(new Event('mousedown', { bubbles: true }));
    sheet.focus();
    expect(document.activeElement).toBe(sheet);
  });

  it('gives way to the next widget, on the page that was asked for', async () => {
    widgets['next'] = settings([button('7', {})], [button('8', {})]);
    await show(settings([button('1', { type: 'next', widgetHash: 'next', pageId: 'second' })]));
    requests = [];
    element('1').click();
    await pass(1000);
    expect(requests[0]).toEqual([
      '/widgets/register',
      { widgetHash: 'next', widgetShowId: 'a-show', sessionKey: '' },
    ]);
    expect([isSeen('7'), isSeen('8')]).toEqual([false, true]);
    expect(names()).toEqual([SHOW, CLICK, CLOSE, SHOW]);
  });
});

describe('a form', () => {
  const form = settings(
    [
      { id: '1', elementType: 'textInput', name: 'firstName', required },
      button('2', { type: 'submit' }),
      button('3', { type: 'submitAndPage', pageId: 'second' }),
    ],
    [{ id: '4', elementType: 'textArea', required }],
  );
  const field = (id: string) => element(id).querySelector('input, textarea') as HTMLInputElement;
  const error = (id: string) => element(id).querySelector<HTMLElement>('[role=alert]')?.style.display;

  it('is sent when its current page is filled in, with all that was entered and pressed', async () => {
    await show(form);
    expect(element('2').querySelector('button')?.disabled).toBe(true);
    element('3').click();
    expect(names()).toEqual([SHOW]);
    expect([error('1'), error('4')], 'nobody has seen the second page yet').toEqual(['block', 'none']);

    field('1').value = 'Алсу';
    field('1').dispatchEvent(new Event('input'));
    element('2').click();
    await pass(300);
    expect(names()).toEqual([SHOW, CLICK, SUBMIT, CLOSE]);
    expect(reports[2][1].widget_data).toEqual([
      { id: 'wexor_1', type: 'firstName', value: 'Алсу' },
      { id: 'wexor_4', type: undefined, value: '' },
      { id: 'wexor_3', type: 'button', value: '3' },
      { id: 'wexor_2', type: 'button', value: '2' },
    ]);
  });

  it('takes along all that its pages hold, also when the visitor is quick or it is sent by itself', async () => {
    const opened: string[] = [];
    const follow = (tap: Event) => {
      if (!(tap.target instanceof HTMLAnchorElement)) return;
      tap.preventDefault();
      opened.push(tap.target.href);
    };
    document.addEventListener('click', follow);
    const hidden = (id: string) => ({ id, elementType: 'hidden-input', hiddenInput: `value-${id}` });
    const link = { type: 'link', link: 'https://cafe.example/{{5}}' };
    widgets['w'] = settings([hidden('1'), button('2', { type: 'submit' }), button('3', link)], [hidden('5')]);
    ecom.show('w', 'a-show');
    await pass(400);
    element('3').click();
    document.removeEventListener('click', follow);
    expect(opened).toEqual(['https://cafe.example/value-5']);
    element('2').click();
    await pass(1000);
    widgets['own'] = settings([hidden('1'), button('2', {}, { buttonActionShow: { type: 'submit' } })]);
    ecom.show('own', 'own-show');
    await pass(10);
    const sent = reports.filter(([name]) => name === SUBMIT).map(([, { widget_data }]) => widget_data);
    expect(sent).toEqual([
      expect.arrayContaining(['1', '5'].map((id) => expect.objectContaining({ value: `value-${id}` }))),
      expect.arrayContaining([expect.objectContaining({ value: 'value-1' })]),
    ]);
  });

  it('ignores what nobody can see, or no longer', async () => {
    const list = {
      id: '4',
      elementType: 'multiselect',
      required,
      select: { options: [{ id: 'a', value: 'a' }] },
    };
    const radio = { availableBtns: [{ value: 'yes', elementId: '1' }, { value: 'no' }] };
    const asked = { id: '1', elementType: 'textInput', required, visibility: 'hidden' };
    const unasked = { id: '3', elementType: 'textInput', defaultValue: 'cafe', visibility: 'hidden' };
    const choice = { id: '5', elementType: 'radioBtn', radio };
    await show(settings([choice, asked, unasked, list, button('2', { type: 'submit' })]));
    const [yes, no] = element('5').querySelectorAll('input');
    yes.click();
    field('1').value = 'Баумана, 1';
    for (const event of ['input', 'blur']) field('1').dispatchEvent(new Event(event));
    no.click();
    element('4').querySelector<HTMLElement>('[role=option]')?.click();
    element('2').click();
    const sent = reports.find(([name]) => name === SUBMIT)?.[1].widget_data as { value: unknown }[];
    expect(sent.map(({ value }) => value)).toEqual(['no', 'cafe', ['a'], '2']);
  });

  it('registers the visitor, and goes on by what the platform knows of them', async () => {
    const kvr = {
      id: '3',
      elementType: 'kvrButton',
      title: 'Стать гостем',
      buyerGroup: { id: 'group' },
      kvrButtonActionExists: { type: 'page', pageId: 'second' },
      kvrButtonActionRegistered: { type: 'cancel' },
    };
    const phone = { elementType: 'phoneInput', name: 'phone', defaultValue: { phone: '79001234567' } };
    const birthDate = { elementType: 'datepicker', name: 'birthDate', defaultValue: '05-03-1990' };
    await show(settings([{ id: '1', ...phone }, { id: '2', ...birthDate }, kvr], [button('4', {})]));
    answer = () => ({ success: true, already_registered: true });
    element('3').click();
    expect(element('3').textContent).toBe('Подождите...');
    await pass(1000);
    expect(requests.at(-1)).toEqual([
      '/api/widget-lead-unauthorized',
      { phone: '79001234567', buyer_group_id: 'group', birth_date: '1990-03-05' },
    ]);
    expect(element('3').textContent).toBe('Стать гостем');
    expect(isSeen('4')).toBe(true);
  });

  it('of a game reports its id and opens its page once', async () => {
    const action = button('1', { type: 'gamificationPage' });
    await show(settings([action], [button('2', { type: 'gamificationPage' })]), {
      gamification_id: 'g',
      id: 'second',
    });
    element('1').click();
    await pass(1000);
    element('2').click();
    await pass(1000);
    expect(isSeen('2')).toBe(true);
    const submits = reports.filter(([name]) => name === SUBMIT).map(([, { widget_meta }]) => widget_meta);
    expect(submits).toEqual([
      { widget_show_id: 'a-show', gamification_id: 'g' },
      { widget_show_id: 'a-show' },
    ]);
  });
});

describe('pages', () => {
  it('change, and the widget closes some seconds later when its button says so', async () => {
    await show(
      settings([button('1', { type: 'page', pageId: 'second', closeAfter: '5' })], [button('2', {})]),
    );
    element('1').click();
    await pass(4999);
    expect([isSeen('1'), isSeen('2')]).toEqual([false, true]);
    await pass(301);
    expect(names().at(-1)).toBe(CLOSE);
  });

  it('that still come do at once afterwards what was asked of them', async () => {
    const action = { type: 'page', pageId: 'second', closeAfter: '0.2' };
    widgets['w'] = settings([button('1', action)], [button('2', {})]);
    ecom.show('w', 'a-show');
    await pass(100);
    element('1').click();
    await pass(700);
    expect([isSeen('1'), isSeen('2')]).toEqual([false, true]);
    await pass(500);
    expect(names()).toEqual([CLICK, SHOW, CLOSE]);
  });

  it('fit into a window that changes while they come', async () => {
    widgets['w'] = settings([{ id: '1', elementType: 'rectangle', size: { width: 400, height: 100 } }]);
    ecom.show('w', 'a-show');
    await pass(100);
    vi.stubGlobal('innerWidth', 200);
    window.dispatchEvent(new Event('resize'));
    expect(element('1').closest<HTMLElement>('.d2lkz2v0-widget')?.style.transform).toContain('scale(0.5)');
  });

  it('stay when the next one does not exist', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    await show(settings([button('1', { type: 'page', pageId: 'lost' })]));
    element('1').click();
    await pass(1000);
    expect(isSeen('1')).toBe(true);
    expect(warn).toHaveBeenCalledOnce();
  });

  it('hear only their own timer', async () => {
    const timer = {
      id: '3',
      elementType: 'timer',
      timestamp: { type: 'inTime', value: Date.now() + 3000 },
      actionOnEnd: { type: 'cancel', needTrack: true },
    };
    await show(settings([button('1', { type: 'page', pageId: 'second' }), timer], [button('2', {})]));
    element('1').click();
    await pass(10_000);
    expect(names()).toEqual([SHOW, CLICK]);
  });
});

describe('other ways to draw a widget', () => {
  const widget = settings([button('1', { type: 'cancel' })]);

  it('tells its place when there is none, but not when the line or the service has failed', async () => {
    vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    const hear = vi.fn();
    document.getElementById('place')!.addEventListener('ecom-widget-is-off', hear);
    const heard: number[] = [];
    const leading = settings([button('1', { type: 'next', widgetHash: 'next' })]);
    const replies = [
      async () => new Response('{}'),
      async () => new Response('<h1>Not Found</h1>', { status: 404 }),
      async () => new Response('{}', { status: 500 }),
      async () => new Response('{"settings":[]}', { status: 500 }),
      async () => new Response('<h1>Bad Gateway</h1>', { status: 502 }),
      () => Promise.reject(new TypeError()),
      async () => new Response(JSON.stringify({ settings: leading }), { status: 500 }),
    ];
    for (const reply of replies) {
      vi.stubGlobal('fetch', reply);
      ecom.embed('w', 'place');
      await pass(100);
      heard.push(hear.mock.calls.length);
    }
    expect(heard).toEqual([1, 2, 2, 2, 2, 2, 2]);

    vi.stubGlobal('fetch', replies[2]);
    document.querySelector<HTMLElement>('#place .d2lkz2v0-button')!.click();
    await pass(1000);
    expect(hear).toHaveBeenCalledTimes(2); // the next widget could not be registered
  });

  it('in the page: kept apart from the popups, gone with closeAll', async () => {
    widgets['w'] = widget;
    ecom.embed('w', 'place');
    await pass(500);
    expect(document.querySelector('#place .d2lkz2v0-widget-static .d2lkz2v0-button')).not.toBeNull();
    ecom.show('w', 'a-show');
    await pass(500);
    expect(names()).toEqual([SHOW, SHOW]);
    ecom.closeAll();
    expect(names().slice(2)).toEqual([CLOSE, CLOSE]);
    expect(document.querySelector('#place')?.childElementCount).toBe(0);
  });

  it('in the page: its video falls silent while the page is hidden', async () => {
    const sizeChanges: (() => void)[] = [];
    vi.stubGlobal(
      'ResizeObserver',
      class {
        constructor(onChange: () => void) {
          sizeChanges.push(onChange);
        }
        observe = () => undefined;
      },
    );
    const width = vi.spyOn(Element.prototype, 'clientWidth', 'get');
    const turnPage = (isHidden: boolean) => {
      width.mockReturnValue(isHidden ? 0 : 390);
      sizeChanges.forEach((tell) => tell());
      return !!document.querySelector('#place iframe');
    };
    turnPage(false);
    widgets['w'] = settings([{ id: '1', elementType: 'video', video: { link: 'https://vimeo.com/123' } }]);
    ecom.embed('w', 'place');
    await pass(500);
    expect([turnPage(false), turnPage(true), turnPage(false)]).toEqual([true, false, true]);
  });

  it('in the page: closed by its hash alone, and at once when its place has gone', async () => {
    const place = document.querySelector('#place') as HTMLElement;
    const other = Object.assign(document.createElement('div'), { id: 'other' });
    place.after(other);
    widgets['w'] = widget;
    ecom.embed('w', 'place');
    ecom.embed('w', 'other');
    await pass(500);
    other.remove();
    ecom.close('w', null);
    expect(names()).toEqual([SHOW, SHOW, CLOSE]);
    expect([place.childElementCount, other.childElementCount]).toEqual([1, 0]);
    ecom.close('w', null);
    await pass(300);
    expect(names()).toEqual([SHOW, SHOW, CLOSE, CLOSE]);
    expect(place.childElementCount).toBe(0);
  });

  it('in a place that is not there, or no longer: one warning', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    widgets['w'] = widget;
    ecom.embed('w', 'lost');
    ecom.embed('w', 'place');
    const successor = document.createElement('div');
    document.querySelector('#place')?.replaceWith(successor);
    successor.id = 'place';
    await pass(500);
    expect(warn.mock.calls.map(String)).toEqual(
      ['lost', 'place'].map((id) => `Error: Container "${id}" is undefined`),
    );
    expect(successor.childElementCount).toBe(0);
  });

  it('as a preview: with a button to close it, and without a report', async () => {
    widgets['w'] = widget;
    ecom.preview('w');
    await pass(500);
    const cross = popups().querySelector<HTMLElement>('.d2lkz2v0-widget__close-button');
    cross?.click();
    await pass(500);
    expect(popups().querySelector('.d2lkz2v0-widget, .d2lkz2v0-widget__close-button')).toBeNull();
    expect(reports).toEqual([]);
  });

  it('as a picture: at once, without its logo and overlay, behind the page', () => {
    const elements = [{ id: '1', elementType: 'logo' }, button('2', { type: 'submit' })];
    const form = { ...settings(elements, [button('3', {})]), overlay: { use: true } };
    const wrapper = ecom.getPreviewImage(form as never) as HTMLElement;
    expect(wrapper.style.display).toBe('block');
    expect(wrapper.querySelectorAll('.d2lkz2v0-widget-element')).toHaveLength(1);
    expect(wrapper.querySelector('button')?.disabled).toBe(false);
    expect((wrapper.parentElement as HTMLElement).style.zIndex).toBe('-1');
    expect(popups().querySelector('.d2lkz2v0-widget-overlay')).toBeNull();
  });
});
