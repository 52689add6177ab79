import { drawSheet } from '../../../testing/draw-sheet';
import { OPEN_SALE_POINT, OPEN_SHOP, product, startOrderEngine } from '../../../testing/start-order-engine';
import type { CartModifiers } from '../../core/order-records';
import { OrderType } from '../../core/platform';
import { OrderSalePointStateService, OrderTypeStateService } from '../../order/type-and-place';
import { ShopProductViewComboItemModal } from './shop-product-view-combo-item-modal';
import { ShopProductViewComboModal } from './shop-product-view-combo-modal';

beforeEach(() => localStorage.clear());

const item = (id: string) => ({ id, name: id, price: 999 });
const latte = {
  ...item('latte'),
  modifiers: {
    single: [{ id: 'syrup', price: '49.90' }],
    groups: [{ id: 'milk', modifiers: [{ id: 'oat', price: 60 }] }],
  },
};
const drinks = { id: 'drink', name: 'Напиток', items: [latte, item('mors')] };
const lunch = product('lunch', {
  kit: { groups: [{ id: 'soup', name: 'Суп', items: [item('borsch')] }, drinks] },
});

describe('the sheet of a combo', () => {
  async function start(answer: object) {
    const engine = await startOrderEngine({
      sheets: { ShopProductViewComboItemModal: () => answer },
      replies: { 'shop-calc-cart': { success: false } },
    });
    engine.get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_TAKE_AWAY, 'Самовывоз'));
    engine.get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
    return engine;
  }

  it('leaves a group empty whose item the menu no longer has, and waits for it', async () => {
    const { cart } = await start({ item: latte, comboModifiers: { single: { syrup: 1 } } });
    cart.add({ product: lunch, kit: { groups: { soup: { id: 'borsch' }, drink: { id: 'kvass' } } } });
    const sheet = await drawSheet(ShopProductViewComboModal, { product: lunch });
    expect(sheet.control('Изменить в корзине: 100 ₽').disabled).toBe(true);
    await sheet.tap('Напиток');
    expect(sheet.control('Изменить в корзине: 149.9 ₽').disabled).toBe(false);
  });

  it('changes all units in the cart, and names their price; a new item does not inherit modifiers', async () => {
    const { cart, closed } = await start({ item: item('mors') });
    const combo = { ...lunch, quantity_increment: 0.5 };
    const groups = { soup: { id: 'borsch' }, drink: { id: 'latte', modifiers: { groups: { oat: 1 } } } };
    cart.add({ product: combo, count: 3, kit: { groups } });
    const sheet = await drawSheet(ShopProductViewComboModal, { product: combo });
    expect(sheet.names('Изменить в корзине')).toEqual(['Изменить в корзине: 480 ₽']);
    await sheet.tap('Изменить: latte');
    await sheet.tap('Изменить в корзине');
    const { count, kit } = cart.getCart()!.products['lunch'];
    expect([count, closed.length]).toEqual([3, 1]);
    expect(kit).toEqual({
      groups: { soup: { id: 'borsch', modifiers: [] }, drink: { id: 'mors', modifiers: [] } },
    });
  });

  it('keeps the old line until the new one may come', async () => {
    const { cart, closed, said } = await start({ item: item('mors') });
    const soldOut = { ...lunch, active: false };
    cart.add({ product: soldOut, kit: { groups: { soup: { id: 'borsch' }, drink: { id: 'mors' } } } });
    const before = cart.getCart()!.products;
    await (await drawSheet(ShopProductViewComboModal, { product: soldOut })).tap('Изменить в корзине');
    expect([cart.getCart()!.products, closed, said]).toEqual([before, [], ['Товар недоступен']]);
  });

  it('has no button for the cart in a shop without one', async () => {
    await startOrderEngine({ shop: { ...OPEN_SHOP, hide_mobile_app_cart: true } });
    expect((await drawSheet(ShopProductViewComboModal, { product: lunch })).names('Добавить')).toEqual([]);
  });
});

it('marks an item only once its modifiers are confirmed, and reopens them as they were left', async () => {
  const chosen = { single: { syrup: 1 } };
  const answers: (CartModifiers | undefined)[] = [undefined, chosen, undefined];
  const { openModal, closed } = await startOrderEngine({
    sheets: { ShopProductViewModal: () => answers.shift() },
  });
  const sheet = await drawSheet(ShopProductViewComboItemModal, { group: drinks, comboProductId: 'lunch' });
  await sheet.tap('Выбрать: latte');
  expect(sheet.control('Подтвердить').disabled).toBe(true);
  await sheet.tap('Выбрать: mors');
  await sheet.tap('Выбрано: mors');
  await sheet.tap('Выбрать: latte');
  await sheet.tap('Выбрано: latte');
  expect(openModal.mock.lastCall?.[2]).toMatchObject({
    product: { comboModifiers: chosen },
    groupId: 'drink',
  });
  await sheet.tap('Подтвердить');
  expect(closed).toEqual([{ item: latte, comboModifiers: chosen }]);
});

it('leaves an item as the combo has it when the guest only confirms, whatever an earlier sheet was told', async () => {
  const { openModal, closed } = await startOrderEngine({
    sheets: { ShopProductViewModal: () => ({ single: { syrup: 1 } }) },
  });
  const inputs = { group: drinks, comboProductId: 'lunch' };
  await (await drawSheet(ShopProductViewComboItemModal, inputs)).tap('Выбрать: latte');
  const chosenModifiers = { single: { syrup: 2 } };
  const sheet = await drawSheet(ShopProductViewComboItemModal, {
    ...inputs,
    chosenItem: latte,
    chosenModifiers,
  });
  await sheet.tap('Подтвердить');
  expect(closed).toEqual([{ item: latte, comboModifiers: undefined }]);
  await sheet.tap('Выбрано: latte');
  expect(openModal.mock.lastCall?.[2]).toMatchObject({ product: { comboModifiers: chosenModifiers } });
});
