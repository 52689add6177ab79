const SECOND_TRY_MS = 800;
const LONGEST_WAIT_MS = 30_000;

/**
 * Fetches a script that publishes itself on the page. When it does not come, it is asked for once more. After that the
 * next call can try again.
 */
export async function loadScript(page: Window, address: string): Promise<void> {
  try {
    // A request that was under way when the line broke may stay open for minutes.
    const newLine = new Promise((_, reject) => page.addEventListener('online', reject, { once: true }));
    await Promise.race([addScript(page, address), newLine]);
  } catch {
    await new Promise((resolve) => setTimeout(resolve, SECOND_TRY_MS));
    // Under the same address the browser would go on waiting for the first request, which may never be answered.
    await addScript(page, `${address}${address.includes('?') ? '&' : '?'}_=${Date.now()}`);
  }
}

async function addScript(page: Window, address: string): Promise<void> {
  const script = page.document.createElement('script');
  script.src = address;
  let limit: ReturnType<typeof setTimeout> | undefined;
  try {
    await new Promise((resolve, reject) => {
      script.onload = resolve;
      script.onerror = reject;
      limit = setTimeout(reject, LONGEST_WAIT_MS);
      page.document.head.append(script);
    });
  } catch {
    script.remove();
    throw new Error(`The script ${address} could not be fetched`);
  } finally {
    clearTimeout(limit);
  }
}
