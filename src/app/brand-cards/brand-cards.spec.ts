import { TestBed } from '@angular/core/testing';
import type { Brand } from '../../deployment/brands';
import { DEPLOYMENT } from '../../deployment/deployment';
import { renderPage } from '../../testing';
import { AuthService } from '../core/identity';
import { NavService } from '../core/navigation';
import { OrgService } from '../core/organisation';
import { PlatformService } from '../core/platform';
import { StorageService } from '../core/storage';
import { StyleStateService } from '../core/store';
import type { MainPageData } from '../main-page/data';
import { CartStore } from '../order/params';
import { loadCard } from './load-card';

type WithCard = Exclude<Brand, 'casperin' | 'anvessa'>;

const GUEST = {
  isLoggedIn: true,
  name: 'Анна',
  phone: '79123456789',
  group: '5% ГОСТЬ',
  payment_amount: 2499.9,
  card: { balance_total: 1821, balance_accumulated: 721, balance_action: 700, balance_present: 400 },
};
const PHONE = '+7(912)345-67-89';
const COUNTRY = JSON.stringify({ phone_code: '7', mask: '+7 (***) ***-**-**' });
const SHEETS: Record<string, string> = { LoginPage: 'login', OrderCodePage: 'code' };

let opened = '';

async function draw(brand: WithCard, data: object, margin = 0): Promise<HTMLElement> {
  const { component, inputs } = await loadCard(brand);
  const opens = (what: string) => async () => void (opened = what);
  const nav = {
    openModal: async (name: string) => void (opened = SHEETS[name]),
    profileView: opens('profile'),
    purchaseList: opens('purchases'),
    shopProductList: opens('deposit'),
  };
  TestBed.resetTestingModule();
  const fixture = renderPage(component, {
    inputs: { ...inputs, data: data as MainPageData, block: { type: 'balance' } },
    providers: [
      { provide: NavService, useValue: nav },
      {
        provide: AuthService,
        useValue: { isLogged: () => 'isLoggedIn' in data, suggestLoginIfUnlogged: opens('login') },
      },
      { provide: CartStore, useValue: {} }, // ulvick's strip
      { provide: OrgService, useValue: {} },
      { provide: PlatformService, useValue: { width: 800 } },
      { provide: StorageService, useValue: { get: async () => ({ value: COUNTRY }) } },
      {
        provide: StyleStateService,
        useValue: {
          getBlockBalanceHorizontalMargin: () => margin,
          getStyleStateInstance: () => ({ appMaxWidth: 375 }),
        },
      },
    ],
  });
  await new Promise((later) => setTimeout(later)); // the phone's mask is read from the device
  fixture.detectChanges();
  return fixture.nativeElement;
}

/** The texts in reading order; what stands in a tap region is in brackets, after where the tap leads. */
function outline(element: Element): string {
  if (element.matches('span')) return (element.textContent ?? '').trim();
  const inside = [...element.children].map(outline).filter(Boolean).join('|');
  if (!(element instanceof HTMLButtonElement)) return inside;
  opened = '';
  element.click();
  return `${opened}[${inside}]`;
}

const pictures = (card: HTMLElement) => [...card.querySelectorAll<HTMLElement>('.bc-picture')];
/** As a window of 375 px makes them. */
const heights = (card: HTMLElement) => {
  const width = card.querySelector<HTMLElement>('.bc-card')?.style.getPropertyValue('--bc-width') ?? '';
  const margins = parseFloat(width.split(' - ')[1]);
  return pictures(card).flatMap(
    ({ style }) => parseFloat(style.height.split(' * ')[1]) * (375 - margins) || [],
  );
};

