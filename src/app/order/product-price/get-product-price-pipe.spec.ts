import { GetProductPricePipe } from './index';

it.each([
  ['what the server says, to the kopeck', { sum: 571.5, product: { amount: 571.5 } }, '571.50'],
  ['nothing, when it is given away', { sum: 0, product: { amount: 0 } }, '0.00'],
  ['its own sum until the server has priced it', { sum: 5, product: { amount: '' } }, 5],
  ['nothing without a sum', {}, 0],
])('a row costs %s', (_case, row, price) => {
  expect(new GetProductPricePipe().transform(row)).toBe(price);
});
