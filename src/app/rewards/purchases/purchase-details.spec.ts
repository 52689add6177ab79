/*
 * Checks how a purchase reply is split into goods and delivery, and how an address is put
 * together.
 */
import type { PurchaseInfo } from '../../core/server';
import { getFullAddress, purchaseDetails } from './purchase-details';

describe('the details of a purchase', () => {
  it('take the delivery out of the goods without changing the reply, and repeat only what is done', () => {
    const items = [{ name: 'Доставка', amount: 90 }, { name: 'Пицца' }, { name: 'Доставка', amount: 150 }];
    const reply = { purchase: { status: 1, items }, order: { id: '5' } } as PurchaseInfo;
    // The last delivery row wins, hence 150 and not 90, and status 1 is not a finished order, so
    // there is nothing to repeat.
    expect(purchaseDetails(reply)).toMatchObject({
      items: [{ name: 'Пицца' }],
      delivery_cost: 150,
      repeatId: undefined,
    });
    expect(items).toHaveLength(3);
  });

  it('name only the parts that the address has and the brand shows', () => {
    const address = { city: 'Тверь', street: 'Советская', house: '5' };
    expect(getFullAddress(address, () => '~', true)).toBe('Тверь, ~ Советская, ~ 5');
    // The house is left out although the address has one, because the last argument is false.
    expect(getFullAddress({ ...address, apartment: '12' }, () => '~', false)).toBe(
      'Тверь, ~ Советская, ~ 12',
    );
  });
});
