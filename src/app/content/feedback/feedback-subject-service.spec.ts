import { TestBed } from '@angular/core/testing';
import { ModalCtrlService } from '../../core/modals';
import { holdClock } from '../../../testing';
import { ApiService } from '../../core/server';
import { FeedbackSubjectService } from './feedback-subject-service';
import { feedbackTypesOf } from './feedback-types';

const PURCHASES = [
  { id: 'delivery-1', order_type: 10 },
  { id: 'delivery-2', order_type: 10 },
  { id: 'take-away', order_type: 20 },
  { id: 'at a table', order_type: 50, physical_sale_point_id: 'hall' },
  { id: 'till-1', order_type: null, physical_sale_point_id: 'centre' },
  { id: 'till-2', physical_sale_point_id: 'station' },
];

const PAGE = 5;

function setUp() {
  const purchaseList = vi.fn(({ limit = PAGE }) => Promise.resolve({ list: PURCHASES.slice(0, limit) }));
  TestBed.configureTestingModule({
    providers: [
      FeedbackSubjectService,
      { provide: ApiService, useValue: { purchaseList } },
      { provide: ModalCtrlService, useValue: { openModal: () => Promise.resolve({ id: 'own choice' }) } },
    ],
  });
  return { subject: TestBed.inject(FeedbackSubjectService), purchaseList };
}

describe('what a rating is about', () => {
  it.each([
    ['delivery-2', { type: 'delivery', orderId: 'delivery-2', salePointId: null }],
    ['take-away', { type: 'takeAway', orderId: 'take-away', salePointId: null }],
    ['till-2', { type: 'restaurant', orderId: null, salePointId: 'station' }],
    ['at a table', { type: 'restaurant', orderId: null, salePointId: 'hall' }],
    [undefined, { type: 'restaurant', orderId: null, salePointId: 'centre' }],
  ])('opened for %s', async (purchase, sent) => {
    const { subject, purchaseList } = setUp();
    await subject.uploadOrderTypes(purchase);
    expect(purchaseList).toHaveBeenCalledTimes(purchase ? 1 : 2); // all orders come with one answer
    expect(subject.takeForSending()).toEqual(sent);
  });

  it('asks again after a lost answer, goes on after two, and leaves alone what the guest has chosen', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { subject, purchaseList } = setUp();
    const lose = () => purchaseList.mockRejectedValueOnce(new Error('offline'));
    lose();
    await subject.uploadOrderTypes('take-away');
    expect(subject.takeForSending().orderId).toBe('take-away');
    lose();
    lose();
    await Promise.all([subject.uploadOrderTypes(), subject.selectAddress()]);
    expect(subject.orderSelected.delivery()?.id).toBe('delivery-1');
    subject.currentFeedbackType.set('restaurant');
    expect([subject.loading(), subject.takeForSending().salePointId]).toEqual([false, 'own choice']);
  });

  it.each([
    ['until the visits have come', 2500, 'centre'],
    ['but no longer than 5 s', Infinity, null],
  ])('is waited for %s', async (_case, late, salePointId) => {
    const clock = holdClock('2025-12-26T12:00');
    const { subject, purchaseList } = setUp();
    purchaseList.mockImplementation(
      () => new Promise((resolve) => late < Infinity && setTimeout(resolve, late, { list: PURCHASES })),
    );
    void subject.uploadOrderTypes();
    const sent = vi.fn();
    void subject.hasProposed().then(() => sent(subject.takeForSending().salePointId));
    const wait = Math.min(late, 5000);
    await clock.pass(wait - 100);
    expect(sent).not.toHaveBeenCalled();
    await clock.pass(200);
    expect(sent).toHaveBeenCalledWith(salePointId);
  });

  it.each([
    [false, [], 'restaurant,takeAway,delivery'],
    [true, [{ takeaway: true }, { delivery: true }], 'restaurant,delivery,takeAway'],
    [true, [{ takeaway: true }], 'restaurant,takeAway'],
    [true, [], 'restaurant'],
  ])('with payment by groups %s and %j has the tabs %s', (isByGroups, groups, tabs) => {
    const shop = {
      is_individual_delivery_payment: isByGroups,
      delivery_payment_groups: groups,
      is_take_away_enabled: true,
      is_delivery_enabled: true,
    };
    expect(feedbackTypesOf(shop).join()).toBe(tabs);
  });
});
