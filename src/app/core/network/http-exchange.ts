export interface HttpRequest {
  method: 'GET' | 'POST';
  url: string;
  headers?: Readonly<Record<string, string>>;
  body?: string | FormData;
  /** Without the browser's cache no request waits for an earlier one to the same address. */
  cache?: 'no-store';
}

/** Gives the reply's body, parsed; fails with an `HttpFailure`. */
export type HttpHandler = (request: HttpRequest) => Promise<unknown>;

/** A step between a caller and the network. It may watch a request, or send it again. */
export interface HttpInterceptor {
  intercept(request: HttpRequest, next: HttpHandler): Promise<unknown>;
}

export class HttpFailure extends Error {
  /** The status is 0 when no answer came. */
  constructor(
    readonly status: number,
    options?: ErrorOptions,
  ) {
    super(status ? `The server answered with status ${status}` : 'The server did not answer', options);
  }
}
