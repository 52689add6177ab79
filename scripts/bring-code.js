/*
 * The build puts this at the head of the first script, and has every `import()` go through it. Older browsers remember
 * for good that a file of code did not come: they answer the next `import()` of it without asking the server again. So
 * a file is fetched first, a second time if need be, and imported when it lies in the browser's cache.
 */
{
  const SECOND_TRY_MS = 800;
  /** A connection that is gone without a word leaves its requests open for minutes. */
  const LONGEST_SILENCE_MS = 10_000;
  /** Of the second try: it may also be the line that is slow, and no third one would do better. */
  const LAST_SILENCE_MS = 30_000;
  /** As the build writes what a file imports itself. */
  const IMPORTED = /(?:from|import)"(\.\/chunk-[^"]+)"/g;
  /** No `Error`: where developer tools watch, one that is made here has the whole first script read a second time. */
  const IS_BACK = 'The connection is back';
  const fetched = new Map();
  /** For each open request, what begins its wait anew. */
  const waits = new Set();

  /**
   * Gives the names of the files that this one imports. Not by `fetch`: it tells of a file's bytes only to a page that
   * reads them itself, which stops the screen of a slow phone.
   */
  const fetchFile = async (file, longestSilence) => {
    const request = new XMLHttpRequest();
    let giveUp;
    const answer = new Promise((resolve, reject) => {
      giveUp = reject;
      request.onload = resolve;
      request.onerror = () => reject(new Error(`${file} cannot be fetched`));
    });
    const endForNewLine = () => giveUp(IS_BACK); // what was asked for on the old line will not be answered
    addEventListener('online', endForNewLine);
    let silence;
    const wait = () => {
      clearTimeout(silence);
      silence = setTimeout(() => giveUp(new Error(`${file} does not come`)), longestSilence);
    };
    waits.add(wait);
    // The line is alive, and on a slow one files wait for each other.
    request.onprogress = () => waits.forEach((beginAnew) => beginAnew());
    try {
      wait();
      request.open('GET', new URL(file, import.meta.url));
      request.responseType = 'blob';
      request.send();
      await answer;
      if (request.status !== 200) throw new Error(`${file} was answered with status ${request.status}`);
      return [...(await request.response.text()).matchAll(IMPORTED)].map(([, name]) => name);
    } finally {
      request.abort(); // one that has its answer stays as it is
      waits.delete(wait);
      clearTimeout(silence);
      removeEventListener('online', endForNewLine);
    }
  };
  /** A request that the returning connection has ended does not count. */
  const fetchTwice = async (file, isSecondTry = false) => {
    try {
      return await fetchFile(file, isSecondTry ? LAST_SILENCE_MS : LONGEST_SILENCE_MS);
    } catch (error) {
      if (isSecondTry && error !== IS_BACK) throw error;
      await new Promise((resolve) => setTimeout(resolve, SECOND_TRY_MS));
      return fetchTwice(file, isSecondTry || error !== IS_BACK);
    }
  };
  const fetchOnce = (file) => {
    if (!fetched.has(file)) fetched.set(file, fetchTwice(file));
    return fetched.get(file).catch((error) => {
      fetched.delete(file);
      throw error;
    });
  };

  globalThis.bringCode = async (file) => {
    const isOnPhone = globalThis.Capacitor?.isNativePlatform?.(); // the files lie there, too
    if (!isOnPhone) await Promise.all((await fetchOnce(file)).map(fetchOnce));
    return import(new URL(file, import.meta.url));
  };
}
