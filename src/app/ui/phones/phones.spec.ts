import { TestBed } from '@angular/core/testing';
import { StorageService } from '../../core/storage';
import { Phone2Pipe, PhonePipe } from './index';

const RUSSIA = JSON.stringify({ phone_code: '7', mask: '+7 (***) ***-**-**' });
const BELARUS = JSON.stringify({ phone_code: '375', mask: '+375 (**) ***-**-**' });

it.each([
  ['79123456789', RUSSIA, '+7(912)345-67-89'],
  ['375291234567', BELARUS, '+375(29)123-45-67'],
  ['79123456789', '{"phone_code":"7"}', '+79123456789'],
  ['79123456789', null, '+7(912)345-67-89'],
  ['79123456789', '{ broken', '+7(912)345-67-89'],
  ['375291234567', null, '375291234567'],
  ['7912', RUSSIA, '7912'],
])('%s in the country %s is %s', async (phone, value, shown) => {
  TestBed.configureTestingModule({
    providers: [{ provide: StorageService, useValue: { get: async () => ({ value }) } }],
  });
  const pipe = TestBed.runInInjectionContext(() => new PhonePipe());
  expect(await pipe.transform(phone)).toBe(shown);
});

it('phone2 groups a number, drops what follows it, and leaves a short one alone', () => {
  const phone2 = new Phone2Pipe();
  expect(phone2.transform('79123456789000')).toBe('+7  912 345 67 89');
  expect(phone2.transform('7912')).toBe('7912');
});
