/** A line may fall silent without breaking, and a form's button waits for the answer. */
const ANSWER_LIMIT_MS = 30_000;

/**
 * The reply's body, whatever its status. `isLost` says that the line or the service has failed, and the body may be missing.
 * Any other body that is no JSON rejects.
 */
export async function requestJson(address: string, init?: RequestInit): Promise<Record<string, unknown>> {
  const line = new AbortController();
  const limit = setTimeout(() => line.abort(), ANSWER_LIMIT_MS);
  let isLost = true;
  try {
    const reply = await fetch(address, { ...init, signal: line.signal });
    const text = await reply.text();
    isLost = reply.status >= 500;
    return { ...(JSON.parse(text) as object), isLost };
  } catch (error) {
    if (isLost) return { isLost };
    throw error;
  } finally {
    clearTimeout(limit);
  }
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
