const SECOND_TRY_MS = 800;

/** Fetches a script that publishes itself on the page. It is asked for twice; after that it can be asked for again. */
export async function loadScript(page: Window, address: string): Promise<void> {
  try {
    await addScript(page, address);
  } catch {
    await new Promise((resolve) => setTimeout(resolve, SECOND_TRY_MS));
    await addScript(page, address);
  }
}

function addScript(page: Window, address: string): Promise<void> {
  return new Promise((resolve, reject) => {
    const script = page.document.createElement('script');
    script.src = address;
    script.onload = () => resolve();
    script.onerror = () => {
      script.remove();
      reject(new Error(`The script ${address} could not be fetched`));
    };
    page.document.head.append(script);
  });
}
