import { beforeEach, describe, expect, it, vi } from 'vitest';
import { pageOf } from '../testing/page-of';
import type { FileElementComponent } from './file-element-component';

beforeEach(() => void vi.useFakeTimers());
const ready = () => vi.advanceTimersByTime(1000);
const required = { use: true, message: 'Заполните' };
const WRONG = 'Некорректное значение';

describe('fields', () => {
  it.each([
    ['an address', 'emailInput', 'a@b.c', ''],
    ['no dot after the at sign', 'emailInput', 'a.b@c', WRONG],
    ['a text', 'textInput', 'Алсу', ''],
  ])('accept or refuse %s', (_, elementType, text, error) => {
    const page = pageOf([{ elementType, required }]);
    expect(page.error('1')).toBe(''); // nobody has been there yet
    page.type('1', text);
    expect(page.error('1')).toBe(error);
    page.control('1').value = '';
    page.control('1').dispatchEvent(new Event('input'));
    expect(page.error('1')).toBe('Заполните');
  });

  it.each([
    [{ min: 1, max: 10 }, '15', '15', 'Не больше 10'],
    [{ min: 1, max: 10 }, '0', '0', 'Не меньше 1'],
    [{ min: 1, max: 10 }, '2.6', '3', ''],
    [{ min: 1, max: 10 }, '', '', ''],
    [{ fractional: true }, '1,23456', '1.235', ''],
    [{ fractional: true }, '2,5', '2.5', ''],
    [undefined, '1-2', '1-2', WRONG],
    [undefined, 'около 7', '7', ''],
  ])('take a number within %o: "%s" becomes %s', (numberProps, typed, shown, error) => {
    const page = pageOf([{ elementType: 'numInput', numberProps }]);
    page.type('1', typed);
    expect([page.control('1').value, page.error('1')]).toEqual([shown, error]);
    if (!error) expect(page.values().at(-1) ?? 0).toBe(Number(shown));
  });

  it('call nothing wrong that is still being typed', () => {
    const page = pageOf([{ elementType: 'emailInput', required }]);
    page.control('1').value = 'alsu@';
    page.control('1').dispatchEvent(new Event('input'));
    expect(page.error('1')).toBe('');
    page.leave('1');
    expect(page.error('1')).toBe(WRONG);
  });

  it.each([
    ['9', '__:__'],
    ['25', '2_:__'],
    ['1763', '17:3_'],
    ['17639', '17:39'],
  ])('take the time "%s" as %s', (typed, shown) => {
    const page = pageOf([{ elementType: 'timepicker' }]);
    page.control('1').setSelectionRange(0, 0);
    page.type('1', typed);
    expect(page.control('1').value).toBe(shown);
  });

  it('report the time to which a visitor returns', () => {
    const page = pageOf([{ elementType: 'timepicker', defaultValue: '12:00' }]);
    page.type('1', '1300', true);
    page.type('1', '1200', true);
    expect(page.values().at(-1)).toBe('12:00:00');
  });

  it('report a time with seconds, a date by its day, and nothing for what is untouched', () => {
    const page = pageOf([
      { elementType: 'timepicker' },
      { elementType: 'datepicker', defaultValue: '05-03-2026' },
    ]);
    ready();
    expect(page.values()).toEqual(['', '05-03-2026']);
    expect(page.control('2').value).toBe('2026-03-05');
    page.type('1', '0930', true);
    page.control('2').value = '4026-05-01';
    page.control('2').dispatchEvent(new Event('input'));
    expect(page.values().slice(-2)).toEqual(['09:30:00', '01-01-3000']);
  });
});

