import { inject, Injectable } from '@angular/core';
import {
  HttpFailure,
  type HttpHandler,
  type HttpInterceptor,
  type HttpRequest,
} from '../network/http-exchange';
import { NetworkStatusInterceptor } from '../network/network-status-interceptor';
import { ProxyFallbackInterceptor } from '../network/proxy-fallback-interceptor';
import { parseReply } from './reply-text';

export interface HttpPost {
  url: string;
  /** A form is sent as it is, anything else as JSON; nothing is sent as nothing. */
  data?: unknown;
  headers?: Readonly<Record<string, string>>;
}

/** A line may fall silent without breaking, and the browser would wait for minutes. */
const ANSWER_LIMIT_MS = 30_000;
/** For a photo on its way up and a long reply on its way down. */
const TRANSFER_LIMIT_MS = 120_000;

/** Sends every request of the app, to the platform's server and to other services. */
@Injectable({ providedIn: 'root' })
export class HttpService {
  // The first wraps the second, so it sees how a call ended after the second has sent it again.
  private readonly interceptors: readonly HttpInterceptor[] = [
    inject(NetworkStatusInterceptor),
    inject(ProxyFallbackInterceptor),
  ];

  /** Gives the reply's body, parsed; fails with an `HttpFailure`. */
  post<Reply>({ url, data, headers }: HttpPost): Promise<Reply> {
    if (data === undefined || data instanceof FormData) {
      return this.send({ method: 'POST', url, headers, body: data });
    }
    return this.send({
      method: 'POST',
      url,
      headers: { ...headers, 'Content-Type': 'application/json' },
      body: JSON.stringify(data),
    });
  }

  get<Reply>({ url, headers }: Omit<HttpPost, 'data'>): Promise<Reply> {
    return this.send({ method: 'GET', url, headers });
  }

  private send<Reply>(request: HttpRequest): Promise<Reply> {
    const handler = this.interceptors.reduceRight<HttpHandler>(
      (next, interceptor) => (passed) => interceptor.intercept(passed, next),
      exchange,
    );
    return handler(request) as Promise<Reply>;
  }
}

async function exchange({ url, ...init }: HttpRequest): Promise<unknown> {
  let status = 0;
  const line = new AbortController();
  const hangUp = () => line.abort();
  let limit = setTimeout(hangUp, init.body instanceof FormData ? TRANSFER_LIMIT_MS : ANSWER_LIMIT_MS);
  try {
    const response = await fetch(url, { ...init, signal: line.signal });
    status = response.status;
    clearTimeout(limit);
    limit = setTimeout(hangUp, TRANSFER_LIMIT_MS);
    // `text()` takes a slow phone twice as long for a long list, and stops the screen meanwhile.
    const text = new TextDecoder().decode(await response.arrayBuffer());
    if (response.ok) return text ? parseReply(text) : null;
  } catch (cause) {
    throw new HttpFailure(status, { cause });
  } finally {
    clearTimeout(limit);
  }
  throw new HttpFailure(status);
}
