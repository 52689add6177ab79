import { vi } from 'vitest';

export interface ServerCall {
  /** The last part of the address. */
  endpoint: string;
  url: string;
  method: string;
  headers: Record<string, string>;
  /** As sent: parsed JSON, a form, or nothing. */
  body: unknown;
}

type Answer = object | null;
/** A status makes the call fail; 0 is a connection that broke. */
type Reply = Answer | number | ((call: ServerCall) => Answer | number | Promise<Answer | number>);

/** Answers the app's requests until the test ends: by endpoint, and with a bare success where nothing is given. */
export function fakeServer(replies: Record<string, Reply> = {}): {
  calls: ServerCall[];
  replies: typeof replies;
} {
  const calls: ServerCall[] = [];
  vi.stubGlobal('fetch', async (url: string, init: RequestInit = {}) => {
    const { body } = init;
    const call: ServerCall = {
      endpoint: url.split('/').at(-1)!,
      url,
      method: init.method ?? 'GET',
      headers: (init.headers ?? {}) as Record<string, string>,
      body: typeof body === 'string' ? JSON.parse(body) : body,
    };
    calls.push(call);
    const reply = replies[call.endpoint] ?? {};
    const answer = typeof reply === 'function' ? await reply(call) : reply;
    if (answer === 0) throw new TypeError('Failed to fetch');
    if (typeof answer === 'number') return new Response('', { status: answer });
    return Response.json({ success: true, ...answer });
  });
  return { calls, replies };
}
