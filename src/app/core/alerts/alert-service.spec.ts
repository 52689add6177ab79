import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AlertController, PopoverController, provideKit } from '../kit';
import { AppState } from '../store/app/app-state';
import { Store } from '../store/store';
import { AlertService } from './alert-service';

@Component({ template: 'Столик занят' })
class Question {}

describe('AlertService', () => {
  let alerts: AlertService;

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [provideKit()] });
    alerts = TestBed.inject(AlertService);
    await TestBed.inject(AlertController).load();
  });
  afterEach(() => alerts.removeAllAlerts());

  const open = () => [...document.querySelectorAll('ion-alert:not(.overlay-hidden)')];
  const text = (part: string) => open().at(-1)?.querySelector(`.alert-${part}`)?.textContent;
  const buttons = () => [...(open().at(-1)?.querySelectorAll<HTMLElement>('.alert-button') ?? [])];
  const shown = (count = 1) => vi.waitUntil(() => open().length === count);
  const press = async (caption: string) => {
    await shown();
    buttons()
      .find((button) => button.textContent === caption)!
      .click();
  };

  it.each([
    { pressed: 'Да', answer: true },
    { pressed: 'Нет', answer: false },
  ])('asks and answers $answer for "$pressed"', async ({ pressed, answer }) => {
    const asked = alerts.confirm({ header: 'Выйти?', message: 'Точно?' });
    await press(pressed);
    expect(await asked).toBe(answer);
  });

  it('asks once for a double tap, goes on once, and asks again afterwards', async () => {
    const tap = () => alerts.confirm({ message: 'Очистить?' });
    const both = Promise.all([tap(), tap()]);
    await press('Да');
    expect(await both).toEqual([true, undefined]);
    await shown(0);
    void tap();
    await shown();
  });

  it('tells once of calls that fail together, and again afterwards', async () => {
    const both = Promise.all([alerts.error('Нет связи'), alerts.error({ error_description: 'Нет связи' })]);
    await press('OK');
    await both;
    await shown(0);
    void alerts.error('Нет связи');
    await shown();
  });

  it('says nothing of the line to a guest who has left the page since, and takes back what it has said', async () => {
    const visit = new AbortController();
    const failure = { error_description: 'Нет связи', visit: visit.signal };
    const seen = alerts.error(failure);
    await shown();
    visit.abort();
    expect(await seen).toBe(true);
    await shown(0);
    expect(await alerts.error(failure)).toBe(true);
    expect(open()).toEqual([]);
  });

  it('shows a lone header as the sub-header, and one button when there is nothing to agree to', async () => {
    const asked = alerts.confirm({ header: 'Выйти?', yesText: '' });
    await shown();
    expect([text('title'), text('sub-title'), buttons().length]).toEqual([undefined, 'Выйти?', 1]);
    await press('Нет');
    expect(await asked).toBe(false);
  });

  it('answers with the value of the pressed button, and leaves the caller’s buttons as they are', async () => {
    const buttons = [
      { text: 'Новый заказ', handlerValue: 'new' },
      { text: 'Продолжить', handlerValue: 'continue' },
    ];
    for (let times = 0; times < 2; times++) {
      const asked = alerts.askUser({ header: 'Заказ', buttons });
      await press('Продолжить');
      expect(await asked).toBe('continue');
      await vi.waitUntil(() => !open().length);
    }
  });

  it('runs the function of the chosen way', async () => {
    const secondFunction = vi.fn();
    const chosen = alerts.choose({
      header: 'Фото',
      firstText: 'Снять',
      secondText: 'Выбрать',
      secondFunction,
    });
    await press('Выбрать');
    await chosen;
    expect(secondFunction).toHaveBeenCalledOnce();
  });

  it.each([
    [
      { error_description: 'Нет&nbsp;<b>связи</b><br>Проверьте &quot;сеть&quot;<br/>' },
      'Нет связи\nПроверьте "сеть"',
    ],
    ['Занято<img src=x onerror=alert(1)>', 'Занято'],
    [new TypeError('x is undefined'), 'Произошла ошибка, попробуйте позже'],
    [undefined, undefined],
  ])('shows the error %o as plain text', async (error, message) => {
    const seen = alerts.error(error);
    await shown();
    expect([text('title'), text('message') || undefined]).toEqual(['Ошибка', message]);
    await press('OK');
    expect(await seen).toBe(true);
  });

  it('takes the splash screen away, so that an alert of the start is seen', async () => {
    const store = TestBed.inject(Store);
    expect(store.record(AppState).splashScreen).toBe(true);
    void alerts.alert('Приложение больше не работает');
    await shown();
    expect(store.record(AppState).splashScreen).toBe(false);
  });

  it.each([
    ['its answer', () => press('OK')],
    ['its removal', () => alerts.removeAllAlerts()],
    ['a screen that keeps alerts away', async () => alerts.keepAway()()],
  ])('is waited for from when it is asked for until %s', async (_, end) => {
    const answered = vi.fn();
    void alerts.alert('Вам начислено 200 бонусов');
    void alerts.answered().then(answered);
    await shown();
    expect(answered).not.toHaveBeenCalled();
    await end();
    await vi.waitUntil(() => answered.mock.calls.length);
  });

  it('has a question at the table answered first, like an alert', async () => {
    const question = await TestBed.inject(PopoverController).create({ component: Question, animated: false });
    await question.present();
    const answered = vi.fn();
    void alerts.answered().then(answered);
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(answered).not.toHaveBeenCalled();
    await question.dismiss(true);
    await vi.waitUntil(() => answered.mock.calls.length);
  });

  it('removes all alerts: notices settle, a question settles without an answer', async () => {
    const asked = alerts.confirm({ header: 'Удалить?' });
    await shown(1);
    const notice = alerts.alert('Готово');
    await shown(2);
    const top = open().at(-1);

    expect(await alerts.removeAllAlerts()).toBe(top);
    expect(await notice).toBe(true);
    expect(open()).toEqual([]);
    expect(await asked).toBeUndefined();
  });

  it('lets nobody wait for ever on a question that a screen keeps away, but none tries again meanwhile', async () => {
    const settled = vi.fn();
    const ask = (header: string) => alerts.confirm({ header }).then((answer) => settled(header, answer));
    void ask('Открыт');
    await shown();
    void ask('На пути');
    const allow = alerts.keepAway();
    void ask('Новый');

    await vi.waitUntil(() => settled.mock.calls.length);
    await shown(0);
    expect(settled.mock.calls).toEqual([['Открыт', undefined]]);
    allow();
    await vi.waitUntil(() => settled.mock.calls.length === 3);
    expect(settled.mock.calls.every(([, answer]) => answer === undefined)).toBe(true);
  });

  it('does not call a notice read that a screen has removed, or kept away', async () => {
    const pause = () => new Promise((resolve) => setTimeout(resolve, 50));
    const removed = alerts.alert('Открыт');
    await shown();
    await pause(); // it has come in
    const allow = alerts.keepAway();
    const keptAway = alerts.error('Новый');
    await pause();
    allow();
    expect(await Promise.all([removed, keptAway])).toEqual([false, false]);
  });
});