type Views = [loggedOut: string, loggedIn: string, width: number, heightsPerWidth: number[]];
const PICTURE = 'login[]';
const TOMBERL: Views = [
  PICTURE,
  `profile[${PHONE}]|profile[Баланс бонусов|1821]|profile[Статус карты|5% гость]|code[]`,
  375,
  [354 / 1146, 354 / 1146],
];
const ODDRIN: Views = [
  'login[Войти в приложение]',
  `profile[Профиль|${PHONE}|1821|Бонусов|5% ГОСТЬ|Статус]`,
  375,
  [280 / 1035],
];
const [HASKARIN_ORDERS, HASKARIN_CODE] = ['[Мои заказы]', '[QR-код|Покажите код на кассе]'];

/** On a screen of 375 px with no margin set; the heights are those of both views, in order. */
// prettier-ignore
const CARDS: Record<WithCard, Views> = {
  tavrin: [PICTURE, 'profile[статус|кэшбэк|бонусы|5% ГОСТЬ|1821]|code[]', 375, [510 / 1146, 562 / 1242]],
  rellisk: ['login[Привет!|Чтобы оформить заказ в баре, нужно|Авторизоваться в приложение]', `profile[Профиль:|${PHONE}|Статус:|5% ГОСТЬ|Баланс:|1821]`, 355, [760 / 1242, 760 / 1242]],
  quendal: [PICTURE, `1821|балл|Анна|${PHONE}`, 355, [240 / 400, 240 / 400]],
  brimont: [PICTURE, `profile[Профиль|${PHONE}]|profile[Баланс бонусов|1821]|profile[Статус карты|5% гость]|code[]`, 375, [315 / 1146, 315 / 1146]],
  olvast: ['login[Войти]', 'code[Статус:|Анна|5% ГОСТЬ|1121|бонусы|700|фишки]', 375, [480 / 1146, 480 / 1146]],
  dravik: ['Для использования всех возможностей приложения Вам необходимо войти|login[Войти]', '+7  912 345 67 89|Анна|Баланс:|1821|code[Показать код]', 355, [240 / 400, 240 / 400]],
  wenlow: ['login[Войти]', 'profile[Статус:|Карта 5% ГОСТЬ|Бонусы:|1821]', 373, [25 / 160, 25 / 160]],
  haskarin: [`login[Привет!|У нас есть крутая программа лояльности! Войди в приложение, чтобы получать кешбэк и другие бонусы|Войти в приложение]|login${HASKARIN_ORDERS}|login${HASKARIN_CODE}`, `${PHONE}|code[Бонусный баланс|1821|Акционный баланс|700]|purchases${HASKARIN_ORDERS}|code${HASKARIN_CODE}`, 375, [978 / 1242, 978 / 1242]],
  zurrow: [PICTURE, 'profile[Статус|5% ГОСТЬ|Баланс|1121]|code[показать карту]|code[Мои подарки|Забрать|2]', 375, [648 / 1146, 648 / 1146]],
  kelmit: [PICTURE, 'profile[700|1121]', 375, [292 / 1240, 292 / 1240]],
  tisvane: [PICTURE, 'profile[+7  912 345 67 89|1821|Бонусы|5% ГОСТЬ|Статус]', 375, [563 / 1242, 563 / 1242]],
  yarrowel: [PICTURE, 'code[5% ГОСТЬ|1821]', 373, [304 / 828, 304 / 828]],
  sunkett: ['login[]|login[]', 'code[5% ГОСТЬ|БАЛАНС|1821Р|ОБЩАЯ СУММА|2499 Р]', 373, [1110 / 1242, 150 / 1239, 1110 / 1242]],
  brathe: [PICTURE, 'code[1821|Бонусов|Анна|5% ГОСТЬ]', 355, [642 / 1242, 642 / 1242]],
  pindrel: [PICTURE, 'profile[Баланс бонусов|1821]|profile[Статус карты|5% ГОСТЬ]|code[]|Ваши звезды|Подробнее|400', 355, [600 / 1146]],
  ostavy: [PICTURE, `1821|БОНУСОВ|Анна|${PHONE}|profile[]|code[]`, 373, [573 / 1125, 573 / 1125, 219 / 561, 219 / 561]],
  lirrentGroup: ['login[Войти в приложение]', 'code[5% гость|1821]', 375, []],
  mordash: [PICTURE, 'profile[Анна]', 373, [504 / 1242, 504 / 1242]],
  celvaro: [PICTURE, 'profile[1121]|deposit[700]', 373, [198 / 1146]],
  vel9: [PICTURE, 'code[5% ГОСТЬ|Анна]', 373, [158 / 388, 158 / 388]],
  tomberl: TOMBERL,
  tomberlKz: TOMBERL,
  tomberlBy: TOMBERL,
  drunet: [PICTURE, 'code[1821]', 375, [330 / 1242, 330 / 1242]],
  corvath: [PICTURE, `Баланс:|1821|${PHONE}|Карта|5% ГОСТЬ|Анна|code[Показать код]|profile[Профиль]`, 373, [600 / 1242, 600 / 1242]],
  korvala: ['login[вход/|регистрация]', `profile[Карта бонусов|См.примеры|Профиль:|${PHONE}|Баланс:|1821]`, 373, []],
  weskel: ['login[вход/регистрация]', `profile[Профиль:|${PHONE}|Статус:|Карта 3%|Бонусы:|1821]`, 373, []],
  pomrick: ['login[Регистрация]', `code[Баланс|1821|Карта|${PHONE}]`, 375, [1050 / 1242, 1050 / 1242]],
  ebbling: ['login[Войти]', `code[Анна|${PHONE}|Бонусы|1821]`, 375, []],
  gorlund: [PICTURE, 'profile[Анна|Бонусы|1821|Статус|5% ГОСТЬ]', 373, [597 / 1242, 597 / 1242]],
  plimsey: [PICTURE, 'code[Статус карты|ТЬ|Баланс бонусов|1421]|code[Мои подарки|Забрать|2]', 375, [687 / 1146, 687 / 1146]],
  nuvolt: [PICTURE, 'code[Анна|6789|Статус|ГОСТЬ|5%|Бонусы|Накопленные|721|Подарочные|400]', 375, [602 / 1146, 370 / 1146]],
  oddrin: ODDRIN,
  oddrinSecond: ODDRIN,
  quillet: [PICTURE, 'profile[5% ГОСТЬ|1821]|code[]', 355, []],
  quilletFerrow: [PICTURE, 'profile[1821|5% ГОСТЬ]|code[]', 355, []],
  ulvick: [PICTURE, `${PHONE}|profile[1821|Бонусов|5% ГОСТЬ|Статус]`, 375, [420 / 1146]],
  threnby: [PICTURE, 'место, куда хочется возвращаться|Привет,|Анна!|Баланс баллов|1821 баллов|Мой статус|5% ГОСТЬ|code[]', 375, []],
  joskar: [PICTURE, 'code[1821|Бонусы|5% ГОСТЬ|Статус]', 375, [204 / 1146]],
  morvey: [PICTURE, 'code[1821|Бонусы|5% ГОСТЬ|Статус]', 375, [915 / 1242, 915 / 1242]],
  dantry: ['login[Вход]', 'profile[Анна|+79123456789|1821|5% ГОСТЬ]', 375, []],
  elsprow: [PICTURE, 'code[Бонусы|1821|Статус|5% ГОСТЬ]', 375, [510 / 1242, 435 / 1242]],
  ibbot: ['login[Регистрация / Вход]', 'code[Статус|Бонусы|1821]', 375, [15 / 100, 15 / 100]],
  rostemel: [PICTURE, 'code[Анна|+79123456789|Бонусов|1821|Статус|5% ГОСТЬ]', 375, [300 / 1146]],
  frovan: ['login[Вход]', 'code[Статус|5% ГОСТЬ|Бонусы|1821|Анна|+79123456789|721 - накопленные,|400 - подарочные,|700 - акционные]', 375, []],
  welmire: [PICTURE, 'profile[Бонусы|1821|Статус|5% ГОСТЬ]', 375, [270 / 1242]],
  tarrowin: ['login[Вход / регистрация]', 'code[Баланс|1821|Статус|5% ГОСТЬ]', 375, [780 / 1200, 780 / 1200]],
  quorrel: ['login[Для пользования программой лояльности нужно войти или зарегистрироваться|Войти в программу]', 'code[Анна,|Может кофе?|1821 Б|5% ГОСТЬ]', 375, [1632 / 1242, 1632 / 1242]],
  hembly: ['login[Вход / Регистрация]', 'code[Мои баллы|1821]', 375, []],
  jessamor: [PICTURE, 'code[Добро пожаловать|Анна|Жессамор — это более 100 кулинарий с домашней кухней в Москве, всегда свежие продукты и полезная еда|Накопленные бонусы|1821]', 375, [702 / 1266]],
  lowrith: [PICTURE, 'code[Бонусы|1821|Статус|5% ГОСТЬ]', 375, [300 / 1146]],
  prenby: [PICTURE, 'code[Привет, Анна|79123456789|Накопленные бонусы|1821|Текущий статус|5% ГОСТЬ]', 375, [300 / 1182]],
  ottavel: [PICTURE, 'code[Анна|79123456789|1821]', 375, [240 / 1146, 240 / 1146]],
};

