import { RequestError } from '@/core/request';

/** Whether the service has said that it won't. After any other failure it may have done what it was asked for. */
export const isRefusal = ({ status = 0 }: Partial<RequestError>) => status >= 400 && status < 500;

/** A failure of the service comes whole, with what the service said; any other by its text. */
export const toMessage = (error: any) => ({
  message: error instanceof RequestError ? error : error?.message || error,
  // The store tells by it whether a record is gone or only couldn't be fetched.
  status: error?.response?.status,
});
