import { Page } from './call';

const STYLE =
  'body{font:17px/1.6 system-ui;max-width:320px;margin:64px auto;padding:0 16px}a,label{display:block;margin:12px 0}' +
  'input,button{font:inherit;width:100%;box-sizing:border-box;padding:8px}';

export const escapeHtml = (text: unknown) =>
  String(text ?? '').replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);

/** What people see in their browser on the way to the app. */
export const browserPage = (title: string, content: string) =>
  new Page(
    `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${escapeHtml(title)}` +
      `</title><style>${STYLE}</style><h1>${escapeHtml(title)}</h1>${content}`,
  );

export function linksToApp(app: string, masterToken: string): string {
  const path = `login-token/${masterToken}`;
  return `<a href="${app}/#${path}">Back to the app</a><a href="zidorizu://${path}">Open on this phone</a>`;
}
