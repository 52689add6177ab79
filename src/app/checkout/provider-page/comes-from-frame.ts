/** Whether a message was sent by the page in a frame, or by a frame inside that page, as a bank's confirmation is. */
export function comesFromFrame({ source }: MessageEvent, frame: HTMLIFrameElement): boolean {
  let sender = source as Window | null;
  while (sender && sender !== frame.contentWindow) sender = sender.parent === sender ? null : sender.parent;
  return !!sender;
}
