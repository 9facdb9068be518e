import { defineConfig } from '@playwright/test';

import quietChromium from './scripts/lib/quietChromium.json';

// The phone's stand-in runs in the workers, and keeps its users' time.
process.env.TZ = 'Asia/Shanghai';

// Chromium starts pages of its own with every window, which cost a fifth of the flows' time.
// The flag takes the place of Playwright's, so the second half repeats what that turns off.
// prettier-ignore
const unwanted = [
  'WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'WebUIOmniboxFullPopup', 'WebUIReloadButton', 'InitialWebUI', 'PreloadTopChromeWebUI',
  'SpareRendererForSitePerProcess',
  'AimEnabled', 'AvoidCorsURLLoaderRestartOnRedirect', 'AvoidUnnecessaryBeforeUnloadCheckSync', 'DestroyProfileOnBrowserClose',
  'HttpsFirstBalancedModeAutoEnable', 'HttpsUpgrades', 'LensOverlay', 'MediaRouter', 'NetworkTimeServiceQuerying', 'OptimizationHints',
  'PaintHolding', 'PreconnectToSearch', 'ThirdPartyStoragePartitioning',
];

export default defineConfig({
  testDir: 'e2e',
  // Only a hang reaches these, also on a busy machine.
  timeout: 120_000,
  expect: { timeout: 15_000 },
  workers: process.env.CI ? 5 : 3,
  forbidOnly: Boolean(process.env.CI),
  fullyParallel: true,
  reporter: 'list',
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
      args: [
        ...quietChromium,
        `--disable-features=${unwanted.join()}`,
        '--use-fake-device-for-media-stream',
        '--use-fake-ui-for-media-stream',
      ],
    },
  },
});
