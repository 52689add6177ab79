/*
 * The build puts this at the head of the first script, and has every `import()` go through it. Older browsers remember
 * for good that a file of code did not come: they answer the next `import()` of it without asking the server again. So
 * a file is fetched first, a second time if need be, and imported when it lies in the browser's cache.
 */
{
  const SECOND_TRY_MS = 800;
  /** As the build writes what a file imports itself. */
  const IMPORTED = /(?:from|import)"(\.\/chunk-[^"]+)"/g;
  const fetched = new Map();

  /** Gives the names of the files that this one imports. */
  const fetchFile = async (file) => {
    const reply = await fetch(new URL(file, import.meta.url));
    if (!reply.ok) throw new Error(`${file} was answered with status ${reply.status}`);
    return [...(await reply.text()).matchAll(IMPORTED)].map(([, name]) => name);
  };
  const fetchTwice = (file) =>
    fetchFile(file).catch(async () => {
      await new Promise((resolve) => setTimeout(resolve, SECOND_TRY_MS));
      return fetchFile(file);
    });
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
