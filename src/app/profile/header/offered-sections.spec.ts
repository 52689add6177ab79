import type { DeliveryPaymentGroup } from '../../order/settings';
import { offeredSections } from './offered-sections';

const shop = {
  payment_types: { 200: null },
  is_delivery_enabled: true,
  is_individual_delivery_payment: true,
};
const online = { card_online: true };

it.each<[string, DeliveryPaymentGroup[], boolean, boolean, boolean]>([
  ['no groups: the shop decides', [], true, true, true],
  ['groups that the look does not weigh', [{ takeaway: true }], false, true, true],
  ['take-away paid online', [{ takeaway: true, condition: { takeaway: online } }], true, true, false],
  [
    'online only for a kind that is off',
    [{ delivery: true, condition: { preorder: online } }],
    true,
    false,
    true,
  ],
])('%s', (_, delivery_payment_groups, weighs, cards, addresses) => {
  expect(offeredSections({ ...shop, delivery_payment_groups }, weighs)).toEqual({ cards, addresses });
});

it('offers neither where one pays in cash and nothing is delivered', () => {
  expect(offeredSections({ payment_types: { 100: {} } }, true)).toEqual({ cards: false, addresses: false });
});
