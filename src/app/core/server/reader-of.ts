import { firstReaders } from './first-readers';
import type { Read } from './reading';

const unread: Read = (reply) => reply;
let later: Promise<Record<string, Read>> | undefined;

/**
 * Call it before the request, so that the code comes while the server answers. Never fails: if the reader can't be
 * loaded, the reply is taken as it came, because the server has done its work by then.
 */
export async function readerOf(endpoint: string): Promise<Read> {
  if (endpoint in firstReaders) return firstReaders[endpoint];
  later ??= import('./later-readers').then(({ laterReaders }) => laterReaders);
  try {
    return (await later)[endpoint] ?? unread;
  } catch (error) {
    later = undefined;
    console.error(error);
    return unread;
  }
}
