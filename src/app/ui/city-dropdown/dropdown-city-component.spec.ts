import type { ComponentFixture } from '@angular/core/testing';
import { AlertService } from '../../core/alerts';
import { ApiService } from '../../core/server';
import { type HeldClock, holdClock, renderPage } from '../../../testing';
import { DropdownCityComponent } from './index';

const CITIES = ['Казань', 'Набережные Челны', 'Рязань', 'г. Бор'].map((name, i) => ({
  id: String(i + 5),
  name,
}));

describe('the city field', () => {
  const profileCityList = vi.fn(async () => ({ success: true, city_list: CITIES }));
  const error = vi.fn();
  let clock: HeldClock;
  let fixture: ComponentFixture<DropdownCityComponent>;
  let told: unknown[];

  async function show(inputs: Record<string, unknown> = {}): Promise<void> {
    clock = holdClock('2026-03-01T12:00');
    told = [];
    fixture = renderPage(DropdownCityComponent, {
      inputs: { cityIsEnabled: true, ...inputs },
      listen: { cityIdSelected: (id) => told.push(id) },
      providers: [
        { provide: ApiService, useValue: { profileCityList } },
        { provide: AlertService, useValue: { error } },
      ],
    });
    await clock.pass(600);
    fixture.detectChanges();
  }
  const field = () => fixture.nativeElement.querySelector('input') as HTMLInputElement;
  const matches = () =>
    Array.from<HTMLElement>(fixture.nativeElement.querySelectorAll('ul:not([hidden]) li'));
  async function type(text: string): Promise<void> {
    field().value = text;
    field().dispatchEvent(new Event('input'));
    await clock.pass(20);
  }

  it.each([
    ['5', 'Казань'],
    ['99', ''],
  ])('tells the given id %s before and after the list has come, and shows "%s"', async (cityId, name) => {
    await show({ cityId });
    expect(told).toEqual([cityId, cityId]);
    expect(field().value).toBe(name);
  });

  it('stands where the organisation has no cities', async () => {
    profileCityList.mockResolvedValueOnce({ success: true, city_list: [] });
    await show({ cityId: '5' });
    expect([told, field().value]).toEqual([['5', '5'], '']);
  });

  it('narrows the list by what is typed, and tells only a choice', async () => {
    await show();
    told = [];
    await type('зан ');
    expect(matches().map((match) => match.textContent?.trim())).toEqual(['Казань', 'Рязань']);
    field().dispatchEvent(new Event('blur'));
    await clock.pass(490);
    matches()[1].click();
    await clock.pass(20);
    expect(told).toEqual(['7']);
    expect([field().value, matches().length]).toEqual(['Рязань', 0]);

    await type('эээ');
    expect(matches()).toEqual([]);
    expect(told).toEqual(['7']);
  });

  it.each([
    ['казань ', 'Казань', ['5']],
    ['г. Казань', 'Казань', ['5']],
    ['г. Бор', 'г. Бор', ['8']],
    ['набережные-челны', 'Набережные Челны', ['6']],
    ['зан', 'Рязань', []],
    ['—', 'Рязань', []],
    ['', 'Рязань', []],
    ['рязань', 'Рязань', []],
  ])('left with "%s" shows %s, the city that will be saved', async (text, shown, news) => {
    await show({ cityId: '7' });
    told = [];
    await type(text);
    field().dispatchEvent(new Event('blur'));
    expect(told).toEqual(news);
    await clock.pass(20);
    expect(field().value).toBe(shown);
  });

  it('takes a whole name also when Enter sends the form', async () => {
    await show();
    told = [];
    await type('Казань');
    field().dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    expect(told).toEqual(['5']);
  });

  it('keeps the text that was left before the list has come, and then takes it', async () => {
    profileCityList.mockImplementationOnce(async () => {
      await new Promise((resolve) => setTimeout(resolve, 3000));
      return { success: true, city_list: CITIES };
    });
    await show();
    await type('казань');
    field().dispatchEvent(new Event('blur'));
    await clock.pass(1000);
    expect([field().value, told]).toEqual(['казань', []]);
    await clock.pass(3000);
    expect([field().value, told.at(-1)]).toEqual(['Казань', '5']);
  });

  it('asks for a refused list again when the guest opens the field, and then takes the city', async () => {
    profileCityList.mockRejectedValueOnce({ success: false });
    await show();
    expect(error).toHaveBeenCalledOnce();
    field().click();
    await type('Казань');
    field().dispatchEvent(new Event('blur'));
    await clock.pass(600);
    expect([field().value, told.at(-1)]).toEqual(['Казань', '5']);
  });

  it('keeps what is typed before the list has come, and then finds it', async () => {
    profileCityList.mockImplementationOnce(async () => {
      await new Promise((resolve) => setTimeout(resolve, 3000));
      return { success: true, city_list: CITIES };
    });
    await show({ cityId: '5' });
    document.body.append(fixture.nativeElement);
    field().focus();
    await type('ряз');
    expect(matches()).toEqual([]);
    await clock.pass(3000);
    expect(field().value).toBe('ряз');
    expect(matches().map((match) => match.textContent?.trim())).toEqual(['Рязань']);
  });

  it('is used by the keyboard, whose Escape closes the list only', async () => {
    await show();
    const outside = vi.fn();
    fixture.nativeElement.addEventListener('keydown', outside);
    const press = async (key: string) => {
      field().dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
      await clock.pass(20);
    };
    await type('');
    await press('ArrowUp');
    await press('Enter');
    expect(told.at(-1)).toBe('8');
    await type('');
    await press('Escape');
    expect(matches()).toEqual([]);
    expect(outside).not.toHaveBeenCalled();
    await press('Escape');
    expect(outside).toHaveBeenCalledOnce();
  });

  it('can be closed to changes, or left out', async () => {
    await show({ canChangeCity: false });
    expect([field().readOnly, fixture.nativeElement.className]).toEqual([
      true,
      expect.stringContaining('read-only'),
    ]);
    fixture.componentRef.setInput('cityIsEnabled', false);
    fixture.detectChanges();
    expect(field()).toBeNull();
  });
});
