import { NO_ADDRESS } from '../address-fields/address-fields-component';
import { addsTo, isAtDefaultCenter, secondTry, splitPremise, withOwnFields } from './found-address';

it.each([
  ['7', '7', '', ''],
  ['12к2', '12', '2', ''],
  ['5с2', '5', '', '2'],
  ['12к02с1', '12', '2', '1'],
  ['12кА', '12', '', ''],
  ['к1234', 'к1234', '1234', ''],
  ['10а', '10а', '', ''],
  ['', '', '', ''],
])('reads the premise "%s"', (premise, house, bld, str) => {
  expect(splitPremise(premise)).toEqual({ house, bld, str });
});

it.each([
  ['55.7539303,37.620795', true],
  ['55.75393,49.1', true],
  ['55.79,37.6207951', true],
  ['55.753931,37.620796', false],
  ['Москва, Тверская, 7', false],
])('takes "%s" for the default centre: %s', (request, expected) => {
  expect(isAtDefaultCenter(request)).toBe(expected);
});

it.each([
  ['Пушкина, 1, вход со двора', true],
  ['Пушкина, 1, код 12', true],
  ['Пушкина, 11', false],
  ['Пушкина, 1к2', false],
  ['Пушкина, 1, корпус 2', false],
  ['Пушкина, 1, 2', false],
  ['Лесная, 1, вход со двора', false],
])('takes "%s" for "Пушкина, 1" with a remark: %s', (line, expected) => {
  expect(addsTo('Пушкина, 1', line)).toBe(expected);
  expect(addsTo('', line)).toBe(false);
});

it.each([
  ['Казань, Баумана 11, кв 48', 'Казань, Баумана 11', { apartment: '48' }],
  ['Баумана 11 Квартира 48а, вход со двора', 'Баумана 11, вход со двора', { apartment: '48а' }],
  ['Баумана 11кв.48', 'Баумана 11', { apartment: '48' }],
  ['Баумана 11, кв. № 48', 'Баумана 11', { apartment: '48' }],
  [
    'Баумана 11 кв 48 подъезд 2 этаж 5, домофон 48К12',
    'Баумана 11',
    { apartment: '48', porch: '2', level: '5', door_phone: '48К12' },
  ],
  ['Баумана 11 офис 7', 'Баумана 11', { apartment: '7' }],
  ['Баумана 11 2 подъезд 5 этаж', 'Баумана 11 2 подъезд 5 этаж', {}], // not porch 5
  ['Баумана 11, 2 подъезд 48 кв.', 'Баумана 11, 2 подъезд 48 кв.', {}], // nor 48
  ['Москва 11', 'Москва 11', {}],
  ['Квартал 15, 11', 'Квартал 15, 11', {}],
])('of "%s" leaves "%s" in the line, and %j in fields of their own', (typed, address_for_geocode, parts) => {
  const address = { ...NO_ADDRESS, address_for_geocode: typed };
  expect(withOwnFields(address)).toEqual({ ...address, address_for_geocode, ...parts });
  const known = { ...address, apartment: '5', porch: '1', level: '1', door_phone: '1' };
  expect(withOwnFields(known)).toBe(known);
});

const UNPLACED = 'Не удалось определить КООРДИНАТЫ по указанному адресу';

it.each([
  [UNPLACED, 'Татарстан, Мирный, Лесная, 5', 'Татарстан,  Мирный'],
  [UNPLACED, 'Лесная, 5', 'Лесная, 5 Мирный'],
  [UNPLACED, '', undefined],
  ['Сервер занят', 'Татарстан, Мирный, Лесная, 5', undefined],
])('after "%s" for "%s" tries the city "%s"', (error_description, address_for_geocode, city) => {
  const request = { ...NO_ADDRESS, city: 'Мирный', address_for_geocode };
  expect(secondTry(request, { error_description })?.city).toBe(city);
});
