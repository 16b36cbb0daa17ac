/**
 * How a failed call has ended. "lost": no answer came, or none that is about what was sent. "busy": the service may take
 * it later. "refused": it won't.
 */
export type Failure = 'lost' | 'busy' | 'refused';

const BUSY = [408, 429, 500, 501];
/** The app is too old, the session has ended, or the team is being moved. These stand in the error's body. */
const NOT_ABOUT_IT = [440, 441, 520];

export function judgeFailure({
  status,
  response,
}: {
  status?: number;
  response?: { status?: number };
}): Failure {
  // A service that is being renewed answers through the server before it, which never gave it the call.
  if (!status || status >= 502 || NOT_ABOUT_IT.includes(response?.status ?? 0)) return 'lost';
  return BUSY.includes(status) ? 'busy' : 'refused';
}
