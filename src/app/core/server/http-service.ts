import { inject, Injectable } from '@angular/core';
import type { HttpHandler, HttpInterceptor, HttpRequest } from '../network/http-exchange';
import { NetworkStatusInterceptor } from '../network/network-status-interceptor';
import { ProxyFallbackInterceptor } from '../network/proxy-fallback-interceptor';
import { EarlyAnswers } from './early-answers';
import { exchange } from './exchange';

export interface HttpPost {
  url: string;
  /** A form is sent as it is, anything else as JSON; nothing is sent as nothing. */
  data?: unknown;
  headers?: Readonly<Record<string, string>>;
}

/** Sends every request of the app, to the platform's server and to other services. */
@Injectable({ providedIn: 'root' })
export class HttpService {
  // Each of them calls the next one. The last may send a call again, so the first two see how it ended after that.
  private readonly interceptors: readonly HttpInterceptor[] = [
    inject(NetworkStatusInterceptor),
    inject(EarlyAnswers),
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

  get<Reply>(request: Omit<HttpRequest, 'method' | 'body'>): Promise<Reply> {
    return this.send({ method: 'GET', ...request });
  }

  private send<Reply>(request: HttpRequest): Promise<Reply> {
    const handler = this.interceptors.reduceRight<HttpHandler>(
      (next, interceptor) => (passed) => interceptor.intercept(passed, next),
      exchange,
    );
    return handler(request) as Promise<Reply>;
  }
}
