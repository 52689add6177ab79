import { HttpFailure, type HttpRequest } from '../network/http-exchange';
import { parseReply } from './reply-text';

/** A request that has been sent, and the controller that ends it. */
export interface SentRequest {
  answer: Promise<Response>;
  line: AbortController;
}

/** When a line fails without a word, the browser would wait for minutes. */
const ANSWER_LIMIT_MS = 30_000;
/** For a photo on its way up and a long reply on its way down. */
const TRANSFER_LIMIT_MS = 120_000;

/**
 * Answers with the parsed body of the reply. The time limits begin with this call, also for a request that was sent
 * before.
 */
export async function exchange(request: HttpRequest, { answer, line } = send(request)): Promise<unknown> {
  let status = 0;
  let reply: unknown = null;
  const hangUp = () => line.abort();
  let limit = setTimeout(hangUp, request.body instanceof FormData ? TRANSFER_LIMIT_MS : ANSWER_LIMIT_MS);
  try {
    const response = await answer;
    status = response.status;
    clearTimeout(limit);
    limit = setTimeout(hangUp, TRANSFER_LIMIT_MS);
    // The browser collects a blob outside the page's own thread. With `text()` or without the blob, a long list would
    // stop the screen of a slow phone for twice as long.
    const bytes = await (await response.blob()).arrayBuffer();
    const text = new TextDecoder().decode(bytes);
    if (text) reply = parseReply(text);
    if (response.ok) return reply;
  } catch (cause) {
    throw new HttpFailure(status, { cause });
  } finally {
    clearTimeout(limit);
  }
  throw new HttpFailure(status, { cause: reply });
}

function send({ url, ...init }: HttpRequest): SentRequest {
  const line = new AbortController();
  return { line, answer: fetch(url, { ...init, signal: line.signal }) };
}
