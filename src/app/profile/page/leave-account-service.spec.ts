import { OPEN_SHOP, settle, startOrderEngine } from '../../../testing/start-order-engine';
import { OrderType } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import { CartStore } from '../../order/params';
import { ShopSettingsStore } from '../../order/settings';
import { OrderTypeStateService } from '../../order/type-and-place';
import { LeaveAccountService } from './leave-account-service';

beforeEach(() => localStorage.clear());

it('an order that was begun at a table is asked for its type anew after a refused logout', async () => {
  const shop = { ...OPEN_SHOP, is_in_institution_enabled: true };
  const { get, said } = await startOrderEngine({ shop, replies: { logout: { success: false } } });
  get(OrderStateService).setDeskNumber('7');
  get(ShopSettingsStore).updateOrderTypes();
  const [inShop] = get(CartStore).correctOrderTypes;
  expect(inShop.code).toBe(OrderType.TYPE_IN_INSTITUTION);
  get(OrderTypeStateService).setType(inShop);
  await get(LeaveAccountService).exitFromApp();
  await settle();
  const offered = get(CartStore).correctOrderTypes.map(({ code }) => code);
  expect([said.length, get(OrderTypeStateService).type, offered]).toEqual([1, null, [10, 20]]);
});
