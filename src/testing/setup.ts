// Runs before every test file of the app.
import { loadAllTexts } from '../app/core/texts';

// Node 25 and later have an empty `localStorage` of their own, and the runner then leaves out the page's.
const { jsdom } = globalThis as { jsdom?: { window: Window } }; // not in a browser
if (jsdom) Object.defineProperty(window, 'localStorage', { value: jsdom.window.localStorage });

// jsdom has neither; the controls kit asks for both while it draws.
window.matchMedia ??= (query: string) =>
  Object.assign(new EventTarget(), {
    matches: false,
    media: query,
    onchange: null,
    addListener: () => undefined,
    removeListener: () => undefined,
  });
window.scrollTo = () => undefined;
Element.prototype.scrollIntoView = () => undefined;
// Nothing moves in jsdom, so there is never anything to report.
window.IntersectionObserver ??= class {
  observe = () => undefined;
  unobserve = () => undefined;
  disconnect = () => undefined;
} as unknown as typeof IntersectionObserver;

// Test files share one page: a sheet that an earlier file has left there is none of this one's.
beforeAll(() => document.body.replaceChildren());
beforeAll(loadAllTexts);

// The runner gives up after one second, in which a busy machine has not even loaded what the test waits for.
const { waitFor, waitUntil } = vi;
vi.waitFor = (check, options = 30_000) => waitFor(check, options);
vi.waitUntil = (check, options = 30_000) => waitUntil(check, options);

// The app saves a cart 300 ms after the last tap. On a busy machine a test may last longer: then the next one would
// begin with that cart.
beforeEach(() => localStorage.clear());

// Here, because test files share their modules: a clean-up of their own would run for the first file only, and a clock
// that stands still would hold up the next one.
afterEach(async () => {
  vi.useRealTimers();
  // What the app has yet to send goes to the server of this test: the next one counts its own requests.
  for (let round = 0; round < 3; round++) await new Promise((resolve) => setTimeout(resolve));
  vi.unstubAllGlobals();
});
