import { TestBed } from '@angular/core/testing';
import { GetDistanceTextPipe } from './index';

it.each([
  [299.6, '300 м'],
  [300, '0.3 км'],
  [1000, '1 км'],
  [4949, '4.9 км'],
  [4950, '5 км'],
  [12_500, '13 км'],
])('%f m is %s', (metres, text) => {
  const pipe = TestBed.runInInjectionContext(() => new GetDistanceTextPipe());
  expect(pipe.transform(metres)).toBe(text);
});
