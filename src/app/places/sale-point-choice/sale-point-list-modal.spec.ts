import { TestBed } from '@angular/core/testing';
import { settle, startOrderEngine } from '../../../testing/start-order-engine';
import { SalePointListModal } from './sale-point-list-modal';

it('lists each id once, numbers ascending, marks the current point and closes with the tapped one', async () => {
  const sale_point_list = ['b', '12', '3', 'a', '3'].map((id, place) => ({ id, name: `${id} at ${place}` }));
  const { closed } = await startOrderEngine({ replies: { 'sale-point-list': { sale_point_list } } });
  const fixture = TestBed.createComponent(SalePointListModal);
  fixture.componentRef.setInput('currentSalePointId', '12');
  await settle();
  const rows = await vi.waitFor(() => {
    const all = (fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('[role=radio]');
    expect(all).not.toHaveLength(0);
    return [...all];
  });
  expect(rows.map((row) => [row.textContent.trim(), row.getAttribute('aria-checked')])).toEqual([
    ['3 at 2', 'false'],
    ['12 at 1', 'true'],
    ['b at 0', 'false'],
    ['a at 3', 'false'],
  ]);
  rows[0].click();
  expect(closed).toMatchObject([sale_point_list[2]]);
});

it('says so when there is none, and asks again after a failure', async () => {
  const { server } = await startOrderEngine({ replies: { 'sale-point-list': 500 } });
  const sheet = TestBed.createComponent(SalePointListModal).nativeElement as HTMLElement;
  const again = await vi.waitFor(() => {
    const button = sheet.querySelector<HTMLElement>('app-error-page button');
    expect(button).not.toBeNull();
    return button!;
  });
  server.replies['sale-point-list'] = { sale_point_list: null };
  again.click();
  await vi.waitFor(() => expect(sheet.textContent).toContain('Здесь пока нет заведений'));
});
