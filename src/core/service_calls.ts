import { config } from '@/core/config';
import { debugLog, getUserProps } from '@/core/log';
import { AjaxService, type RequestConfig } from '@/core/request';

async function ask<Answer = any>(request: RequestConfig): Promise<Answer> {
  return (await AjaxService<Answer>(request)).data;
}

/** A call as it would go out alone; its body stays a record. */
export interface BatchEntry {
  method: string;
  url: string;
  body?: unknown;
}

/** Sends many calls as one. */
export function batch(requests: BatchEntry[]): Promise<unknown> {
  return ask({ method: 'post', url: 'batch', data: { requests } });
}

// The composer's typing signals, for when there is no socket to send them by.
export function typingStart(association: string, associationId: string): Promise<unknown> {
  return ask({
    method: 'post',
    url: 'client-events/typing_start',
    data: { association, association_id: associationId },
  });
}

export function typingEnd(association: string, associationId: string): Promise<unknown> {
  return ask({
    method: 'post',
    url: 'client-events/typing_end',
    data: { association, association_id: associationId },
  });
}

/** The short link of a long address, for the team with that URL name. */
export async function shortenUrlAsync(url: string, teamUrl: string | undefined): Promise<string> {
  const params = { url, team_url: teamUrl };
  const { link } = await ask<{ link: string }>({ method: 'get', url: 'api/shorten', params });
  return toAppLink(link);
}

/** Moves a link of the shortener's own domain to the app's, where "/l/" marks short links. */
function toAppLink(link: string): string {
  const { LANDING_DOMAIN, PRODUCTION_APP_DOMAIN } = config;
  const isShort = link.includes('/l/');
  const onApp = isShort || !LANDING_DOMAIN ? link : link.replace(LANDING_DOMAIN, PRODUCTION_APP_DOMAIN);
  const marked = isShort ? onApp : onApp.replace(/\/([^/]*)$/, '/l/$1');
  // Chats and mail programs leave other last characters out of a link.
  return /\w$/.test(marked) ? marked : `${marked}#`;
}

/** The long address behind a short link's code. */
export async function unshortenUrlAsync(code: string): Promise<string> {
  return (await ask<{ url: string }>({ method: 'get', url: `api/unshorten/${code}` })).url;
}

export function getUseBackupDomain(): Promise<{ use_backup_domain: boolean }> {
  return ask({ method: 'get', url: 'api/use_backup_domain' });
}

/** Leaves a line in the service's log, with the user who was signed in. */
export function remoteLog(line: string, extra?: unknown): void {
  debugLog(line, extra);
  const { id: userId, email } = getUserProps();
  const data = { log: line, meta: { userId, email, env: 'mobile', extra } };
  ask({ method: 'post', url: 'log', data }).catch(() => {
    // The request client has reported it.
  });
}