it.each(Object.entries(CARDS) as [WithCard, Views][])(
  '%s has its texts, taps and heights, and stands also when the server tells nothing of the guest',
  async (brand, [loggedOut, loggedIn, width, proportions]) => {
    const [outlines, drawnHeights]: [string[], number[]] = [[], []];
    for (const data of [{}, GUEST]) {
      const card = await draw(brand, data);
      outlines.push(outline(card));
      drawnHeights.push(...heights(card));
    }
    expect(outlines).toEqual([loggedOut, loggedIn]);
    expect(drawnHeights).toEqual(proportions.map((share) => expect.closeTo(share * width, 6)));

    const silent = [...(await draw(brand, GUEST)).querySelectorAll('button')].filter(
      (region) => !/\p{L}/u.test(region.ariaLabel ?? region.textContent ?? ''),
    );
    expect(silent).toEqual([]); // a screen reader would say a bare number

    const bare = await draw(brand, { isLoggedIn: true, name: null, phone: null, group: null, card: null });
    expect(outline(bare)).not.toMatch(/undefined|null|NaN/);
    const nameless = [...bare.querySelectorAll('button:not([aria-label])')].filter(
      (b) => !b.textContent?.trim(),
    );
    expect(nameless).toEqual([]);
  },
);

const LAPSE = { balance: '120.00', expire_at: '2025-12-31 23:59:59' };

