const preset = require('jest-expo/android/jest-preset');

// The users' phones and the services share China's clock.
process.env.TZ ??= 'Asia/Shanghai';

// Published as ES modules only.
// prettier-ignore
const esm = ['immer', '@reduxjs', 'react-redux', 'redux-saga', '@redux-saga', 'typed-redux-saga', 'redux-remember',
  '@rn-primitives', 'uniwind', '@gorhom', '@shopify', 'echarts', 'zrender', '@wuba', '@noble', 'pinyin-pro', 'ionicons'];

module.exports = {
  ...preset,
  setupFiles: [...preset.setupFiles, '<rootDir>/jest.setup.js'],
  transformIgnorePatterns: preset.transformIgnorePatterns.map(p => p.replace('(.pnpm|', `(.pnpm|${esm.join('|')}|`)),
  moduleNameMapper: { ...preset.moduleNameMapper, '\\.css$': '<rootDir>/scripts/empty.js', '^~/(.*)$': '<rootDir>/$1' },
  testEnvironment: '<rootDir>/scripts/testEnvironment.js',
  testTimeout: 60_000, // only a hang reaches it, also on a busy machine
  workerIdleMemoryLimit: '300MB', // a worker that has grown larger takes longer to end than Jest waits for it
  testMatch: ['**/*.test.{ts,tsx}'],
  testPathIgnorePatterns: ['/node_modules/', '/dist/', '/android/'],
  modulePathIgnorePatterns: ['<rootDir>/dist', '<rootDir>/android/'],
};
