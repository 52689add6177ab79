import { TestBed } from '@angular/core/testing';
import { lastTap } from '../../core/kit';
import { StrayTaps } from './stray-taps';

it('takes the next taps of a guest who has tapped elsewhere while the screen was still coming', () => {
  const taps = TestBed.inject(StrayTaps);
  const isStrayAt = (x: number) => {
    Object.assign(lastTap, { x, at: performance.now() });
    return taps.isStray();
  };
  isStrayAt(200);
  document.dispatchEvent(new Event('ionViewWillEnter'));
  const before = [isStrayAt(200), isStrayAt(100)];
  document.dispatchEvent(new Event('ionViewDidEnter'));
  expect([before, isStrayAt(100), isStrayAt(200)]).toEqual([[true, false], false, true]);
});
