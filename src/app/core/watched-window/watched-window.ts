import { type PluginListenerHandle, registerPlugin } from '@capacitor/core';

export interface WatchedWindowPlugin {
  /** `tab`: the browser's tab for it, where the guest's tap has opened one already. */
  open(options: { url: string; tab?: Window }): Promise<void>;
  show(): Promise<void>;
  close(): Promise<void>;
  /** Runs in the page that has loaded. */
  executeScript(options: { code: string }): Promise<void>;
  addListener(event: 'loadstart', listener: (page: { url: string }) => void): Promise<PluginListenerHandle>;
  addListener(event: 'loadstop' | 'exit', listener: () => void): Promise<PluginListenerHandle>;
}

/** One browser window that tells where it goes. On a phone the app's native shell provides it. */
export const WatchedWindow = registerPlugin<WatchedWindowPlugin>('WatchedWindow', {
  web: () => import('./watched-window-web').then((m) => new m.WatchedWindowWeb()),
});
