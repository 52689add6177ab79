import { TestBed } from '@angular/core/testing';
import { settle, startOrderEngine } from '../../../testing/start-order-engine';
import { SalePointListModal } from './sale-point-list-modal';

it('lists each id once, numbers ascending, marks the current point and closes with the tapped one', async () => {
  const sale_point_list = ['b', '12', '3', 'a', '3'].map((id, place) => ({ id, name: `${id} at ${place}` }));
  const { closed } = await startOrderEngine({ replies: { 'sale-point-list': { sale_point_list } } });
  const fixture = TestBed.createComponent(SalePointListModal);
  fixture.componentRef.setInput('currentSalePointId', '12');
  await settle();
  const rows = [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('[role=radio]')];
  expect(rows.map((row) => [row.textContent.trim(), row.getAttribute('aria-checked')])).toEqual([
    ['3 at 2', 'false'],
    ['12 at 1', 'true'],
    ['b at 0', 'false'],
    ['a at 3', 'false'],
  ]);
  rows[0].click();
  expect(closed).toEqual([sale_point_list[2]]);
});
