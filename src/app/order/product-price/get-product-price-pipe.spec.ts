import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AT_THE_TILL_ONLY, PresentService } from '../presents';
import { GetProductPricePipe } from './index';

it('leaves out of a price what is a present, but not one that is given only at the till', () => {
  const presentsInCart = [
    { external_id: 'tart' },
    { external_id: 'tart' },
    { external_id: 'tart', realization_channel: AT_THE_TILL_ONLY },
    { external_id: 'tea' },
  ];
  TestBed.configureTestingModule({
    providers: [{ provide: PresentService, useValue: { presentsInCart } }],
  });
  const price = TestBed.runInInjectionContext(() => new GetProductPricePipe());
  const tart = { external_id: 'tart', price: 190.5 };
  expect(price.transform({ sum: 5, product: { ...tart, amount: 571.5 } })).toBe('190.50');
  expect(price.transform({ sum: 5, product: { external_id: 'coffee', price: 1, amount: 7 } })).toBe('7.00');
  expect(price.transform({ sum: 5, product: { ...tart, amount: 100 } })).toBe('0.00'); // a discount beside the presents
  expect(price.transform({ sum: 5, product: { external_id: 'coffee', price: 7, amount: 0 } })).toBe('0.00');
  expect(price.transform({ sum: 5, product: { ...tart, amount: '' } })).toBe(5);
  expect(price.transform({ sum: 5, product: tart })).toBe(5);
  expect(price.transform({})).toBe(0);
});

it('leaves out a present whose list comes after the line', () => {
  @Component({
    imports: [GetProductPricePipe],
    template: '{{ line | getProductPrice }}',
    changeDetection: ChangeDetectionStrategy.OnPush,
  })
  class Line {
    readonly line = { product: { external_id: 'tart', price: 190, amount: 190 } };
  }
  const list = signal<object[]>([]);
  const presents = {
    get presentsInCart() {
      return list();
    },
  };
  TestBed.configureTestingModule({ providers: [{ provide: PresentService, useValue: presents }] });
  const fixture = TestBed.createComponent(Line);
  const price = () => (fixture.detectChanges(), fixture.nativeElement.textContent);
  expect(price()).toBe('190.00');
  list.set([{ external_id: 'tart' }]);
  expect(price()).toBe('0.00');
});
