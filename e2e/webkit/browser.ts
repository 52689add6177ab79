// Drives the engine of Safari through its own driver. Needs Debian's packages webkit2gtk-driver, xvfb, python3-gi and
// gir1.2-webkit2-4.1.
import { spawn } from 'node:child_process';
import { writeFile } from 'node:fs/promises';
import { setTimeout as pause } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';

const PORT = 15041;
const DISPLAY = ':142';
const SCREEN = '390x844x24';
/**
 * The wait makes 15000 / 250 = 60 looks at most. Only the pauses are counted, so slow looks make
 * the real wait longer than 15 seconds.
 */
const LOOK_EVERY_MS = 250;
const WAIT_MS = 15_000;
/**
 * Regions are left out because the text of one holds the words of the controls inside it, and a
 * tap on its middle would hit something else.
 */
const TAPPED = 'button, a, input, textarea, select, label, [role]:not([role=region]), ion-item';

/** All elements, those in shadow roots too, last first; and what each says. */
const LOOK = `const all = [];
  const walk = (root) => root.querySelectorAll('*').forEach((e) => { all.unshift(e); if (e.shadowRoot) walk(e.shadowRoot); });
  walk(document);
  const says = (e) => [e.getAttribute('aria-label'), e.innerText, e.placeholder, e.querySelector('img')?.alt].map((t) => (t ?? '').replace(/\\s+/g, ' ').trim());
  const isShown = (e) => e.getBoundingClientRect().width && getComputedStyle(e).visibility !== 'hidden';`;
/**
 * The middle of the topmost control whose words are, or else contain, the given ones. While pages turn and sheets leave,
 * something lies over it that takes the taps: then there is no such place yet.
 */
const FIND = `${LOOK}
  const [words, css] = arguments;
  const shown = all.filter((e) => e.matches(css) && !e.matches(':disabled') && isShown(e));
  const found = shown.find((e) => says(e).includes(words)) ?? shown.find((e) => says(e).some((t) => t.includes(words)));
  if (!found) return null;
  found.scrollIntoView({ block: 'nearest', behavior: 'instant' });
  const { x, y, width, height } = found.getBoundingClientRect();
  const at = [Math.round(x + width / 2), Math.round(y + height / 2)];
  return found.contains(found.getRootNode().elementFromPoint(...at)) ? at : null;`;

/** A window of a phone's size. What its console says goes to standard error. */
export async function openWebKit() {
  const own = [spawn('Xvfb', [DISPLAY, '-screen', '0', SCREEN], { stdio: 'ignore' })];
  // The list is read at exit, so the driver that is added to it further down is ended too. Without
  // this both processes could outlive the run and keep the display and the port taken.
  process.on('exit', () => own.forEach((child) => child.kill()));
  // Nothing asks whether the display is ready, so this second is all the time it gets before the
  // driver starts on it. The driver gets the same before the first request.
  await pause(1000);
  const env = { ...process.env, DISPLAY };
  own.push(spawn('WebKitWebDriver', [`--port=${PORT}`], { stdio: 'inherit', env }));
  await pause(1000);
  const binary = fileURLToPath(new URL('window.py', import.meta.url));
  const wanted = { browserName: 'MiniBrowser', 'webkitgtk:browserOptions': { binary, args: [] } };
  const session = await ask('POST', '/session', { capabilities: { alwaysMatch: wanted } });
  const { sessionId } = session as { sessionId: string };

  const tell = (path: string, body: object) => ask('POST', `/session/${sessionId}${path}`, body);
  // The script is the body of a function: it has to return its result itself and finds what is
  // passed to it in arguments.
  const run = (script: string, ...args: unknown[]) => tell('/execute/sync', { script, args });
  const act = (action: object) => tell('/actions', { actions: [action] });

  // Looks again while the result is falsy, so a look can't hand back 0 or false as its find. A
  // look that throws ends the wait at once, without a picture.
  async function until<Value>(what: string, look: () => Promise<Value | null | false>): Promise<Value> {
    for (let waited = 0; waited < WAIT_MS; waited += LOOK_EVERY_MS) {
      const found = await look();
      if (found) return found;
      await pause(LOOK_EVERY_MS);
    }
    // The picture is taken before the error is thrown, while the session still shows what was
    // there instead.
    await writeFile('dist/webkit.png', Buffer.from(await shot(), 'base64'));
    throw new Error(`${what} did not come; dist/webkit.png shows the screen`);
  }
  const shot = () => ask('GET', `/session/${sessionId}/screenshot`) as Promise<string>;

  return {
    run,
    until,
    go: (url: string) => tell('/url', { url }),
    windows: async () => ((await ask('GET', `/session/${sessionId}/window/handles`)) as string[]).length,
    sees: (words: string) =>
      until(`"${words}"`, () =>
        run(
          `${LOOK} return all.some((e) => isShown(e) && says(e).some((t) => t.includes(arguments[0])));`,
          words,
        ),
      ),
    /** Taps where the control stands still. */
    async tap(words: string, css = TAPPED): Promise<void> {
      let before = '';
      // A place counts when two looks in a row give the same one. With 195,500, then 195,420, then
      // 195,420, the tap follows the third look. Two looks that both find nothing are equal as
      // well, but give null, so the wait goes on.
      const [x, y] = await until(`A control with the words "${words}"`, async () => {
        const at = (await run(FIND, words, css)) as number[] | null;
        const isStill = String(at) === before;
        before = String(at);
        return isStill && at;
      });
      // The coordinates are those of the view, as FIND measured them after scrolling. The button
      // stays down for 60 ms.
      const actions = [
        { type: 'pointerMove', duration: 0, x, y },
        { type: 'pointerDown', button: 0 },
        { type: 'pause', duration: 60 },
        { type: 'pointerUp', button: 0 },
      ];
      await act({ type: 'pointer', id: 'finger', parameters: { pointerType: 'mouse' }, actions });
    },
    // The keys go to whatever has the focus, so a field has to be tapped first. Each character is
    // pressed and released before the next.
    type: (text: string) =>
      act({
        type: 'key',
        id: 'keys',
        actions: [...text].flatMap((value) => [
          { type: 'keyDown', value },
          { type: 'keyUp', value },
        ]),
      }),
  };
}

/**
 * The driver wraps each answer in value, be it a result or an error. A refused command therefore
 * becomes an exception with the driver's own words, and callers get the bare result.
 */
async function ask(method: string, path: string, body?: object): Promise<unknown> {
  const reply = await fetch(`http://127.0.0.1:${PORT}${path}`, {
    method,
    body: body && JSON.stringify(body),
  });
  const { value } = (await reply.json()) as { value: { error?: string; message?: string } };
  if (!reply.ok) throw new Error(`${value.error}: ${value.message}`);
  return value;
}
