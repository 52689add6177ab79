import { TestBed } from '@angular/core/testing';
import type { ServerCall } from '../../../testing/fake-server';
import { OPEN_SHOP, settle, startOrderEngine } from '../../../testing/start-order-engine';
import type { CountryInfo } from '../../core/server';
import { ValidateService } from '../../core/validation';
import { OrderParamsUserInfoStateService } from '../params';
import { ShopCustomerInfoModal } from './shop-customer-info-modal';

beforeEach(() => localStorage.clear());

const shop = { ...OPEN_SHOP, customer_name_is_active: true, customer_name_is_required: true };

async function open(
  options: Parameters<typeof startOrderEngine>[0] = {},
  isKnown = true,
  meetCountries = (_validate: ValidateService): void => undefined,
) {
  const engine = await startOrderEngine({ shop, ...options });
  meetCountries(engine.get(ValidateService));
  const userInfo = engine.get(OrderParamsUserInfoStateService);
  const learn = () => {
    userInfo.setName('Арина');
    userInfo.setPhone('79000000000');
  };
  if (isKnown) learn();
  return { ...engine, learn, userInfo, ...(await draw()) };
}

async function draw() {
  const fixture = TestBed.createComponent(ShopCustomerInfoModal);
  fixture.autoDetectChanges();
  await settle();
  const field = (type: string) => fixture.nativeElement.querySelector(`input${type}`) as HTMLInputElement;
  const type = async (input: HTMLInputElement, text: string) => {
    input.value = text;
    input.dispatchEvent(new Event('input', { bubbles: true }));
    await settle();
  };
  const apply = fixture.nativeElement.querySelector('.main') as HTMLButtonElement;
  return { name: field(':not([type])'), phone: field('[type=tel]'), type, apply };
}

/** What has become of the profile, which the sheet asks for when a name has been changed. */
async function updates({ calls }: { calls: ServerCall[] }, changes = 1): Promise<unknown[]> {
  const sent = (name: string) => calls.filter(({ endpoint }) => endpoint === name);
  await vi.waitFor(() => expect(sent('buyer-info')).toHaveLength(changes));
  await settle();
  return sent('buyer-update').map(({ body }) => body);
}

it('takes letters for a name and a Russian mobile number, and nothing less', async () => {
  const { name, phone, type, apply } = await open();
  expect([phone.value, apply.disabled]).toEqual(['+7 (900) 000-00-00', false]);
  await type(name, 'Анна-Мария 2');
  expect(name.value).toBe('АннаМария');
  await type(name, ' ');
  expect(apply.disabled).toBe(true);
  await type(name, 'Анна');
  await type(phone, '+7 (495) 000-00-00');
  expect(apply.disabled).toBe(true);
});

it.each([
  ['the buyer has logged in with', JSON.stringify({ code: 'RU', mask: '+7 (***) ***-**-**' })],
  ['the organisation is in', null],
])('has the mask of the country that %s, whichever the list begins with', async (_case, chosen) => {
  if (chosen) localStorage.setItem('country', chosen);
  const { phone, apply } = await open({}, true, (validate) => {
    const countries = [
      { code: 'BY', mask: '+375 (**) ***-**-**' },
      { code: 'RU', mask: '+7 (***) ***-**-**' },
    ];
    validate.setCountriesInfo(countries as CountryInfo[]);
    validate.setCountryCode('RU');
  });
  expect([phone.value, apply.disabled]).toEqual(['+7 (900) 000-00-00', false]);
});

it('stores the customer of the order although the profile cannot be changed', async () => {
  const profile = { name: 'Арина', surname: 'Белова', email: 'a@b.ru' };
  const replies = { 'buyer-info': profile, 'buyer-update': 500 };
  const { server, name, type, apply, userInfo, closed } = await open({ replies });
  await type(name, 'Анна');
  apply.click();
  await settle();
  expect([closed, userInfo.getName()]).toEqual([[true], 'Анна']);
  // The order has never known the surname, so the sheet cannot have changed it.
  expect((await updates(server))[0]).toMatchObject({ ...profile, name: 'Анна' });
});

it('leaves the profile to the buyer when the order is for somebody else, whose name is corrected later', async () => {
  const replies = { 'buyer-info': { name: 'Арина', phone: '79000000000' } };
  const { server, name, phone, type, apply, userInfo, closed } = await open({ replies });
  await type(name, 'Зо');
  await type(phone, '+7 (916) 123-45-67');
  apply.click();
  await vi.waitFor(() => expect(closed).toEqual([true]));
  expect([userInfo.getName(), userInfo.getPhone()]).toEqual(['Зо', '79161234567']);
  const again = await draw();
  await again.type(again.name, 'Зоя');
  again.apply.click();
  await vi.waitFor(() => expect(closed).toEqual([true, true]));
  expect(userInfo.getName()).toBe('Зоя');
  expect(await updates(server, 2)).toEqual([]);
});

it('leaves the profile to a buyer who is known by e-mail, too, when the order is for somebody else', async () => {
  const { server, name, phone, type, apply, closed } = await open({
    replies: { 'buyer-info': { name: 'Арина' } },
  });
  await type(name, 'Зоя');
  await type(phone, '+7 (916) 123-45-67');
  apply.click();
  await vi.waitFor(() => expect(closed).toEqual([true]));
  expect(await updates(server)).toEqual([]);
});

it('fills in what comes of the buyer while the sheet is open, but not over what was typed', async () => {
  const { learn, name, phone } = await open({}, false);
  learn();
  await settle();
  expect([name.value, phone.value]).toEqual(['Арина', '+7 (900) 000-00-00']);

  TestBed.resetTestingModule();
  const late = await open({}, false);
  await late.type(late.name, 'Анна');
  late.learn();
  await settle();
  expect([late.name.value, late.phone.value]).toEqual(['Анна', '+7 (900) 000-00-00']);
});
