import { createAlert } from '@/core/alerts';
import { config } from '@/core/config';
import { shortenUrlAsync } from '@/core/service_calls';
import { clipboard } from '@/platform/clipboard';
import { getCurrentTeamUrl } from '@/store/accessors';

/** An address of the web app that names no team, such as a doc's public link. The local service has its own pages. */
export function buildAppUrl(path = ''): string {
  const { APP_DOMAIN, HOST } = config;
  return `${APP_DOMAIN === 'localhost' ? HOST : `https://${APP_DOMAIN}`}${path}`;
}

/** The current team's address in the web app. */
export function createAppUrl(): string {
  return `https://${getCurrentTeamUrl()}.${config.APP_DOMAIN}`;
}

/** Copies the short link of an address, or the address itself when there is none to be had. */
export async function copyUrlToClipboard(url: string): Promise<void> {
  const link = await shortenUrlAsync(url, getCurrentTeamUrl()).catch(() => url);
  // Asking for the link takes a moment, in which the user would paste what they copied before.
  await clipboard.setText(link).then(
    () => createAlert('success', 'Link copied.'),
    () => createAlert('error', 'The link could not be copied.'),
  );
}
