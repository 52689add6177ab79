import { loadScript } from './load-script';

const EVERY_MS = 5000;

/** What becomes of a script whose requests end like this, one after the other. */
async function fetchWith(endings: string[]): Promise<string> {
  vi.useFakeTimers();
  const loading = loadScript(window, 'map.js').then(
    () => 'there',
    () => 'given up',
  );
  for (const ending of endings) {
    const script = document.head.lastElementChild;
    (ending === 'online' ? window : script)?.dispatchEvent(new Event(ending));
    await vi.advanceTimersByTimeAsync(EVERY_MS);
  }
  return Promise.race([loading, 'still awaited']);
}

it.each([
  ['a lost script is asked for once more', ['error', 'load'], 'there'],
  ['one that is lost again is given up', ['error', 'error'], 'given up'],
  ['only the first new line ends a request', ['online', 'online', 'online', 'load'], 'there'],
  ['one that never comes is given up', ['online', ...Array<string>(7).fill('online')], 'given up'],
])('%s', async (_, endings, outcome) => {
  expect(await fetchWith(endings)).toBe(outcome);
});
