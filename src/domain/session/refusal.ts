import type { RequestError } from '@/core/request';

/** It took too long, or too many have asked. */
const BUSY = [408, 429];

/** Whether the service itself has said no. Without a network, or while it is restarted, nobody can say that. */
export function isRefusal(error: unknown): boolean {
  const { status, response } = error as Partial<RequestError>;
  const code = response?.status ?? status;
  return code >= 400 && code < 500 && !BUSY.includes(code);
}