it.each<[WithCard, object, string]>([
  ['tavrin', { group: ' Лучший друг 10%' }, 'бонусы|Лучший друг|10%|1821'],
  ['tavrin', { group: 'Друг 7%' }, 'бонусы|Друг 7%|1821'],
  ['quendal', { card: { balance_total: 22 } }, '22|балла|'],
  ['quendal', { card: { balance_total: 111 } }, '111|баллов|'],
  ['quendal', { card: { balance_total: 1.5 } }, '1.5|балла|'],
  ['olvast', { card: { next_expire: LAPSE } }, '|120 бонусов сгорит 31.12.2025|0|бонусы'],
  ['olvast', { card: { next_expire: { ...LAPSE, expire_at: null } } }, 'ГОСТЬ|0|бонусы'],
  ['olvast', { card: { balance_accumulated: '0.1', balance_present: '0.2' } }, '|0.3|бонусы'],
  ['dravik', { name: 'Анна  Мария Львовна' }, '|Анна|Мария|Баланс:'],
  ['wenlow', { group: 'Карта 3%' }, 'Статус:|Карта 3%|'],
  ['zurrow', { card: { balance_action: 349 } }, 'Забрать|0]'],
  ['quorrel', { name: '' }, 'code[Может кофе?|'],
  ['brathe', { name: '' }, `Бонусов|${PHONE}|`],
  ['pindrel', { group: 'ЗОЛОТОЙ 5% клиент' }, 'Статус карты|Золотой 5%]'],
  ['pindrel', { group: ' Друг 7%' }, 'Статус карты|Друг]'],
  ['pindrel', { group: 'VIP' }, '[Статус карты]'],
  ['ostavy', { name: '' }, 'БОНУСОВ|не указано|'],
  ['celvaro', { card: { balance_total: '500.1', balance_action: '200' } }, 'profile[300.1]'],
  ['corvath', { group: 'Персонал' }, '|Карта|Персонал|Скидка|25%|Анна'],
  ['corvath', { group: 'Персонал Дисконт 30%' }, `${PHONE}|Скидка|30%|Скидка|25%|Анна`],
  ['korvala', { group: 'Дисконт 25%(Персонал)' }, '1821|Скидка|25%]'],
  ['korvala', { group: ' 5%' }, '1821]'],
  ['weskel', { group: 'Стандартная группа 10%' }, 'Статус:|Карта 10%|Статус:|Карта 3%'],
  ['pomrick', { group: 'Скидка 15%' }, 'Карта|15|%|'],
  ['ebbling', { group: 'Стандартная группа' }, '|Карта 5%|1821'],
  ['plimsey', { group: 'Карта 15%' }, 'Статус карты|5%|'],
  ['nuvolt', { group: 'Наш гость' }, 'Статус|Наш гость|Бонусы'],
  ['nuvolt', { group: ' 5% Друг' }, 'Статус|5%|Бонусы'],
  ['quillet', { group: 'Золото' }, 'profile[1821|Золото]'],
  ['threnby', { name: '' }, '|Заполни|профиль|'],
  ['ibbot', { group: 'Энсин 3%' }, 'Статус|Энсин|3%|0₽|Лейтенант|5%|от 40000₽|Бонусы'],
  ['ibbot', { group: 'Коммандер 7%' }, 'Статус|Коммандер|7%|Бонусы'],
])('%s tells of %j: %s', async (brand, data, expected) => {
  expect(outline(await draw(brand, { ...GUEST, ...data }))).toContain(expected);
});

