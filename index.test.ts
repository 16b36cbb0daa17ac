import { Platform } from 'react-native';

jest.mock('@/app', () => ({ prepareApp() {} }));
jest.mock('expo', () => ({
  registerRootComponent() {
    throw new Error('Nothing to draw on');
  },
}));

it('tells of a failure at the very start of a phone', () => {
  jest.replaceProperty(Platform, 'OS', 'ios');
  expect(() => jest.requireActual('./index.ts')).toThrow('Nothing to draw on');
});
