import { Component, signal } from '@angular/core';
import { renderPage } from '../../../testing';
import { ignoreSecondTap } from './index';

/** A price that turns into a stepper, and back when the last unit goes. */
@Component({
  template: `
    @if (count()) {
      <button type="button" class="minus" (click)="count.set(count() - 1)">−</button>
    }
    <button type="button" class="plus" (click)="count.set(count() + 1)">+</button>
  `,
})
class StepperComponent {
  readonly count = signal(0);

  constructor() {
    ignoreSecondTap();
  }
}

// The page remembers what has touched it last, also from an earlier test.
beforeEach(() => void dispatchEvent(new PointerEvent('pointerdown', { pointerType: 'touch' })));

it.each<[string, number, string[], MouseEventInit & { after?: number }, number]>([
  ['on a price does not take the dish out again', 0, ['plus', 'minus'], {}, 1],
  ['on the last minus does not put the dish in again', 1, ['minus', 'plus'], {}, 0],
  ['counts where the same button is still there', 0, ['plus', 'plus'], {}, 2],
  ['counts after a while', 0, ['plus', 'minus'], { after: 500 }, 0],
  ['counts beside the first one', 0, ['plus', 'minus'], { clientX: 90 }, 0],
  ['counts from a key', 0, ['plus', 'minus'], { detail: 0 }, 0],
  ['is followed by a third one in vain', 0, ['plus', 'minus', 'minus'], {}, 1],
])('a second quick tap %s', (_what, before, taps, { after = 120, ...tap }, count) => {
  const fixture = renderPage(StepperComponent);
  const { componentInstance: stepper, nativeElement } = fixture;
  stepper.count.set(before);
  taps.forEach((name, index) => {
    fixture.detectChanges();
    const click = new MouseEvent('click', { bubbles: true, detail: 1, ...(index ? tap : {}) });
    Object.defineProperty(click, 'timeStamp', { value: index * after });
    nativeElement.querySelector(`.${name}`).dispatchEvent(click);
  });
  expect(stepper.count()).toBe(count);
});
