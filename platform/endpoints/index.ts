import type { Endpoints } from '../endpoint';
import { cart } from './cart';
import { catalogue } from './catalogue';
import { history } from './history';
import { login } from './login';
import { mainPage } from './main-page';
import { messages } from './messages';
import { orders } from './orders';
import { pages } from './pages';
import { payments } from './payments';
import { places } from './places';
import { profile } from './profile';
import { rewards } from './rewards';
import { social } from './social';
import { start } from './start';
import { tables } from './tables';

/** Every call of the loyalty platform that the app makes, by its name. */
export const endpoints: Endpoints = {
  ...start,
  ...login,
  ...profile,
  ...mainPage,
  ...catalogue,
  ...cart,
  ...orders,
  ...payments,
  ...history,
  ...places,
  ...tables,
  ...rewards,
  ...social,
  ...pages,
  ...messages,
};
