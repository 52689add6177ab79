const SECOND_TRY_MS = 800;
const LONGEST_WAIT_MS = 30_000;

/**
 * Fetches a script that publishes itself on the page. When it does not come, it is asked for once more. After that the
 * next call can try again.
 */
export async function loadScript(page: Window, address: string): Promise<void> {
  try {
    await addScript(page, address);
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
      // When the line breaks, a request may stay open for minutes.
      limit = setTimeout(reject, LONGEST_WAIT_MS);
      page.addEventListener('online', reject, { once: true });
      page.document.head.append(script);
    });
  } catch {
    script.remove();
    throw new Error(`The script ${address} could not be fetched`);
  } finally {
    clearTimeout(limit);
  }
}
