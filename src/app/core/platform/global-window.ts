import { DOCUMENT, inject, InjectionToken } from '@angular/core';

/** What the hosting page tells the app through its globals, set before the app script runs. */
interface PageGlobals {
  /** JSON text of the list of organisations that this page serves. */
  ORGANIZATIONS?: string;
  ORGANIZATION_ID?: string;
  API_URL?: string;
  DEFAULT_API_URL?: string;
  APP_VERSION?: string;
  WEXOR_API_URL?: string;
  VK_ID_CLIENT_ID?: string;
  VK_ID_CLIENT_SECRET?: string;
  WEB_MO?: unknown;
  LIVERELOAD?: unknown;
}

export type AppWindow = Window & typeof globalThis & PageGlobals;

export const GlobalWindow = new InjectionToken<AppWindow>('Global window', {
  factory: () => inject(DOCUMENT).defaultView as AppWindow,
});
