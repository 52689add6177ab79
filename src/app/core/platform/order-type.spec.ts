import { OrderType } from './order-type';

describe('OrderType', () => {
  it.each([
    [OrderType.TYPE_MENU, 'delivery', 'isDelivery', false, true],
    [OrderType.TYPE_TAKE_AWAY, 'takeaway', 'isTakeAway', true, true],
    [OrderType.TYPE_PREORDER, 'preorder', 'isPreorder', true, true],
    [OrderType.TYPE_BOOKING, 'booking', 'isBooking', true, true],
    [OrderType.TYPE_IN_INSTITUTION, 'in_institution', 'isOrderInShop', false, false],
  ] as const)('%i is "%s"', (code, value, test, needSalePoint, needAddress) => {
    const type = new OrderType(code, 'Меню');
    const holds = (['isDelivery', 'isTakeAway', 'isPreorder', 'isBooking', 'isOrderInShop'] as const).filter(
      (name) => type[name],
    );
    expect(type).toMatchObject({ value, needSalePoint, needAddress });
    expect(holds).toEqual([test]);
    expect(OrderType.getCodeByValue(value)).toBe(code);
  });

  it('knows nothing of other codes and words', () => {
    expect([new OrderType(60).value, OrderType.getCodeByValue('drone')]).toEqual([null, null]);
  });
});
