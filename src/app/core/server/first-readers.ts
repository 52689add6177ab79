import type { Read } from './reading';
import { appStart, mainMenu } from './records/app-start';
import { buyerInfo } from './records/buyer';
import { mainPage } from './records/main-page';
import { orderCode } from './records/order-code';
import { serverState } from './records/server-state';

/** How the replies are read that the first screen waits for, or that must be readable without a network. */
export const firstReaders: Record<string, Read> = {
  'app-start': appStart,
  'main-menu': mainMenu,
  'main-page': mainPage,
  'get-state': serverState,
  'set-state': (reply) => reply,
  'buyer-info': buyerInfo,
  'order-code-generate': orderCode,
};
