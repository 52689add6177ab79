import type { Endpoints } from '../endpoint';
import { cart } from './cart';
import { catalogue } from './catalogue';
import { login } from './login';
import { mainPage } from './main-page';
import { profile } from './profile';
import { start } from './start';

/** Every call of the loyalty platform that the app makes, by its name. */
export const endpoints: Endpoints = { ...start, ...login, ...profile, ...mainPage, ...catalogue, ...cart };
