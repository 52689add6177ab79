/** The reply's body, whatever its status. A request that fails counts as an empty reply; a body that is no JSON rejects. */
export async function requestJson(address: string, init?: RequestInit): Promise<Record<string, unknown>> {
  const text = await fetch(address, init).then(
    (reply) => reply.text(),
    () => '{}',
  );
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
