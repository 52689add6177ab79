import type { ComponentFixture } from '@angular/core/testing';
import { renderPage } from '../../../testing';
import { QuantityIncrementerComponent } from './index';

describe('quantity incrementer', () => {
  let fixture: ComponentFixture<QuantityIncrementerComponent>;
  let heard: [string, number][];

  function show(inputs: Record<string, unknown>) {
    heard = [];
    const hear = (name: string) => (quantity: number) => heard.push([name, quantity]);
    fixture = renderPage(QuantityIncrementerComponent, {
      inputs,
      listen: { change: hear('change'), increment: hear('increment'), decrement: hear('decrement') },
    });
  }
  function set(name: string, value: unknown) {
    fixture.componentRef.setInput(name, value);
    fixture.detectChanges();
  }
  const text = () => fixture.nativeElement.textContent.trim();
  const buttons = () => Array.from<HTMLButtonElement>(fixture.nativeElement.querySelectorAll('button'));
  const tap = (name: string) => {
    buttons()
      .find((button) => button.getAttribute('aria-label') === name)!
      .click();
    fixture.detectChanges();
  };

  it.each([
    [{ value: 120 }, '99'],
    [{ value: 2, min: 3 }, '3'],
    [{ value: 1, suffix: 'кг' }, '1 кг'],
    [{ value: undefined, min: 2 }, '2'],
  ])('%o starts at %s and says so once', (inputs, shown) => {
    show(inputs);
    expect(text()).toBe(shown);
    expect(heard).toEqual([['change', parseInt(shown)]]);
  });

  it('steps by a tenth without drift', () => {
    show({ value: 0.1, step: 0.1 });
    for (const shown of ['0.2', '0.3', '0.4', '0.5', '0.6', '0.7', '0.8']) {
      tap('Больше');
      expect(text()).toBe(shown);
    }
    expect(heard.slice(-2)).toEqual([
      ['increment', 0.8],
      ['change', 0.8],
    ]);
  });

  it('turns into a single button at zero, which keeps the focus and adds the first again', () => {
    show({ value: 1 });
    document.body.append(fixture.nativeElement);
    tap('Меньше');
    expect(heard.slice(-2)).toEqual([
      ['decrement', 0],
      ['change', 0],
    ]);
    expect(buttons()).toHaveLength(1);
    expect(document.activeElement).toBe(buttons()[0]);
    tap('Добавить');
    expect(text()).toBe('1');
  });

  it('follows a later value without a word, and speaks when the range moves it', () => {
    show({ value: 2 });
    set('value', 5);
    expect([text(), heard.length]).toEqual(['5', 1]);
    set('max', 4);
    expect([text(), heard.at(-1)]).toEqual(['4', ['change', 4]]);
  });
});
