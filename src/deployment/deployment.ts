/**
 * Where this build's outside services live. Nothing here is secret: everything is readable in the shipped app.
 * The hosting page may set a global `DEPLOYMENT` with the entries that differ, before the app script runs.
 */
export interface Deployment {
  /** What the app calls itself towards the server when the hosting page does not say. */
  appVersion: string;

  /** The loyalty platform: calls go to the proxy, and to the API host itself when the proxy fails. */
  proxyHost: string;
  apiHost: string;
  stageProxyHost: string;
  stageApiHost: string;
  proxyPath: string;
  /** For a server that has to have answered the start before it can tell the main page: an app asks for both at once. */
  asksInTurn: boolean;

  /** The marketing events service. */
  eventsUrl: string;
  stageEventsHost: string;

  /** Texts and styles of brands that keep them apart from the platform. */
  publicApiUrl: string;
  /** Cuts and scales pictures. */
  imageProxyUrl: string;
  /** The stores of the brands' pictures and fonts: for paths under "kvr-upload/", under "manual/", and bare file names. */
  brandAssetsUrl: string;
  manualAssetsUrl: string;
  uploadAssetsUrl: string;

  /** Loaded when first needed. */
  mapScriptUrl: string;
  captchaScriptUrl: string;

  /** Shows in a browser how to get to the place whose coordinates follow. */
  mapRouteUrl: string;
  /** Opens the taxi service on a route; the id tells it who sent the guest. */
  taxiRouteUrl: string;
  taxiTrackingId: string;

  /** What links in the texts of the brand celvaro open. */
  celvaroBookingUrl: string;
  celvaroGiftItemId: string;
}

const defaults: Deployment = {
  appVersion: '77.1.20',

  proxyHost: 'proxy.loyalty.example',
  apiHost: 'api.loyalty.example',
  stageProxyHost: 'stage-proxy.loyalty.example',
  stageApiHost: 'stage-api.loyalty.example',
  proxyPath: '/api/public/v1/proxy',
  asksInTurn: false,

  eventsUrl: 'https://events.loyalty.example/events-processor',
  stageEventsHost: 'stage-events.loyalty.example',

  publicApiUrl: 'https://api.loyalty.example/api/public',
  imageProxyUrl: 'https://images.loyalty.example',
  brandAssetsUrl: 'https://brand-assets.loyalty.example',
  manualAssetsUrl: 'https://manual-assets.loyalty.example',
  uploadAssetsUrl: 'https://upload-assets.loyalty.example',

  mapScriptUrl:
    'https://api-maps.yandex.ru/2.1/?lang=ru_RU' +
    '&apikey=00000000-0000-0000-0000-000000000000&suggest_apikey=00000000-0000-0000-0000-000000000000',
  captchaScriptUrl: 'https://smartcaptcha.yandexcloud.net/captcha.js',

  mapRouteUrl: 'https://yandex.ru/maps/?rtext=~',
  taxiRouteUrl: 'https://taxi.loyalty.example/route',
  taxiTrackingId: '00000000000000000',

  celvaroBookingUrl: 'https://celvaro.example/booking',
  celvaroGiftItemId: '00000000-0000-0000-0000-000000000000',
};

export const DEPLOYMENT: Readonly<Deployment> = {
  ...defaults,
  ...(globalThis as { DEPLOYMENT?: Partial<Deployment> }).DEPLOYMENT,
};
