import { links } from '@/platform/links';

describe('a link from somebody else', () => {
  const click = jest.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {});
  beforeEach(() => click.mockClear());

  it.each([
    'javascript:alert(1)',
    ' java\nscript:alert(1)',
    'DATA:text/html,x',
    'file:///etc/passwd',
    'intent://scan/#Intent;end',
    'zidorizu://login-token/abc',
  ])('is not opened: %j', async (url) => {
    await expect(links.open(url)).rejects.toThrow();
    expect(click).not.toHaveBeenCalled();
  });

  it.each([
    'HTTPS://acme.test',
    '//acme.test:80/a:b',
    '/files/f1?name=a:b',
    'ftp://acme.test',
    'mailto:ann@acme.test',
    'tel:+1 23',
    'geo:Quay 5',
    'maps:q=Quay 5',
  ])('is opened: %j', async (url) => {
    await links.open(url);
    expect(click).toHaveBeenCalledTimes(1);
  });
});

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
