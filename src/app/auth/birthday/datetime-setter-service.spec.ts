import { TestBed } from '@angular/core/testing';
import { holdClock } from '../../../testing';
import { DatetimeSetterService } from './datetime-setter-service';

it.each([
  ['2026-03-05', '2008-03-05'],
  ['2024-02-29', '2006-02-28'],
])('on %s the youngest buyer was born on %s', (today, born) => {
  holdClock(`${today}T00:10`);
  expect(TestBed.inject(DatetimeSetterService).birthdayDateSettings.maxBirthdayDate).toBe(born);
});
