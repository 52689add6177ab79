import { AuthService } from '../../core/identity';
import { NavService } from '../../core/navigation';
import { StorageService } from '../../core/storage';
import { holdClock, renderPage } from '../../../testing';
import { MainPageStateService } from '../data';
import { ReceiptPromptComponent } from './receipt-prompt-component';

it('asks once a day, three times in all', async () => {
  const stored = new Map<string, unknown>();
  const clock = holdClock('2025-12-26T12:00');
  const providers = [
    { provide: AuthService, useValue: { isLogged: () => true } },
    { provide: NavService, useValue: {} },
    { provide: MainPageStateService, useValue: { is_agreed_receive_electronic_receipt: false } },
    {
      provide: StorageService,
      useValue: {
        get: async (key: string) => ({ value: stored.get(key) ?? null }),
        set: async (key: string, value: unknown) => void stored.set(key, String(value)),
      },
    },
  ];
  const fixture = renderPage(ReceiptPromptComponent, { providers });
  const isAsked = async () => {
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
    await clock.pass(0);
    fixture.detectChanges();
    const close = fixture.nativeElement.querySelector('.icon-button') as HTMLElement | null;
    close?.click();
    fixture.detectChanges();
    await clock.pass(0);
    return !!close;
  };
  const answers: boolean[] = [];
  for (const day of [26, 26, 27, 28, 29]) {
    clock.setNow(`2025-12-${day}T12:00`);
    answers.push(await isAsked());
  }
  expect(answers).toEqual([true, false, true, true, false]);
  expect(stored.get('countingDaysReceipt')).toBe('3');
});
