/** A line may fall silent without breaking, and a form's button waits for the answer. */
const ANSWER_LIMIT_MS = 30_000;

const LOST = '{"isLost":true}';

/**
 * The reply's body, also that of a refusal. A request that fails, or at which the service does, only says `isLost`; a body
 * that is no JSON rejects.
 */
export async function requestJson(address: string, init?: RequestInit): Promise<Record<string, unknown>> {
  const line = new AbortController();
  const limit = setTimeout(() => line.abort(), ANSWER_LIMIT_MS);
  const text = await fetch(address, { ...init, signal: line.signal })
    .then(
      (reply) => (reply.status < 500 ? reply.text() : LOST),
      () => LOST,
    )
    .finally(() => clearTimeout(limit));
  return (JSON.parse(text) ?? {}) as Record<string, unknown>;
}

export function postJson(
  address: string,
  contentType: string,
  body: object,
): Promise<Record<string, unknown>> {
  return requestJson(address, {
    method: 'POST',
    headers: { 'Content-Type': contentType },
    body: JSON.stringify(body),
  });
}
