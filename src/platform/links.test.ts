import { links } from '@/platform/links';

it.each(['javascript:alert(1)', ' java\nscript:alert(1)', 'DATA:text/html,x', 'file:///etc/passwd'])(
  'does not open %j',
  async (url) => {
    const click = jest.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {});
    await expect(links.open(url)).rejects.toThrow();
    expect(click).not.toHaveBeenCalled();
  },
);

it.each([
  ['/', null],
  ['/p1/task/t1', 'zidorizu://p1/task/t1'],
  ['/#login-token/abc', 'zidorizu://login-token/abc'],
  ['/signup/team?token=abc', 'zidorizu://signup/team?token=abc'],
])('reads the page %s as the link %s', async (path, link) => {
  window.history.replaceState({ depth: 2 }, '', path);
  expect(await links.getInitial()).toBe(link);
  expect(window.location.href).not.toContain('abc');
  expect(window.history.state).toEqual({ depth: 2 });
});