describe('phone numbers', () => {
  it('fill the mask digit by digit and are reported when complete', () => {
    const page = pageOf([{ elementType: 'phoneInput', defaultValue: { phone: '7' } }]);
    expect(page.control('1').value).toBe('+7 (___) ___ - __ - __');
    page.control('1').click();
    page.type('1', '+', true); // what is left when the 7 is deleted, too
    page.type('1', '912345678');
    expect(page.values().at(-1)).toBe('');
    expect(page.error('1')).toBe(WRONG);
    page.type('1', '9');
    expect(page.control('1').value).toBe('+7 (912) 345 - 67 - 89');
    expect(page.values().at(-1)).toBe('79123456789');
    page.type('1', '9'); // the last key tapped twice
    expect([page.control('1').value, page.values().at(-1)]).toEqual([
      '+7 (912) 345 - 67 - 89',
      '79123456789',
    ]);
    page.type('1', '0'); // it may be of another country, and is not cut to fit
    expect([page.control('1').value, page.values().at(-1)]).toEqual(['+7912345678990', '']);
  });

  it.each([
    [undefined, '9123456789', '+7 (912) 345 - 67 - 89'],
    [undefined, '89123456789', '+7 (912) 345 - 67 - 89'],
    [undefined, '8123456789', '+7 (812) 345 - 67 - 89'],
    ['homeland', '89123456789', '+79123456789'],
    ['homeland', '79123456789', '+79123456789'],
  ])('in Russia (%s) may begin with the country: %s becomes %s', (elementSubtype, typed, shown) => {
    const page = pageOf([{ elementType: 'phoneInput', elementSubtype }]);
    page.control('1').click();
    page.type('1', typed);
    expect(page.control('1').value).toBe(shown);
    expect(page.values().at(-1)).toBe(shown.replace(/\D/g, ''));
  });

  it('may be left out again when they are not required', () => {
    const page = pageOf([{ elementType: 'phoneInput' }]);
    page.type('1', '9');
    page.type('1', ' ', true);
    expect(page.control('1').value).toBe('+7 (___) ___ - __ - __');
    expect(page.error('1')).toBe('');
  });

  it.each([
    [undefined, '8 912 345-67-89', '+7 (912) 345 - 67 - 89'],
    ['homeland', '8 912 345-67-89', '+79123456789'],
    ['homeland', '912 345-67-89', '+79123456789'],
  ])('may be pasted by the menu of a phone (%s): %s', (elementSubtype, pasted, shown) => {
    const page = pageOf([{ elementType: 'phoneInput', elementSubtype, required }]);
    page.control('1').value = pasted;
    page.control('1').dispatchEvent(new InputEvent('input', { inputType: 'insertFromPaste' }));
    expect([page.control('1').value, page.error('1')]).toEqual([shown, '']);
    expect(page.values().at(-1)).toBe('79123456789');
  });

  it.each([
    [undefined, '+998 90 123-45-67'],
    [undefined, '+375 29 123-45-67'],
    ['homeland', '+7+998 90 123-45-67'],
    ['homeland', '+737491234567'],
    ['homeland', '80 29 123-45-67'],
  ])('of another country are refused where only Russian ones are taken (%s): %s', (elementSubtype, text) => {
    const page = pageOf([{ elementType: 'phoneInput', elementSubtype, required }]);
    const enter = [
      () => page.control('1').dispatchEvent(new InputEvent('input', { inputType: 'insertFromPaste' })),
      () => page.type('1', text, true),
    ];
    page.control('1').value = text;
    for (const how of enter) {
      how();
      page.leave('1');
      expect(page.error('1')).toBe(WRONG);
    }
  });

  it.each([
    [undefined, '8 916 123 45 67', '79161234567'], // no country chosen yet
    ['KZ', '8 701 123 45 67', '77011234567'],
    ['KZ', '77011234567', '77011234567'],
    ['BY', '80 29 123-45-67', '375291234567'],
    ['BY', '+375 29 123-45-67', '375291234567'],
    ['AM', '091 234567', '37491234567'],
    ['BY', '+7 916 123 45 67', undefined],
    ['KZ', '+375 29 123-45-67', undefined],
    ['AZ', '50 123 45 6', undefined],
  ])('are read as those of the chosen country (%s): %s', (country, text, number) => {
    const paste = (value: string) => {
      page.control('1').value += value;
      page.control('1').dispatchEvent(new InputEvent('input', { inputType: 'insertFromPaste' }));
    };
    const page = pageOf([{ elementType: 'phoneInput', elementSubtype: 'international', required }]);
    const select = page.box('1').querySelector('select') as HTMLSelectElement;
    const choose = () => {
      if (country) select.value = country;
      select.dispatchEvent(new Event('change'));
    };
    for (const enter of [paste, (value: string) => page.type('1', value)]) {
      choose();
      enter(text);
      page.leave('1');
      if (number) expect([page.error('1'), page.values().at(-1)]).toEqual(['', number]);
      else expect(page.error('1')).toBe(WRONG);
    }
  });

  it('follow the chosen country', () => {
    const page = pageOf([{ elementType: 'phoneInput', elementSubtype: 'international', required }]);
    const select = page.box('1').querySelector('select') as HTMLSelectElement;
    select.value = 'AM';
    select.dispatchEvent(new Event('change'));
    expect(page.control('1').value).toBe('+374');
    page.leave('1');
    expect(page.error('1')).toBe('Заполните');
    page.type('1', '12345678');
    expect(page.error('1')).toBe('');
    expect(page.events.at(-1)).toEqual([
      'dataChange',
      {
        id: 'wexor_1',
        type: undefined,
        value: '37412345678',
        meta: { value: 'AM', code: '+374', label: 'Армения', phone: '37412345678' },
      },
    ]);
  });
});

