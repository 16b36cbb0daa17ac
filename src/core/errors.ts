import { createAlert } from '@/core/alerts';

/** The parts of a failure that decide what the user reads; any of them may be missing. */
interface Failure {
  response?: { status?: unknown; message?: unknown; data?: { message?: unknown } | null } | null;
  config?: { method?: string; url?: string };
  silent?: boolean;
}

export interface ServerErrorOptions {
  silent?: boolean;
  /** the caller shows the message itself */
  messageOnly?: boolean;
}

const ALERT_MS = 7000;
const GONE = 'no longer available, or you may not have access to it.';

const NAMES: Record<string, string> = {
  tasks: 'Task',
  milestones: 'Milestone',
  chats: 'Chat',
  files: 'File',
};

/** What the user reads about a failure. */
export function getMessage(error: unknown): string {
  const message = findMessage(error);
  return message === 'Project already have niceID'
    ? 'This project shortname is already used in another project.'
    : message;
}

function findMessage(error: unknown): string {
  const { response, config } = toFailure(error);
  const detail = response?.data?.message;
  if (response?.status === 404) {
    const resource = config?.url?.split('/').at(-2) ?? '';
    return `${NAMES[resource] ?? 'This resource'} is ${GONE}`;
  }
  if (response?.status === 409) return toText(detail) ?? 'Please fill all fields.';
  const told = toText(detail) ?? toText(response?.message);
  if (told) return told;
  if (response?.status === 403) return "You don't have enough permissions.";
  if (config?.method === 'get') return "Oops.. We can't get the resource at the moment.";
  if (typeof error === 'string' && error) return error;
  return "Oops.. Something happened and your action wasn't completed.";
}

/** The service sends a message as text, or inside a record of its own. */
function toText(message: unknown): string | undefined {
  const inner = (message as { message?: unknown } | null | undefined)?.message;
  return [inner, message].find((text): text is string => typeof text === 'string' && text !== '');
}

function toFailure(error: unknown): Failure {
  return typeof error === 'object' && error !== null ? error : {};
}

/**
 * Shows what went wrong and throws the failure on to the caller; with `rethrow` off it gives back the message
 * instead.
 */
export function handleServerError(error: unknown, options?: ServerErrorOptions, rethrow?: true): never;
export function handleServerError(error: unknown, options: ServerErrorOptions, rethrow: boolean): string;
export function handleServerError(error: unknown, options: ServerErrorOptions = {}, rethrow = true): string {
  const message = getMessage(error);
  const { response, silent } = toFailure(error);
  if (!silent && !options.silent && !options.messageOnly) {
    // What is gone or forbidden is no fault of the app.
    const kind = response?.status === 403 || response?.status === 404 ? 'info' : 'error';
    createAlert(kind, message, { duration: ALERT_MS });
  }
  if (rethrow) throw error;
  return message;
}

/** For a request whose failure has raised its alert already: `updateTask(…).catch(alreadyTold)`. */
export function alreadyTold(): void {}

/** For a request that raises no alert by itself. */
export const showFailure = (error: unknown): void => void handleServerError(error, {}, false);
