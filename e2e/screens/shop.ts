import { DEMO_PHONE } from '../../platform/guests';
import { openApp } from '../buyer';
import type { Screen } from './screen';

export const SHOP_SCREENS: Screen[] = [
  {
    name: 'shop/category-list',
    async reach(page) {
      await openApp(page, { at: '#/shop/category-list', as: DEMO_PHONE });
      await page.getByText('Завтраки').first().waitFor();
    },
  },
];
