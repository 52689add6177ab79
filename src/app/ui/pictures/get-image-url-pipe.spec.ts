import { TestBed } from '@angular/core/testing';
import { GetImageUrlPipe } from './index';

it('makes a background of the first picture that no address can break out of, or of none', () => {
  const pipe = TestBed.runInInjectionContext(() => new GetImageUrlPipe());
  const background = pipe.transform({ image_url: ['https://a.ru/x (1)".png', 'https://a.ru/2.png'] });
  expect(background).toMatch(/^url\("[^"]+\/200x0\/https:\/\/a\.ru\/x \(1\)%22\.png"\)$/);
  expect(pipe.transform({ image_url: null })).toBe('none');
});
