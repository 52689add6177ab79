import { WebPlugin } from '@capacitor/core';
import type { AppMetricaPlugin } from './app-metrica';

const log = (text: string) => async (argument: unknown) => console.log(text, argument);

/** In a browser nothing is sent: each call writes one line. */
export class AppMetricaWeb extends WebPlugin implements AppMetricaPlugin {
  activate = log('activate plug');
  reportEvent = log('reportEvent plug');
  openProductCard = log('openProductCard plug');
  addCartItem = log('addCartItem plug');
  removeCartItem = log('removeCartItem plug');
  buyItems = log('buyItem plug');
}
