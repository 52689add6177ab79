import { afterEach, expect, it, vi } from 'vitest';
import { KvrApiService } from './kvr-api-service';

afterEach(() => void vi.unstubAllGlobals().useRealTimers());

it.each<[string, (signal: AbortSignal) => Promise<Response>]>([
  ['500', async () => new Response('Server error', { status: 500 })],
  ['an empty body', async () => new Response('')],
  ['null', async () => new Response('null')],
  ['never', (signal) => new Promise((_answer, fail) => signal.addEventListener('abort', fail))],
])('a sign-up ends without success when the server answers %s', async (_case, answer) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  vi.stubGlobal('fetch', (_address: string, { signal }: { signal: AbortSignal }) => answer(signal));
  const outcome = new KvrApiService().registerNewUser({ phone: '79000000000' });
  await vi.advanceTimersByTimeAsync(30_000);
  expect(await outcome).toEqual({ success: false, already_registered: false });
});
