import { serverTexts } from '../brand/content';
import { bottomMenu, sideMenu } from '../brand/menus';
import { CITY } from '../brand/sale-points';
import { appSettings, shopSettings, signUpSettings, styleRecord } from '../brand/settings';
import { pictures, type Call, type Endpoints } from '../endpoint';
import type { OrderValues } from '../memory';

export const start: Endpoints = {
  'app-start': ({ origin }: Call) => ({
    style: styleRecord(pictures(origin)),
    app_variables: serverTexts,
    app_settings: appSettings,
    signup_settings: signUpSettings,
    shop_settings: shopSettings(pictures(origin)),
    integration_settings: {
      wexor_project_key: 'demo-events',
      rocket_retail_enabled: false,
      vkid_enabled: false,
    },
  }),
  'main-menu': ({ origin }: Call) => ({ side_menu: sideMenu, bottom_menu: bottomMenu(pictures(origin)) }),
  'get-state': ({ device }: Call) => device.order,
  'set-state': ({ device, body }: Call<{ items: OrderValues }>) =>
    void Object.assign(device.order, body.items),
  'city-list': () => ({ city_list: [CITY] }),
  'add-push-device': () => undefined,
  log: () => undefined,
  'release-channel': () => undefined,
  'update-quality-review': () => undefined,
  'send-feedback-to-store': () => undefined,
  'cross-url': ({ bankOrigin }: Call) => ({ url: `${bankOrigin}/partners` }),
  'widget-lead-unauthorized': ({ memory, body }: Call<{ phone: string }>) => ({
    already_registered: memory.guests.some(({ profile }) => profile.phone === body.phone),
  }),
};
