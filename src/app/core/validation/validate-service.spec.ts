import { TestBed } from '@angular/core/testing';
import { ValidateService } from './validate-service';

const RUSSIAN = '+7 (***) ***-**-**';
const country = (mask?: string) => ({
  code: 'KZ',
  name: '',
  phone_code: '7',
  image_url: '',
  mask: mask as string,
});

describe('ValidateService', () => {
  let service: ValidateService;
  beforeEach(() => (service = TestBed.inject(ValidateService)));

  it.each([
    ['the default one without countries', [], RUSSIAN, 18],
    ['the first country’s', [country('+7 ***'), country('+1 *')], '+7 ***', 6],
    ['none when the first country has none', [country(undefined)], '', undefined],
  ])('takes as phone mask %s, and keeps it', (_, countries, placeholder, length) => {
    service.setCountriesInfo(countries);
    expect(service.getPhoneMask()?.length).toBe(length);
    service.setCountriesInfo([]);
    expect(service.getPhonePlaceholder()).toBe(placeholder);
  });

  it.each([
    ['89121234567', '79121234567'],
    ['8 (912) 123-45-67', '89121234567'],
    ['+7 (9**) 1', '79**1'],
    [79121234567, '79121234567'],
    ['', null],
    [undefined, null],
  ])('cleans %s to %s', (typed, clean) => expect(service.cleanUp(typed)).toBe(clean));

  it.each([
    [RUSSIAN, '+7 (912) 123-45-67', true],
    [RUSSIAN, '89121234567', true],
    [RUSSIAN, '+7 (912) 123-45-6*', false],
    [RUSSIAN, '912123456', false],
    [RUSSIAN, 79121234567, false],
    ['', '1', true],
    ['', '*1', false],
    ['', '---', false],
  ])('with the mask "%s" the phone %s is valid: %s', (mask, phone, valid) => {
    service.setPhoneMask(mask);
    expect(service.validate(phone)).toBe(valid);
  });

  it('lays digits into a mask and says what does not fit', () => {
    service.setPhoneMask(RUSSIAN);
    const format = (digits: string) => service.getFormattedPhone(service.getPhoneMask()!, digits);
    expect(format('791212345678')).toBe('+7 (912) 123-45-67');
    expect(() => format('7912123456')).toThrow('Phone number is too short for the mask');
    expect(() => format('9121234567')).toThrow("Expected digit '7' in phone number at position 0");
    expect(() => format('791x')).toThrow("Phone number character 'x' does not match mask at position 6");
  });

  it.each([
    ['', true],
    [' Anna.Petrova@Mail.RU ', true],
    ['a_b-c@mail.co.uk', true],
    ['anna@mail', false],
    ['anna..p@mail.ru', false],
    ['anna@mail.example', false],
    ['anna@mail.ru, x@y.ru', false],
  ])('e-mail "%s" is valid: %s', (text, valid) => expect(service.validateEmail(text)).toBe(valid));

  it.each([
    ['https://cafe.ru/menu?a=1', true],
    ['cafe.ru', true],
    ['https://Cafe.ru', false],
    ['cafe.ru/two words', false],
    ['see cafe.ru', false],
    ['javascript:alert(1)', false],
  ])('web address "%s" is valid: %s', (text, valid) => expect(service.isUrl(text)).toBe(valid));

  it('leaves only letters in the field, and the cursor between the same two', async () => {
    const input = document.createElement('input');
    input.value = 'Пётр-2 Ivanov';
    input.setSelectionRange(7, 7);
    await expect(service.filterInputOnlyLetters(input.value, input)).resolves.toBe('ПётрIvanov');
    expect([input.value, input.selectionStart]).toEqual(['ПётрIvanov', 4]);
    await expect(service.filterInputOnlyLetters('Айгүл Қайрат, Їжак', input)).resolves.toBe(
      'АйгүлҚайратЇжак',
    );
    await expect(service.filterInputOnlyLetters('Сергеи\u0306 ', input)).resolves.toBe('Сергей');
  });
});
