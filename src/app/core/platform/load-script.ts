const PAUSE_MS = 800;
const LONGEST_WAIT_MS = 30_000;
const LONGEST_BLINKING_MS = 60_000;

/**
 * Fetches a script that publishes itself on the page. When it does not come, it is asked for once more. After that the
 * next call can try again.
 */
export async function loadScript(page: Window, address: string): Promise<void> {
  const start = Date.now();
  let source = address;
  for (let triesLeft = 2; ;) {
    const outcome = await addScript(page, source);
    if (outcome === 'load') return;
    // A request that a new line has ended does not count, unless the line blinks on and on.
    if (outcome !== 'online' || Date.now() - start > LONGEST_BLINKING_MS) triesLeft--;
    if (!triesLeft) throw new Error(`The script ${address} could not be fetched`);
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
    // Under the same address the browser would go on waiting for the first request, which may never be answered.
    source = `${address}${address.includes('?') ? '&' : '?'}_=${Date.now()}`;
  }
}

/** Answers with the event that has ended the request. When the line breaks, none may come for minutes. */
async function addScript(page: Window, source: string): Promise<string | undefined> {
  const script = page.document.createElement('script');
  script.src = source;
  const event = await new Promise<Event | undefined>((resolve) => {
    script.addEventListener('load', resolve);
    script.addEventListener('error', resolve);
    page.addEventListener('online', resolve, { once: true });
    setTimeout(resolve, LONGEST_WAIT_MS);
    page.document.head.append(script);
  });
  if (event?.type !== 'load') script.remove();
  return event?.type;
}
