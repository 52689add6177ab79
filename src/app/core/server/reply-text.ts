const texts = new WeakMap<object, string>();

/** Keeps the text of the reply: making it again for the device takes longer than reading it. */
export function parseReply(text: string): unknown {
  const reply: unknown = JSON.parse(text);
  if (reply instanceof Object) texts.set(reply, text);
  return reply;
}

/** The text of a reply, as it came. It is forgotten after that, because the reply may stay in memory for long. */
export function takeReplyText(reply: unknown): string {
  const text = texts.get(reply as object) ?? JSON.stringify(reply);
  texts.delete(reply as object);
  return text;
}
