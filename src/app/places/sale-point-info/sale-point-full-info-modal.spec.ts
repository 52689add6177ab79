import { TestBed } from '@angular/core/testing';
import {
  type OrderEngineOptions,
  product,
  settle,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { AlertService } from '../../core/alerts';
import { ModalCtrlService } from '../../core/modals';
import type { SalePoint, SalePointContentItem } from '../../core/server';
import { OrderSalePointStateService } from '../../order/type-and-place';
import { NavigationActionService } from '../../shell/actions';
import { SalePointFullInfoModal } from './sale-point-full-info-modal';

beforeEach(() => localStorage.clear());

const withPage = (page: Partial<SalePointContentItem>) => ({
  mobile_app_content_items: [{ id: 'page', ...page }],
});

async function open(fields: Partial<SalePoint>, replies?: OrderEngineOptions['replies']) {
  const engine = await startOrderEngine({ replies });
  const closeModal = vi.spyOn(engine.get(ModalCtrlService), 'closeModal').mockResolvedValue();
  const doAction = vi
    .spyOn(engine.get(NavigationActionService), 'doAction')
    .mockReturnValue(undefined as never);
  const fixture = TestBed.createComponent(SalePointFullInfoModal);
  fixture.componentRef.setInput('salePointInfo', { id: '1', name: 'Кафе', ...fields });
  await settle();
  return { ...engine, doAction, closeModal, sheet: fixture.nativeElement as HTMLElement };
}

it.each([
  ['{7,12}', '12', 1],
  ['{7,8}', '7', 0],
  ['{}', '12', 1],
])(
  'at a point of the brands %s orders from %s, though they are told after the taps',
  async (ids, brandId, count) => {
    let tell!: (reply: object) => void;
    const { sheet, cart, get, doAction, closeModal } = await open(
      withPage({ content_text: '<p class="order-delivery"><b>Заказать</b></p>' }),
      { 'content-item': () => new Promise((resolve) => (tell = resolve)) },
    );
    const place = get(OrderSalePointStateService);
    place.setBrandId('12');
    cart.add({ product: product('latte') });
    vi.spyOn(get(AlertService), 'askUser').mockResolvedValue('new');
    sheet.querySelector('b')!.click();
    sheet.querySelector('b')!.click();
    tell({ item: { physical_sale_point: { organization_brand_ids: ids } } });
    await vi.waitFor(() => expect(closeModal).toHaveBeenCalledOnce());
    expect([place.brandId, cart.countProduct('latte')]).toEqual([brandId, count]);
    expect(doAction).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ action: 'shop' }));
  },
);

it('shows that an order waits for its brand, and meanwhile lets the other buttons work', async () => {
  let tell!: (reply: object) => void;
  const { sheet, doAction } = await open(
    withPage({ content_text: '<p class="order-delivery">Заказать</p><p class="booking">Бронь</p>' }),
    { 'content-item': () => new Promise((resolve) => (tell = resolve)) },
  );
  const order = sheet.querySelector<HTMLElement>('.order-delivery')!;
  order.click();
  sheet.querySelector<HTMLElement>('.booking')!.click();
  await settle();
  expect(order.getAttribute('aria-busy')).toBe('true');
  expect(doAction).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ action: 'signup' }));
  tell({ item: {} });
  await settle();
  expect(order.getAttribute('aria-busy')).toBeNull();
  expect(doAction).toHaveBeenLastCalledWith(expect.objectContaining({ action: 'shop' }));
});

it('shows the video in place of the pictures, and nothing that runs', async () => {
  const hostile = '<img src="x" onerror="steal()"><script>steal()</script><a href="javascript:steal()">a</a>';
  const video_url = `<iframe src="https://video.example/1"></iframe><iframe src="javascript:steal()"></iframe>`;
  const page = { content_title: hostile, content_text: hostile, content_images: '["a.jpg"]', video_url };
  const { sheet } = await open(withPage(page), { 'content-item': { item: {} } });
  expect(sheet.innerHTML).not.toContain('steal');
  expect([sheet.querySelectorAll('iframe').length, sheet.querySelector('app-picture-slider')]).toEqual([
    1,
    null,
  ]);
});

const order_time = { in_work: { mon: true } };
const today = { period: 'Открыто с 9 до 18', shortPeriod: '', is_all_day: false, working_today: true };

it.each<[Partial<SalePoint>, string]>([
  [{ order_time, working_time_today: today }, 'Открыто с 9 до 18'],
  [{ order_time, working_time_today: { ...today, is_all_day: true } }, 'Круглосуточно'],
  [{ order_time, working_time_today: { ...today, working_today: false } }, 'Сегодня не работает'],
  [{ order_time, working_today: false }, 'Сегодня не работает'],
  // nobody has entered the hours
  [{ order_time: null, working_time_today: { ...today, working_today: false } }, ''],
  [{ order_time: '{"in_work":[]}', working_today: false }, ''],
])('on the plain card of %j says "%s"', async (fields, text) => {
  const { sheet } = await open(fields);
  expect(sheet.querySelector('app-sale-point-hours')!.textContent).toBe(text);
});

it('tells the hours of a point that comes without them, as from the main page', async () => {
  const daily = (time: string) =>
    Object.fromEntries(['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'].map((day) => [day, time]));
  const { sheet } = await open({
    working_today: true,
    order_time: {
      in_work: daily(''),
      time_start_hours: daily('09'),
      time_start_minutes: daily('00'),
      time_end_hours: daily('18'),
      time_end_minutes: daily('30'),
    },
  });
  expect(sheet.querySelector('app-sale-point-hours')!.textContent).toBe('Открыто с 09:00 до 18:30');
});
