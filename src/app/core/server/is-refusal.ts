import type { ApiReply } from './records';

/** Whether the server has answered "no". After any other failure it may have done what it was asked. */
export function isRefusal(failure: unknown): failure is ApiReply {
  return !!failure && typeof failure === 'object' && 'success' in failure;
}
