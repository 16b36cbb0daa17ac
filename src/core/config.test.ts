type ConfigModule = typeof import('./config');

function load(env: string | undefined, dev = false): ConfigModule {
  const settings = { EXPO_PUBLIC_ENV: env, EXPO_PUBLIC_APP_DOMAIN: 'app.test' };
  const before = process.env;
  process.env = { ...before, ...settings, EXPO_PUBLIC_BACKUP_APP_DOMAIN: 'backup.test' };
  (globalThis as { __DEV__?: boolean }).__DEV__ = dev;
  let loaded: ConfigModule | undefined;
  jest.isolateModules(() => {
    loaded = jest.requireActual<ConfigModule>('./config');
  });
  process.env = before;
  (globalThis as { __DEV__?: boolean }).__DEV__ = true;
  return loaded!;
}

it.each([
  ['a build without a name', undefined, false, [true, true, true]],
  ['master', 'master', false, [true, false, false]],
  ['uat', 'uat', false, [true, true, false]],
  ['any other name', 'qa', false, [false, false, false]],
  ['a development build, whatever its name', 'production', true, [true, true, false]],
])('switches reports and tracking for %s', (_case, env, dev, switches) => {
  const { config } = load(env, dev);
  expect([config.LOG_ERRORS, config.EVENTS_TRACKING_ENABLED, config.INTERCOM_ENABLED]).toEqual(switches);
});

it('talks to the address that the web app came from when no host is set', () => {
  const { config } = load('production');
  expect([config.HOST, config.SOCKET_HOST]).toEqual([location.origin, location.origin]);
});

it('moves to the backup domain and back', () => {
  const { config, updateAppDomain } = load('production');
  updateAppDomain(true);
  expect(config.APP_DOMAIN).toBe('backup.test');
  updateAppDomain(false);
  updateAppDomain(false);
  expect(config.APP_DOMAIN).toBe('app.test');
});
