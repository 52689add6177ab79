// How the app learns, from the addresses of a network's pages, what the guest has done there.

/** A page goes here to say that it has finished. The host does not exist. */
const SENTINEL = 'https://task-done.invalid/';

/** What an address says: nothing yet, `false` for a refusal, else the value that it carries or just `true`. */
export type Reading<Value> = (address: string) => Value | false | undefined;

export const vkCode: Reading<string> = (address) =>
  /error_description=./.test(address) ? false : /#code=(.+)$/.exec(address)?.[1];

export const odToken: Reading<string> = (address) =>
  address.includes('#error=access_denied') ? false : /#access_token=([^&]+)&/.exec(address)?.[1];

export const odPosted: Reading<true> = (address) => address.includes(SENTINEL) || undefined;

export const fbLiked: Reading<true> = (address) =>
  address.includes(SENTINEL) || address.includes('close_popup.php?reload=') || undefined;

export const fbPosted: Reading<true> = (address) => address.endsWith('dialog/share/submit') || undefined;

/** That dialog keeps its address: it has finished when its publish button has given way to a close button. */
export const OD_POST_SCRIPT = `
  if (!document.querySelector('.button-pro') && document.querySelector('.js-confirm-widget-cancel')) {
    location.href = '${SENTINEL}';
  }`;

/** Whether the client token may travel in this address. */
export function isPrivateLine({ protocol, hostname }: URL): boolean {
  return protocol === 'https:' || (protocol === 'http:' && ['localhost', '127.0.0.1'].includes(hostname));
}
