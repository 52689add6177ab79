import { renderPage } from '../../../testing';
import { ModalCtrlService } from '../../core/modals';
import { DateFieldComponent } from './index';

it('tells only another date, and goes on showing the one that the form has made of it', async () => {
  const told: unknown[] = [];
  const openModal = vi.fn(async () => '2026-03-04T10:00:00').mockResolvedValueOnce('2026-03-05T10:00:00');
  const fixture = renderPage(DateFieldComponent, {
    inputs: { label: 'Дата', value: '2026-03-05' },
    listen: { valueChange: (date) => told.push(date) },
    providers: [{ provide: ModalCtrlService, useValue: { openModal } }],
  });
  fixture.nativeElement.querySelector('button').click();
  await openModal.mock.results[0].value;
  fixture.nativeElement.querySelector('button').click();
  await vi.waitFor(() => expect(told).toEqual(['2026-03-04']));
  fixture.detectChanges();
  expect(fixture.nativeElement.textContent).toContain('05.03.2026');
});