it.each<WithCard>(['zurrow', 'plimsey'])(
  '%s offers no gifts to a guest without such bonuses',
  async (brand) => {
    const card = await draw(brand, { ...GUEST, card: { balance_action: '0.00', balance_present: 0 } });
    expect(outline(card)).not.toContain('Мои подарки');
  },
);

const { imageProxyUrl, brandAssetsUrl, manualAssetsUrl, uploadAssetsUrl } = DEPLOYMENT;
const BRAND_FILES = `${brandAssetsUrl}/kvr-upload/brands`;

it.each<[WithCard, number, string]>([
  ['tavrin', 0, `0x308/${BRAND_FILES}/tavrin/img/auth3.png`],
  ['tavrin', 16, `0x295/${BRAND_FILES}/tavrin/img/auth3.png`],
  ['kelmit', 16, `0x81/${BRAND_FILES}/kelmit/img/authnew1.png`],
  ['tomberlKz', 0, `0x87/${BRAND_FILES}/tomberl/images/auth-tomberl2.png`],
  ['lirrentGroup', 0, `196x0/${BRAND_FILES}/Lirrent/logo%403x.png`],
  ['quendal', 16, `0x412/${manualAssetsUrl}/manual/quendal_balance_block_image_1.jpg`],
  ['dravik', 0, `0x426/${uploadAssetsUrl}/dravik_auth.png`],
])(
  '%s with a margin of %i asks its store for a picture no larger than needed',
  async (brand, margin, address) => {
    const picture = pictures(await draw(brand, {}, margin)).at(-1);
    expect(picture?.style.backgroundImage).toBe(`url("${imageProxyUrl}/${address}")`);
  },
);
