process.env.TZ = 'UTC';

const preset = require('jest-expo/web/jest-preset.js');

// Packages that ship sources which Node can't run as they are.
const transpiled = [
  '(jest-)?react-native',
  '@react-native',
  'expo',
  '@expo',
  '@gorhom',
  '@shopify/flash-list',
  'lucide-react-native',
  'recyclerlistview',
  'markdown-it',
  'linkify-it',
  'mdurl',
  'uc.micro',
  'entities',
  '@noble',
  'date-fns',
  '@date-fns',
];

module.exports = {
  preset: 'jest-expo/web',
  testPathIgnorePatterns: ['/node_modules/', '/e2e/'],
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/src/$1' },
  moduleFileExtensions: [...preset.moduleFileExtensions, 'mjs'],
  transform: { '\\.mjs$': preset.transform['\\.[jt]sx?$'] },
  transformIgnorePatterns: [
    `/node_modules/(?!(${transpiled.join('|')}))`,
    '/node_modules/react-native-reanimated/plugin/',
  ],
  setupFiles: ['<rootDir>/scripts/jest_setup.ts'],
  setupFilesAfterEnv: ['<rootDir>/scripts/jest_patience.ts'],
  // A test that waits for the whole app needs more than five seconds on a busy machine.
  testTimeout: 120_000,
};
