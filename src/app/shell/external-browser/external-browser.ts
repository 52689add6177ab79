import { registerPlugin } from '@capacitor/core';

export interface ExternalBrowserOptions {
  url: string;
}

export interface ExternalBrowserPlugin {
  open(options: ExternalBrowserOptions): Promise<ExternalBrowserOptions>;
}

/** Opens an outside address in the system's browser; iOS only, a browser just writes to the console. */
export const ExternalBrowser = registerPlugin<ExternalBrowserPlugin>('ExternalBrowser', {
  web: () => import('./external-browser-web').then((m) => new m.ExternalBrowserWeb()),
});
