import { TestBed } from '@angular/core/testing';
import { AlertService } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import { ApiService } from '../../core/server';
import { VariablesStateService } from '../../core/texts';
import { BonusGiftService } from './bonus-gift-service';

const [ME, ANNA, IVAN] = ['79000000000', '79000000001', '79000000002'];

beforeEach(() => localStorage.clear());

const confirm = vi.fn();

function start() {
  const asked = new Map<string, (reply: object | Promise<never>) => void>();
  const presentBonus = vi.fn(() => Promise.resolve({ bonus_write_off: 1 }));
  const api = {
    referralInfo: () => Promise.resolve({ is_found: true }),
    maxBonusForPresent: (phone: string) => new Promise((resolve) => asked.set(phone, resolve)),
    presentBonus,
  };
  TestBed.configureTestingModule({
    providers: [
      BonusGiftService,
      { provide: ApiService, useValue: api },
      { provide: AlertService, useValue: { alert: vi.fn(), error: vi.fn(), confirm } },
      { provide: NavService, useValue: { main: vi.fn() } },
      { provide: VariablesStateService, useValue: { getVariable: (key: string) => key.split('.').at(-1) } },
    ],
  });
  const turn = () => new Promise((resolve) => setTimeout(resolve));
  const answer = async (phone: string, reply: object | Error) => {
    await turn();
    asked.get(phone)!(reply instanceof Error ? Promise.reject(reply) : reply);
    await turn();
  };
  return { gift: TestBed.inject(BonusGiftService), answer, presentBonus };
}

describe('a gift of bonuses', () => {
  it('goes to the last number, whatever answers come late, and needs no word about purchases', async () => {
    const { gift, answer, presentBonus } = start();
    void gift.checkMyNumber(ME);
    void gift.checkFriend(ANNA);
    void gift.checkFriend(IVAN);
    await answer(IVAN, { max_bonus: 50 });
    await answer(ANNA, { max_bonus: 900, purchase_exists: false });
    await answer(ME, { max_bonus: 900 });

    const fits = (amount: string) => (gift.bonusChange(amount), gift.canSend());
    expect(['', '0', '51', '50'].map(fits)).toEqual([false, false, false, true]);
    await gift.presentBonus();
    await gift.presentBonus();
    expect(presentBonus.mock.calls).toEqual([[IVAN, 50]]);
  });

  it('goes to a number of the country that was chosen before the app was started anew', async () => {
    localStorage.setItem('country', JSON.stringify({ mask: '+375 (**) ***-**-**' }));
    const { gift, answer } = start();
    await new Promise((resolve) => setTimeout(resolve));
    void gift.checkFriend('375291234567');
    await answer('375291234567', { max_bonus: 50 });
    expect(gift.canPresent()).toBe(true);
  });

  it('whose answer is lost is given again only to the measure of what is left, and when the buyer says so', async () => {
    const { gift, answer, presentBonus } = start();
    const check = gift.checkFriend(ANNA);
    await answer(ANNA, { max_bonus: 50 });
    await check;
    gift.bonusChange('30');
    presentBonus.mockRejectedValueOnce({ error_description: 'Нет связи' });
    await gift.presentBonus();

    const tap = async (left: number) => {
      const given = gift.presentBonus();
      await answer(ANNA, { max_bonus: left });
      await given;
    };
    await tap(20);
    expect([confirm.mock.calls.length, gift.canSend()]).toEqual([0, false]);
    gift.bonusChange('20');
    confirm.mockResolvedValueOnce(true);
    await tap(20);
    expect(confirm).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ yesText: 'Подарить ещё раз' }));
    expect(presentBonus.mock.calls).toEqual([
      [ANNA, 30],
      [ANNA, 20],
    ]);
  });

  it('that the server refuses needs no question, and is held against what is left', async () => {
    const { gift, answer, presentBonus } = start();
    void gift.checkFriend(ANNA);
    await answer(ANNA, { max_bonus: 50 });
    gift.bonusChange('30');
    presentBonus.mockRejectedValueOnce({ success: false });
    await gift.presentBonus();
    await answer(ANNA, { max_bonus: 20 });
    expect(gift.canSend()).toBe(false);
    gift.bonusChange('20');
    await gift.presentBonus();
    expect(presentBonus.mock.calls).toEqual([
      [ANNA, 30],
      [ANNA, 20],
    ]);
  });

  it('can be looked up again after a failure', async () => {
    const { gift, answer } = start();
    void gift.checkFriend(ANNA);
    await answer(ANNA, new Error('offline'));
    expect([gift.canPresent(), gift.missed()]).toEqual([false, ANNA]);
    void gift.checkFriend(gift.missed());
    await answer(ANNA, { max_bonus: 50 });
    expect([gift.canPresent(), gift.missed()]).toEqual([true, '']);
  });

  it('is off once the number has been changed', async () => {
    const { gift, answer } = start();
    void gift.checkFriend(ANNA);
    await answer(ANNA, { max_bonus: 50 });
    gift.bonusChange('5');
    gift.forgetFriend();
    expect([gift.canPresent(), gift.canSend(), gift.message()]).toEqual([false, false, '']);
  });

  it.each([
    [{ max_bonus: 50, purchase_exists: false }, 'onePurchaseToGift'],
    [{ max_bonus: 0 }, 'notEnoughBonus'],
  ])('is refused by a late %j about the buyer', async (reply, message) => {
    const { gift, answer } = start();
    void gift.checkMyNumber(ME);
    void gift.checkFriend(ANNA);
    await answer(ANNA, { max_bonus: 50 });
    await answer(ME, reply);
    expect([gift.mayGive(), gift.canPresent(), gift.message()]).toEqual([false, false, message]);
  });
});
