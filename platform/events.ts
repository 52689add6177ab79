/** The marketing events service: it only gives every visitor a name. */
export function events(_batch: unknown): object {
  return { visitor_id: 'demo-visitor', session_key: 'demo-session', actions: [] };
}
