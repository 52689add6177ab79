/*
 * Draws the sheets for single order parameters on a started order engine and checks what they
 * leave in the stores. `open` starts the engine and renders a sheet, and `apply` goes on from
 * there: it types, presses the main button and reads the stores back. The table of cases compares
 * that result, where `undefined` stands for a sheet that did not close.
 */
import { type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { OPEN_SHOP, settle, startOrderEngine } from '../../../testing/start-order-engine';
import { CartStateService, OrderParamsUserInfoStateService } from '../params';
import { OrderTypeStateService } from '../type-and-place';
import { OrderTypeListModalComponent } from './order-type-list-modal-component';
import { ShopChangeFromModalComponent } from './shop-change-from-modal-component';
import { ShopCustomerNameModalComponent } from './shop-customer-name-modal-component';
import { ShopPersonsModalComponent } from './shop-persons-modal-component';

// Storage outlives a single test, so without this a case could start with what the one before had
// stored.
beforeEach(() => localStorage.clear());

async function open(component: Type<unknown>) {
  // The shop asks for a name and insists on it, so that the case with a lone space has something
  // to be refused for.
  const shop = { ...OPEN_SHOP, customer_name_is_active: true, customer_name_is_required: true };
  const { get, closed } = await startOrderEngine({ shop });
  const fixture = TestBed.createComponent(component);
  fixture.autoDetectChanges();
  const sheet: HTMLElement = fixture.nativeElement;
  return { get, closed, sheet };
}

/** Types into the only field and applies it. */
async function apply(component: Type<unknown>, text: string) {
  const { get, closed, sheet } = await open(component);
  const field = sheet.querySelector('input')!;
  field.value = text;
  field.dispatchEvent(new Event('input'));
  // The typed text has to reach the sheet before the press, since a click on a disabled button
  // does nothing.
  await settle();
  sheet.querySelector<HTMLButtonElement>('.main')!.click();
  await settle();
  const userInfo = get(OrderParamsUserInfoStateService);
  // While nothing has closed, `closed[0]` is `undefined` and the stores are not read. Otherwise
  // the order is change, persons, name: "1500" as a banknote gives `[1500, 1, '']`, with one
  // person and no name left as they were.
  return closed[0] && [get(CartStateService).changeFrom, userInfo.getPersons(), userInfo.getName()];
}

it.each<[string, Type<unknown>, string, unknown]>([
  ['a banknote', ShopChangeFromModalComponent, '1500', [1500, 1, '']],
  ['no banknote', ShopChangeFromModalComponent, 'abc', [0, 1, '']],
  ['the number of persons', ShopPersonsModalComponent, '100', [0, 100, '']],
  ['not for nobody', ShopPersonsModalComponent, '0', undefined],
  ['not for a crowd', ShopPersonsModalComponent, '101', undefined],
  ['a name', ShopCustomerNameModalComponent, 'Арина', [0, 1, 'Арина']],
  ['not without a name that is asked for', ShopCustomerNameModalComponent, ' ', undefined],
])('stores %s', async (_case, component, text, expected) =>
  expect(await apply(component, text)).toEqual(expected),
);

it('takes the order type that is tapped', async () => {
  const { get, closed, sheet } = await open(OrderTypeListModalComponent);
  // Index 1 is the second option in the list, which has to be the one named below.
  sheet.querySelectorAll<HTMLElement>('.option')[1].click();
  await vi.waitFor(() => expect(closed).toEqual([true]));
  expect(get(OrderTypeStateService).type?.name).toBe('Самовывоз');
});
