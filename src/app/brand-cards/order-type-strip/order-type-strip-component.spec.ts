import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { ORDER_IS_BACK } from '../../core/areas';
import { NavService } from '../../core/navigation';
import { OrderType } from '../../core/platform';
import { CartStore } from '../../order/params';
import { OrderTypeStateService } from '../../order/type-and-place';
import { OrderTypeStripComponent } from './order-type-strip-component';

it.each([
  ['stays on the main page', {}, ['OrderParamsModal']],
  ['has gone on', { url: '/content/list/1' }, []],
  ['waits for another page, which needs the order too', { currentNavigation: () => ({ id: 2 }) }, []],
])(
  'the tapped type is marked at once; its sheet follows the order if the guest %s',
  async (_, later, sheets) => {
    const types = [new OrderType(10, 'Доставка'), new OrderType(20, 'Самовывоз')];
    const router = { url: '/main', currentNavigation: () => null };
    const opened: string[] = [];
    let bringOrder = (): void => undefined;
    const isBack = new Promise<void>((resolve) => (bringOrder = resolve));
    TestBed.configureTestingModule({
      providers: [
        { provide: ORDER_IS_BACK, useValue: () => isBack },
        { provide: Router, useValue: router },
        { provide: NavService, useValue: { openModal: async (name: string) => opened.push(name) } },
        { provide: CartStore, useValue: { correctOrderTypes: types } },
      ],
    });
    const fixture = TestBed.createComponent(OrderTypeStripComponent);
    fixture.detectChanges();
    const strip: HTMLElement = fixture.nativeElement;
    const chosen = () => {
      fixture.detectChanges();
      return strip.querySelector('.active')?.textContent.trim();
    };
    for (const button of strip.querySelectorAll('button')) button.click();
    expect(chosen()).toBe('Самовывоз');

    TestBed.inject(OrderTypeStateService).setType(types[0]); // as the saved order has it
    Object.assign(router, later);
    bringOrder();
    await new Promise((end) => setTimeout(end));
    expect([chosen(), opened]).toEqual(['Самовывоз', sheets]);
  },
);
