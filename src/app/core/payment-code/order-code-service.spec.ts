import { TestBed } from '@angular/core/testing';
import { AlertService } from '../alerts/alert-service';
import { formatDate } from '../dates/format-date';
import { holdClock } from '../../../testing';
import { ApiService } from '../server/api-service';
import { StorageService } from '../storage/storage-service';
import { OrderCodeService, stillWorks } from './order-code-service';

describe('OrderCodeService', () => {
  const expired_at = formatDate(new Date(Date.now() + 600_000), 'yyyy-MM-dd HH:mm'); // as the server writes it
  const list = [
    { type: 1, order_code: '4821', expired_at },
    { type: 1, order_code: '<b>А7</b>', expired_at },
    { type: 4, order_code: '1', expired_at },
  ];
  const drawnList = [
    { kind: 'number', content: '4821', expired_at },
    { kind: 'text', content: '<b>А7</b>', expired_at },
    { kind: 'text', content: '', expired_at },
  ];
  const generateCode = vi.fn();
  const error = vi.fn();
  let codes: OrderCodeService;
  const stored = async () => (await TestBed.inject(StorageService).get('codeTemplateHtml')).value;

  beforeEach(async () => {
    vi.resetAllMocks();
    TestBed.configureTestingModule({
      providers: [
        { provide: ApiService, useValue: { generateCode } },
        { provide: AlertService, useValue: { error } },
      ],
    });
    codes = TestBed.inject(OrderCodeService);
    await TestBed.inject(StorageService).set('codeTemplateHtml', 'old');
  });

  it.each([
    { cardId: undefined, reply: { list }, drawn: drawnList, kept: JSON.stringify(list) },
    { cardId: 'card', reply: { list }, drawn: drawnList, kept: 'old' },
    {
      cardId: undefined,
      reply: { order_code: '77' },
      drawn: [{ kind: 'number', content: '77' }],
      kept: 'old',
    },
  ])(
    'draws $reply for card $cardId and keeps $kept for the offline page',
    async ({ cardId, reply, drawn, kept }) => {
      generateCode.mockResolvedValue(reply);
      expect(await codes.getCodeHtml(1, cardId)).toEqual(drawn);
      expect(await stored()).toBe(kept);
    },
  );

  it('tells of a failed request, but not where nobody has asked for a code', async () => {
    const failure = { error_description: 'Нет связи' };
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    generateCode.mockRejectedValue(failure);
    error.mockReturnValue(new Promise(() => undefined)); // nobody taps "OK", and nobody waits for that
    await codes.getNewOfflineOrderCode();
    expect(error).not.toHaveBeenCalled();
    expect(await codes.getCodeHtml(1, 'card')).toEqual([]);
    expect(error).toHaveBeenCalledWith(failure);
    expect(await stored()).toBe('old');
  });

  it('renews the codes of the offline page once they are five minutes old, or did not come', async () => {
    const clock = holdClock('2026-03-01');
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    generateCode.mockRejectedValueOnce({}).mockResolvedValue({ list });
    const asked: number[] = [];
    for (const minutes of [0, 1, 4, 2]) {
      await clock.pass(minutes * 60_000);
      await codes.getNewOfflineOrderCode();
      asked.push(generateCode.mock.calls.length);
    }
    expect(asked).toEqual([1, 2, 2, 3]);
  });

  it('gives the stored codes that still work while the server is out of reach', async () => {
    const old = { type: 1, order_code: '1111', expired_at: '2020-01-01 00:00:00' };
    vi.spyOn(Date, 'parse').mockReturnValue(NaN); // older iPhones cannot read this form
    await TestBed.inject(StorageService).set('codeTemplateHtml', [old, ...list]);
    vi.spyOn(console, 'error').mockReturnValue();
    const failure = { error_description: 'Нет связи', url: '/api/order-code-generate' };
    generateCode.mockRejectedValue(failure);
    expect(await codes.getCodeHtml(1)).toEqual(drawnList);
    expect(error).not.toHaveBeenCalled(); // it would lie over the codes
    expect(await codes.getCodeHtml(1, 'card')).toEqual([]);
    expect(error).toHaveBeenCalledWith(failure);
  });

  it('gives the digits of a code whose type the brand has not set', async () => {
    generateCode.mockResolvedValue({ order_code: 482916 });
    for (const type of [0, NaN])
      expect(await codes.getCodeHtml(type)).toEqual([{ kind: 'number', content: '482916' }]);
  });

  it('takes a code that has just come for a good one, whatever the clock says', async () => {
    const clock = holdClock('2026-03-01T12:00:00');
    generateCode.mockResolvedValue({ list: [{ ...list[0], expired_at: '2026-03-01 05:10' }] });
    const [code] = await codes.getCodeHtml(1);
    await clock.pass(299_000);
    expect([stillWorks(code), (await codes.getStoredCodes()).length]).toEqual([true, 1]);
    await clock.pass(2000);
    expect([stillWorks(code), (await codes.getStoredCodes()).length]).toEqual([false, 0]);
  });

  it('asks for no second code while one is on its way to the guest', async () => {
    let answer!: (reply: object) => void;
    generateCode.mockReturnValue(new Promise((resolve) => (answer = resolve)));
    const shown = codes.getCodeHtml(1);
    await codes.getNewOfflineOrderCode();
    answer({ order_code: '77' });
    await shown;
    await codes.getNewOfflineOrderCode();
    expect(generateCode).toHaveBeenCalledTimes(1);
  });

  it('gives the stored codes after some seconds without an answer, and waits on where there are none', async () => {
    const clock = holdClock('2026-03-01');
    const shown: unknown[] = [];
    const open = () => void codes.getCodeHtml(1).then((drawn) => shown.push(drawn));
    let answer!: (reply: object) => void;
    generateCode.mockReturnValue(new Promise((resolve) => (answer = resolve)));
    open();
    await clock.pass(20_000);
    expect(shown).toEqual([]);
    answer({ list });
    await clock.pass(10);
    expect(shown).toEqual([drawnList]);

    const late = vi.fn();
    generateCode.mockReturnValue(new Promise((resolve) => (answer = resolve)));
    void codes.getCodeHtml(1, undefined, undefined, late).then((drawn) => shown.push(drawn));
    await clock.pass(5000);
    expect(shown).toEqual([drawnList, drawnList]);
    answer({ order_code: '77' }); // the till may take only this one now
    await clock.pass(10);
    expect(late).toHaveBeenCalledExactlyOnceWith([{ kind: 'number', content: '77' }]);
    expect(error).not.toHaveBeenCalled();
  });
});
