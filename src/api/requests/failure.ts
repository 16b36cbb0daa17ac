import { getStatus, RequestError } from '@/core/request';

/** A failure of the service comes whole, with what the service said; any other by its text. */
export const toMessage = (error: any) => ({
  message: error instanceof RequestError ? error : error?.message || error,
  // The store tells by it whether a record is gone or only couldn't be fetched: a bare 404 may come from a server before
  // the service.
  status: error?.response && getStatus(error),
});
