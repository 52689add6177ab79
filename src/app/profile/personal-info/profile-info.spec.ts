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

const mayChange = { birthDate: true, email: true };

it.each<[string, BuyerInfo, BuyerInfo]>([
  ['form_name', { name: null }, { name: 'Аня' }],
  ['form_surname', { surname: '' }, { surname: 'Ким' }],
  ['form_birth_date', { birth_date: null }, { birth_date: '1990-01-01' }],
  ['form_gender', { gender: 'unknown' as never }, { gender: 'female' }],
  ['form_email', {}, { email: 'a@b.ru' }],
  ['form_children', child(1, ''), child(1, 'Аня')],
  ['formCity', { city_id: '' }, { city_id: 'kazan' }],
])('%s: a form without it is refused where it is shown and required', (field, without, withIt) => {
  const [shown, required] = field.startsWith('form_') ? ['_enabled', '_required'] : ['Enabled', 'Required'];
  const isRefused = (buyer: BuyerInfo, isShown: boolean, isRequired: boolean) => {
    const settings = { [field + shown]: isShown, [field + required]: isRequired };
    return isFormInvalid(setInputData(buyer), settings, mayChange);
  };
  expect([
    isRefused(without, true, true),
    isRefused(withIt, true, true),
    isRefused(without, true, false),
    isRefused(without, false, true),
  ]).toEqual([true, false, false, false]);
});

it('what the buyer may not change holds nothing up', () => {
  const settings = {
    form_birth_date_enabled: true,
    form_birth_date_required: true,
    form_email_enabled: true,
    form_email_required: true,
  };
  expect(isFormInvalid(setInputData({}), settings, { birthDate: false, email: false })).toBe(false);
});
