const expo = require('eslint-config-expo/flat');
const prettier = require('eslint-config-prettier');

// A phone's own libraries stand behind `src/platform/`, the host of screens, and the kit components that wrap one.
const nativeLibraries = [
  'expo-*',
  '!expo-image',
  '@react-native-async-storage/*',
  '@react-native-community/*',
  'react-native-screens',
  'react-native-drawer-layout',
  'react-native-webview',
  'react-native-keyboard-controller',
  'react-native-calendars',
  'react-native-calendars/*',
  'react-native-reorderable-list',
  '@gorhom/bottom-sheet',
  '@shopify/flash-list',
];

// Each room imports only from those before it.
const rooms = [
  'platform',
  'core',
  'store',
  'cache',
  'navigation',
  'ui',
  'api',
  'domain',
  'realtime',
  'shared',
];
const screenRooms = ['auth', 'task_details', 'projects', 'chat', 'docs_files', 'home', 'scheduling'];
const upperRooms = ['tasks', ...screenRooms, 'frame'];
const inSrc = (names) => names.map((name) => `./src/${name}`);
const zones = [
  ...rooms.map((room, index) => ({
    target: `./src/${room}`,
    from: inSrc([...rooms.slice(index + 1), ...upperRooms]),
    message: `src/${room} stands below that room.`,
  })),
  { target: './src/tasks', from: inSrc([...screenRooms, 'frame']) },
  ...screenRooms.map((room) => ({
    target: `./src/${room}`,
    from: inSrc([...screenRooms.filter((other) => other !== room), 'frame']),
    message: 'Screens open each other by their layouts; what several use stands in src/shared or src/domain.',
  })),
];

// The script engine of phones lacks them; a browser and the unit tests have them.
const missingOnPhones = require('./scripts/missing_on_phones.json').map((name) => {
  const [object, property, ofPrototype] = name.split('.');
  const message = 'The script engine of phones lacks it.';
  return ofPrototype ? { property: ofPrototype, message } : { object, property, message };
});

module.exports = [
  { ignores: ['dist*', 'node_modules', '.expo', 'android', 'ios', '.cache'] },
  ...expo,
  prettier,
  { files: ['scripts/*.mjs'], languageOptions: { globals: { Buffer: 'readonly', process: 'readonly' } } },
  {
    files: ['**/*.{ts,tsx}'],
    settings: { 'import/resolver': { typescript: { project: './tsconfig.json' } } },
    rules: {
      // Its search for groups of cycles begins anew with each file, and takes longer than it saves.
      'import/no-cycle': ['error', { ignoreExternal: true, disableScc: true }],
      '@typescript-eslint/no-explicit-any': 'off',
      '@typescript-eslint/no-unused-vars': [
        'error',
        { argsIgnorePattern: '^_', varsIgnorePattern: '^_', caughtErrors: 'none' },
      ],
      'react-hooks/exhaustive-deps': 'error',
      eqeqeq: ['error', 'always', { null: 'ignore' }],
    },
  },
  {
    files: ['src/**/*.{ts,tsx}'],
    ignores: ['**/*.test.{ts,tsx}', '**/test_*.{ts,tsx}', 'src/*.ts*'],
    rules: {
      'import/no-restricted-paths': ['error', { zones }],
      'no-restricted-properties': ['error', ...missingOnPhones],
    },
  },
  {
    files: ['src/**/*.{ts,tsx}'],
    ignores: ['src/platform/**', 'src/navigation/**', 'src/frame/host/**', 'src/ui/**', '**/*.test.{ts,tsx}'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            { group: nativeLibraries, message: 'Use a door of src/platform/ or a component of src/ui/.' },
          ],
        },
      ],
    },
  },
];
