import { HttpFailure, type HttpRequest } from '../network/http-exchange';
import { parseReply } from './reply-text';

/** A request on its way, and the line that can be hung up. */
export interface SentRequest {
  answer: Promise<Response>;
  line: AbortController;
}

/** A line may fall silent without breaking, and the browser would wait for minutes. */
const ANSWER_LIMIT_MS = 30_000;
/** For a photo on its way up and a long reply on its way down. */
const TRANSFER_LIMIT_MS = 120_000;

/** Gives the reply's body, parsed. The limits count from now on, also for a request that is on its way already. */
export async function exchange(request: HttpRequest, { answer, line } = send(request)): Promise<unknown> {
  let status = 0;
  const hangUp = () => line.abort();
  let limit = setTimeout(hangUp, request.body instanceof FormData ? TRANSFER_LIMIT_MS : ANSWER_LIMIT_MS);
  try {
    const response = await answer;
    status = response.status;
    clearTimeout(limit);
    limit = setTimeout(hangUp, TRANSFER_LIMIT_MS);
    // A blob is gathered beside the page's own thread. Without it a long list stops the screen of a slow phone for twice
    // as long, and so does `text()`.
    const bytes = await (await response.blob()).arrayBuffer();
    const text = new TextDecoder().decode(bytes);
    if (response.ok) return text ? parseReply(text) : null;
  } catch (cause) {
    throw new HttpFailure(status, { cause });
  } finally {
    clearTimeout(limit);
  }
  throw new HttpFailure(status);
}

function send({ url, ...init }: HttpRequest): SentRequest {
  const line = new AbortController();
  return { line, answer: fetch(url, { ...init, signal: line.signal }) };
}