describe('choices', () => {
  const click = (node: Element | null | undefined) => (node as HTMLElement).click();

  it('want as many checks as the group asks for, and report them in its order', () => {
    const items = ['a', 'b', 'c', 'd'].map((value) => ({ value, label: value }));
    const group = {
      elementSubtype: 'checkboxGroup',
      requiredCheckboxes: { from: 2, to: 3 },
      group: { items },
    };
    const page = pageOf([{ elementType: 'checkbox', required, ...group }]);
    ready();
    const boxes = page.box('1').querySelectorAll('input');
    click(boxes[2]);
    expect(page.error('1')).toBe('Отметьте от 2 до 3 вариантов');
    click(boxes[0]);
    expect(page.error('1')).toBe('');
    expect(page.values().at(-1)).toEqual(['a', 'c']);
  });

  it('need one of all where the settings leave the limits empty', () => {
    const group = { items: [{ value: 'a', label: 'a' }] };
    const requiredCheckboxes = { from: '', to: '' };
    const page = pageOf([
      { elementType: 'checkbox', elementSubtype: 'checkboxGroup', required, requiredCheckboxes, group },
    ]);
    const only = page.box('1').querySelector('input')!;
    click(only);
    click(only);
    expect(page.error('1')).toBe('Отметьте от 1 до 1 вариантов');
  });

  it('take their subordinates along, once around a circle', () => {
    const page = pageOf([
      { elementType: 'checkbox', subordinateElementsIds: ['5'] },
      { elementType: 'checkbox', id: '15' },
      { elementType: 'checkbox', id: '5', subordinateElementsIds: ['1'] },
    ]);
    page.control('1').click();
    expect(['1', '15', '5'].map((id) => page.control(id).checked)).toEqual([true, false, true]);
    expect(page.values()).toEqual([true, true]);
  });

  it('exclude one another within a question only', () => {
    const radio = { availableBtns: [{ value: 'yes', elementId: '3' }, { value: 'no' }] };
    const page = pageOf([
      { elementType: 'radioBtn', name: 'customText', radio },
      { elementType: 'radioBtn', name: 'customText', radio: { availableBtns: [{ value: 'maybe' }] } },
      { elementType: 'arbitraryText', visibility: 'hidden' },
    ]);
    const [yes, no, maybe] = document.querySelectorAll('input');
    click(maybe);
    click(yes);
    expect(maybe.checked).toBe(true);
    expect(page.box('3').style.visibility).toBe('visible');
    click(no);
    expect(page.box('3').style.visibility).toBe('hidden');
  });

  it('act on some stars', () => {
    const starActions = [{ star: 5, actionType: 'next', widgetId: 'thanks', pageId: 'p' }];
    const page = pageOf([{ elementType: 'star-rating', starsCount: 5, starActions }]);
    click(page.box('1').querySelector('[value="5"]'));
    expect(page.events).toEqual([
      ['dataChange', { id: 'wexor_1', type: undefined, value: 5 }],
      ['buttonClick', { title: '', type: 'next', closeAfter: 0, pageId: 'p', widgetHash: 'thanks' }],
    ]);
  });

  it('start from the option of exactly that id, and close by a click elsewhere', () => {
    const options = ['12', '2'].map((id) => ({ id, label: `Стол ${id}`, value: id }));
    const page = pageOf([{ elementType: 'multiselect', required, select: { options, defaultOption: '2' } }]);
    const content = page.box('1').firstElementChild as HTMLElement;
    expect(page.control('1').textContent).toBe('Стол 2');
    click(page.control('1'));
    expect(content.className).toContain('select_open');
    document.body.click();
    expect(content.className).not.toContain('select_open');
    click(page.control('1'));
    click(page.box('1').querySelector('[role=option]'));
    expect(content.className).not.toContain('select_open');
    expect(page.values()).toEqual([['12']]);
  });

  it('offer what the host gives in place of the settings', () => {
    const select = { options: [{ id: '1', label: 'Старое', value: 'old' }], multiOptions: true };
    const dynamicOptions = ['b', 'a'].map((value) => ({ id: value, label: value, value }));
    const page = pageOf([{ elementType: 'multiselect', select }], [{ id: '1', dynamicOptions }]);
    const options = page.box('1').querySelectorAll('[role=option]');
    [options[1], options[0]].forEach(click);
    expect(page.control('1').textContent).toBe('b, a');
    click(options[1]);
    expect(page.values().at(-1)).toEqual(['b']);
  });

  it('move the mark of a picture, or take it away', () => {
    const options = ['a', 'b'].map((value) => ({ id: value, url: `${value}.png`, value }));
    const select = { options, imgBlockSize: { width: 10, height: 10 } };
    const page = pageOf([{ elementType: 'imgMultiselect', required, select }]);
    const [a, b] = page.box('1').querySelectorAll('button');
    [a, b, b].forEach(click);
    expect(page.values()).toEqual([['a'], ['b'], []]);
    expect(page.error('1')).toBe('Заполните');
  });
});

