import { holdClock, renderPage } from '../../../testing';
import { AlertService } from '../../core/alerts';
import { ApiService } from '../../core/server';
import { CardActivatePageComponent } from './card-activate-page-component';

it('activates a card by its number as typed, once for a double tap, and keeps the number', async () => {
  const clock = holdClock('2026-03-01T12:00:00');
  const alerts = { alert: vi.fn(), error: vi.fn() };
  const refusal = { error_description: 'Нет такой' };
  const cardActivate = vi.fn().mockRejectedValueOnce(refusal).mockResolvedValue({});
  const page: HTMLElement = renderPage(CardActivatePageComponent, {
    providers: [
      { provide: AlertService, useValue: alerts },
      { provide: ApiService, useValue: { cardActivate } },
    ],
  }).nativeElement;
  const field = page.querySelector('input')!;
  const activate = () => page.querySelector<HTMLElement>('[type=submit]')!.click();
  await clock.pass(400);
  expect(document.activeElement).toBe(field);

  activate();
  field.value = ' 12 34';
  activate();
  await clock.pass(50);
  expect(alerts.error.mock.calls).toEqual([['Введите номер карты'], [refusal]]);

  activate();
  activate();
  await clock.pass(50);
  expect(cardActivate.mock.calls).toEqual([[{ card_number: ' 12 34' }], [{ card_number: ' 12 34' }]]);
  expect(alerts.alert).toHaveBeenCalledExactlyOnceWith('Карта', 'Карта успешно активирована!');
  expect(field.value).toBe(' 12 34');
});
