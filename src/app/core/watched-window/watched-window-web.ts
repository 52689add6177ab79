import { WebPlugin } from '@capacitor/core';

const LOOK_EVERY_MS = 100;

type Popup = Window & typeof globalThis & { navigation?: EventTarget };

/** Opens a new tab. The browser lets the app see only pages of the app's own origin in it. */
export class WatchedWindowWeb extends WebPlugin {
  private popup: Popup | null = null;
  private timer?: ReturnType<typeof setInterval>;
  private address = '';
  private loaded?: Document;

  async open({ url, tab }: { url: string; tab?: Window }): Promise<void> {
    await this.close();
    if (!tab) throw new Error('Only a tap can open a tab');
    tab.location.href = url;
    const popup = tab as Popup;
    this.popup = popup;
    this.timer = setInterval(() => this.look(popup), LOOK_EVERY_MS);
  }

  async show(): Promise<void> {
    this.popup?.focus();
  }

  async close(): Promise<void> {
    if (!this.popup) return;
    clearInterval(this.timer);
    this.popup.close();
    this.popup = null;
    this.address = '';
    this.loaded = undefined;
    this.notifyListeners('exit', {});
  }

  async executeScript({ code }: { code: string }): Promise<void> {
    this.popup?.eval(code);
  }

  private look(popup: Popup): void {
    if (popup.closed) return void this.close();
    const page = readablePage(popup);
    if (!page) return;
    this.start(page.URL);
    if (popup !== this.popup || page === this.loaded || page.readyState !== 'complete') return;
    this.loaded = page;
    // The address of another origin is known only at the moment when the page goes there, and not in every browser.
    popup.navigation?.addEventListener('navigate', (event) =>
      this.start((event as Event & { destination: { url: string } }).destination.url),
    );
    this.notifyListeners('loadstop', {});
  }

  private start(url: string): void {
    if (url === this.address) return;
    this.address = url;
    this.notifyListeners('loadstart', { url });
  }
}

function readablePage(popup: Window): Document | undefined {
  try {
    return popup.document.URL === 'about:blank' ? undefined : popup.document;
  } catch {
    return undefined; // of another origin
  }
}
