import type { BuyerInfo } from '../../core/server';
import { getSaveInfoPayload, isFormInvalid, setInputData } from './profile-info';

const child = (number: number, name: string, gender: string | null = 'male'): BuyerInfo => ({
  [`child${number}_name`]: name,
  [`child${number}_birth_date`]: '2020-01-01',
  [`child${number}_gender`]: gender,
});

it('drops a child of whom something is missing, and the later ones move up', () => {
  const buyer = { ...child(1, 'Аня'), ...child(2, 'Боря', null), ...child(3, 'Вера') };
  expect(getSaveInfoPayload(setInputData(buyer))).toMatchObject({
    child1_name: 'Аня',
    child2_name: 'Вера',
    child3_name: null,
    child3_birth_date: null,
  });
});

it.each<[string, BuyerInfo, BuyerInfo]>([
  ['form_name_required', { name: null }, { name: 'Аня' }],
  ['form_surname_required', { surname: '' }, { surname: 'Ким' }],
  ['form_birth_date_required', { birth_date: null }, { birth_date: '1990-01-01' }],
  ['form_gender_required', { gender: 'unknown' as never }, { gender: 'female' }],
  ['form_email_required', {}, { email: 'a@b.ru' }],
  ['form_children_required', child(1, ''), child(1, 'Аня')],
  ['formCityRequired', { city_id: '' }, { city_id: 'kazan' }],
])('%s refuses a form without that field', (setting, without, withIt) => {
  const isRefused = (buyer: BuyerInfo, isRequired: boolean) =>
    isFormInvalid(setInputData(buyer), { [setting]: isRequired });
  expect([isRefused(without, true), isRefused(withIt, true), isRefused(without, false)]).toEqual([
    true,
    false,
    false,
  ]);
});
