import { RequestError } from '@/core/request';

/** It took too long, or too many have asked. */
const BUSY = [408, 429];

/**
 * Whether the service itself has said no. After any other failure it may have done what it was asked for, or will do it
 * next time: without a network, or while it is restarted, nobody can say.
 */
export function isRefusal(error: unknown): boolean {
  const { status, response } = error as Partial<RequestError>;
  const code = response?.status ?? status;
  return code >= 400 && code < 500 && !BUSY.includes(code);
}

/** A failure of the service comes whole, with what the service said; any other by its text. */
export const toMessage = (error: any) => ({
  message: error instanceof RequestError ? error : error?.message || error,
  // The store tells by it whether a record is gone or only couldn't be fetched.
  status: error?.response?.status,
});
