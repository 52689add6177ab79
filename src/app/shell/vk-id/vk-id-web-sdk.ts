import { loadScript } from '../../core/platform';

/** The part of the VK ID web SDK that we use; its script publishes it on the page. */
interface VkIdWebSdk {
  Config: { init(config: VkIdWebConfig): void };
  ConfigAuthMode: { Redirect: string };
  OneTap: new () => { render(options: OneTapOptions): { on(event: string, handler: () => void): void } };
  Scheme: { LIGHT: string };
  Languages: { RUS: number };
  WidgetEvents: { ERROR: string };
}

interface VkIdWebConfig {
  app: number;
  redirectUrl: string;
  codeChallenge: string;
  state: string;
  scope: string;
}

interface OneTapOptions {
  container: HTMLElement;
  scheme: string;
  lang: number;
  styles: { height: number; borderRadius: number };
}

/** The build copies the script beside the app; it is fetched when the login page first needs it. */
const SCRIPT = 'vk-id/index.js';

/** Draws the VK ID button. A tap on it leaves the page and comes back to `redirectUrl`. */
export async function drawOneTapButton(
  page: Window,
  container: HTMLElement,
  config: VkIdWebConfig,
): Promise<void> {
  const sdk = await loadSdk(page);
  sdk.Config.init({ ...config, mode: sdk.ConfigAuthMode.Redirect } as VkIdWebConfig);
  new sdk.OneTap()
    .render({
      container,
      scheme: sdk.Scheme.LIGHT,
      lang: sdk.Languages.RUS,
      styles: { height: 48, borderRadius: 24 }, // as our own buttons
    })
    .on(sdk.WidgetEvents.ERROR, () => undefined);
}

async function loadSdk(page: Window): Promise<VkIdWebSdk> {
  const holder = page as Window & { VKIDSDK?: VkIdWebSdk };
  if (!holder.VKIDSDK) await loadScript(page, SCRIPT);
  if (!holder.VKIDSDK) throw new Error('The VK ID script has not published its SDK');
  return holder.VKIDSDK;
}
