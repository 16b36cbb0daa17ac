import { buildAppUrl, copyUrlToClipboard, createAppUrl } from '@/domain/app_urls';
import { config } from '@/core/config';
import { AjaxService } from '@/core/request';
import { clipboard } from '@/platform/clipboard';

jest.mock('@/store/accessors', () => ({ getCurrentTeamUrl: () => 'acme' }));
jest.mock('@/core/request');

const domains = { PRODUCTION_APP_DOMAIN: 'app.test', LANDING_DOMAIN: 'landing.test' };

it('builds addresses of the web app', () => {
  Object.assign(config, { HOST: 'http://localhost:3007' });
  expect(buildAppUrl('/document/d1')).toBe('http://localhost:3007/document/d1');
  Object.assign(config, { APP_DOMAIN: 'app.test' });
  expect(buildAppUrl('/document/d1')).toBe('https://app.test/document/d1');
  expect(createAppUrl()).toBe('https://acme.app.test');
});

it.each([
  ['https://landing.test/a1b', 'https://app.test/l/a1b'],
  ['https://landing.test/a1-', 'https://app.test/l/a1-#'],
  ['https://landing.test/l/a1_', 'https://landing.test/l/a1_'],
  [undefined, 'https://acme.app.test/p1/task/t1'],
])('copies the short link %s as %s', async (link, copied) => {
  Object.assign(config, domains);
  const answer = link ? Promise.resolve({ data: { link } }) : Promise.reject(new Error('Network Error'));
  jest.mocked(AjaxService).mockReturnValueOnce(answer);
  const copy = jest.spyOn(clipboard, 'setText').mockResolvedValue();
  await copyUrlToClipboard('https://acme.app.test/p1/task/t1');
  expect(copy).toHaveBeenLastCalledWith(copied);
});
