/** Fetches a script that publishes itself on the page. After a failure it can be asked for again. */
export function loadScript(page: Window, address: string): Promise<void> {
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