describe('files', () => {
  // Files are read outside the clock. A page's own timers stay on it: a real one would fire when the window has gone.
  beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout'] }));
  const file = { formats: ['.jpg', '.png'], fileCnt: 'multiple', hint: { text: 'Фото' } };

  function choose(page: ReturnType<typeof pageOf>, ...names: string[]): void {
    const files = names.map((name) => new File([name], name));
    Object.defineProperty(page.control('1'), 'files', { value: files, configurable: true });
    page.control('1').dispatchEvent(new Event('change'));
  }
  const mayBeSent = ({ page }: ReturnType<typeof pageOf>) =>
    (page.elements[0] as FileElementComponent).getValid();

  it('are reported one by one, and those chosen before are taken back', async () => {
    const page = pageOf([{ elementType: 'fileInput', file }]);
    choose(page, 'a.jpg', 'b.png');
    expect(mayBeSent(page), 'while they are being read').toBe(false);
    await vi.waitFor(() => expect(mayBeSent(page)).toBe(true));
    page.events.length = 0;
    choose(page, 'c.png');
    await vi.waitFor(() => expect(mayBeSent(page)).toBe(true));
    const reported = page.events
      .filter(([type]) => type === 'dataChange')
      .map(([, item]) => item as { id: string; value: string });
    expect(reported.map(({ id, value }) => [id, value && atob(value.split(',')[1])])).toEqual([
      ['wexor_1_0', ''],
      ['wexor_1_1', ''],
      ['wexor_1_0', 'c.png'],
    ]);
  });

  it.each([
    [['a.gif'], 'Разрешенные форматы файлов: JPG, PNG'],
    [Array.from({ length: 11 }, (_, i) => `${i}.jpg`), 'Количество файлов не должно превышать 10'],
    [['a.jpg', 'IMG_1.JPG', 'IMG_2.jpeg'], ''],
  ])('are checked: %j', (names, error) => {
    const page = pageOf([{ elementType: 'fileInput', required, file }]);
    choose(page, ...names);
    expect(page.error('1')).toBe(error);
  });

  it('that are refused stay behind, and hold up no form that wants none', async () => {
    const page = pageOf([{ elementType: 'fileInput', file }]);
    choose(page, 'a.jpg');
    await vi.waitFor(() => expect(mayBeSent(page)).toBe(true));
    choose(page, 'b.pdf');
    expect([mayBeSent(page), page.values().at(-1)]).toEqual([true, '']);
  });
});
