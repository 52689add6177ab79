import { inject, Injectable } from '@angular/core';
import { GlobalWindow } from '../platform/global-window';

/** Reads the query of the page's address: the part before the hash, which the router never touches. */
@Injectable({ providedIn: 'root' })
export class UrlParseService {
  private readonly window = inject(GlobalWindow);
  /** Parameters that the app itself has put into the address while a call is under way. */
  private readonly own = new Set<string>();

  getQueryParam(name: string): string | null {
    return new URLSearchParams(this.window.location.search).get(name);
  }

  /** The same, but nothing for a parameter that the app has put there itself. */
  getLinkParam(name: string): string | null {
    return this.own.has(name) ? null : this.getQueryParam(name);
  }

  /** The pieces between the "&", as they stand in the address. */
  getParamsList(): string[] {
    return this.window.location.search.replace(/^\?/, '').split('&');
  }

  getSearchParamsMap(): Map<string, string[]> {
    const params = new URLSearchParams(this.window.location.search);
    return new Map([...params.keys()].map((name) => [name, params.getAll(name)]));
  }

  /** Takes a parameter out of the address, before the hash and behind it, without loading the page again. */
  removeParam(name: string): void {
    const { hash, search } = this.window.location;
    this.replace(withoutParam(search, name), withoutParam(hash, name));
  }

  /**
   * Keeps a parameter in the address until the call has ended. A call that finds the session over never ends: the page
   * is loaded anew, and the new start reads from the address what the guest was about to do.
   */
  async withParam<Reply>(name: string, value: string, call: Promise<Reply>): Promise<Reply> {
    // the guest came with this link: it stays in the address until it has worked
    if (this.getQueryParam(name) === value) return call;
    this.removeParam(name); // an older link's: a new start would follow that one
    const { hash, search } = this.window.location;
    this.replace(`${search}${search ? '&' : '?'}${name}=${encodeURIComponent(value)}`, hash);
    this.own.add(name);
    try {
      return await call;
    } finally {
      this.own.delete(name);
      this.removeParam(name);
    }
  }

  private replace(query: string, hash: string): void {
    const { document, history, location } = this.window;
    if (query === location.search && hash === location.hash) return;
    const address = location.origin + location.pathname + query + hash;
    history.replaceState(history.state, '', address);
    // The router builds its next address on this one. The old one would bring the old parameters back.
    document.querySelector('base')?.setAttribute('href', address);
  }
}

function withoutParam(address: string, name: string): string {
  const [, path, query] = /^([^?]*)\??(.*)$/.exec(address)!;
  const kept = query.split('&').filter((piece) => piece && nameAndValue(piece)[0] !== name);
  return kept.length ? `${path}?${kept.join('&')}` : path;
}

/** "a=b=c" is the value "b" under the name "a". */
export function nameAndValue(piece: string): [name: string, value: string] {
  const [name, value = ''] = piece.split('=');
  return [name, value];
}
