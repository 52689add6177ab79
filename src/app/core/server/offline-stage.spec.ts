import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideKit } from '../kit';
import { fakeServer } from '../../../testing';
import { ORDER_AREA } from '../../order/area';
import { AREAS } from '../areas';
import { GlobalWindow } from '../platform/global-window';
import { ApiCachedService } from './api-cached-service';
import { OfflineStageService } from './offline-stage-service';

async function setUp(replies: Parameters<typeof fakeServer>[0]) {
  localStorage.clear();
  TestBed.configureTestingModule({
    providers: [provideKit(), provideRouter([]), { provide: AREAS, useValue: [ORDER_AREA] }],
  });
  TestBed.inject(GlobalWindow).ORGANIZATION_ID = 'org';
  const server = fakeServer(replies);
  const stage = TestBed.inject(OfflineStageService);
  await stage.ready();
  return { server, stage, copies: TestBed.inject(ApiCachedService) };
}

it('the buyer and a code that pays with the saved card are at hand without a connection', async () => {
  const { server, stage, copies } = await setUp({
    'buyer-info': { name: 'Anna' },
    'acquiring-client-buyer-card-list': { data: [{ id: '7' }, { id: '8' }] },
    'order-code-generate': { order_code: '123' },
  });

  await stage.cacheOfflineData();

  expect(server.calls.at(-1)?.body).toEqual({ card_payment: true, card_id: '7' });
  expect(await copies.buyerInfo()).toMatchObject({ name: 'Anna' });
  expect(await copies.generateCode()).toMatchObject({ order_code: '123' });
  expect(await copies.appStart()).toBeNull();
  localStorage.setItem('org_app-start', '{"style":');
  expect(await copies.appStart()).toBeNull();
});

it('a copy that cannot be had stops neither the others nor the start', async () => {
  const consoleError = vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(console, 'warn').mockReturnValue();
  const { stage, copies } = await setUp({
    'buyer-info': { success: false },
    'acquiring-client-buyer-card-list': 0,
    'order-code-generate': { order_code: '123' },
  });

  await expect(stage.cacheOfflineData()).resolves.toBeUndefined();

  expect(await copies.generateCode()).toMatchObject({ order_code: '123' });
  expect(consoleError).toHaveBeenCalledOnce();
});
