import { TestBed } from '@angular/core/testing';
import { AuthService } from '../../core/identity';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import { PlatformService } from '../../core/platform';
import { renderPage } from '../../../testing';
import type { BalanceBlockParams, MainPageData } from '../data';
import { BlockCardDefaultComponent } from './block-card-default-component';

const opened: unknown[][] = [];

function draw(
  params: BalanceBlockParams | undefined,
  data: Partial<MainPageData> = {},
  org = {},
): HTMLElement {
  opened.length = 0;
  TestBed.resetTestingModule();
  const note =
    (name: string) =>
    async (...args: unknown[]) =>
      void opened.push([name, ...args]);
  const nav = { openModal: note('sheet'), profileView: note('profile'), purchaseList: note('purchases') };
  return renderPage(BlockCardDefaultComponent, {
    inputs: {
      data: { isLoggedIn: true, blocks: [], logo: null, ...data },
      block: { type: 'balance', params },
    },
    providers: [
      { provide: NavService, useValue: nav },
      { provide: OrgService, useValue: org },
      { provide: AuthService, useValue: {} },
      { provide: PlatformService, useValue: { width: 400 } },
    ],
  }).nativeElement;
}

const buttons = (card: HTMLElement) =>
  [...card.querySelectorAll<HTMLButtonElement>('button:not(.sum)')].map((button) =>
    button.textContent?.trim(),
  );

it.each<[string, BalanceBlockParams | undefined, string[]]>([
  [
    'both codes',
    { balance_generate_code: true, balance_card_payment_code: true },
    ['Показать код', 'Оплатить картой'],
  ],
  ['the common code', { balance_generate_code: true }, ['Показать код']],
  ['the code that pays', { balance_card_payment_code: true }, ['Код для оплаты на кассе']],
  ['no code', {}, []],
  ['no code where the server sent no parameters', undefined, []],
])('offers %s to a buyer, and the login to a guest', (_, params, expected) => {
  expect(buttons(draw(params))).toEqual(expected);
  expect(buttons(draw(params, { isLoggedIn: false }))).toEqual(['Войти']);
});

it('shows the balance in two layouts, also before the server has one; it leads to the purchases', () => {
  const card = { balance_total: 1240, balance_accumulated: 980, balance_action: 160, balance_present: 100 };
  const detailed = draw({ balance_detailed: true }, { card });
  expect(detailed.textContent).toMatch(
    /Баланс по карте:.*1240.*Накоплено:.*980.*Акции:.*160.*Подарки:.*100/s,
  );
  detailed.querySelector<HTMLElement>('.sum')!.click();
  expect(opened).toEqual([['purchases']]);
  expect(draw({ balance_detailed: false }).textContent).toMatch(/Баланс:\s*0/);
});

it.each<[string, object, string[]]>([
  ['the code page', {}, ['sheet', 'OrderCodePage', 'large-height']],
  ['a choice of codes for one brand', { isTavrin: true }, ['sheet', 'OrderCodeTypePage', 'auto-height']],
  ['the profile for another', { isCelvaro: true }, ['profile']],
])('a code button opens %s', (_, org, [kind, name, cssClass]) => {
  const params = { balance_generate_code: true, balance_card_payment_code: true };
  const [common, payment] = draw(params, {}, org).querySelectorAll<HTMLElement>('.codes button');
  common.click();
  payment.click();
  expect(opened.map(([what]) => what)).toEqual([kind, kind]);
  if (!name) return;
  const inputs = { cardPaymentEnabled: true, commonCodeEnabled: true, codeTypeCommon: 0, codeTypePayment: 0 };
  expect(opened).toEqual([
    [kind, name, { cssClass }, { ...inputs, cardPaymentSelected: undefined }],
    [kind, name, { cssClass }, { ...inputs, cardPaymentSelected: true }],
  ]);
});
