/*
 * Checks which codes the home's scan accepts and which screen each one opens. It catches the
 * handlers that navigateToMainScan passes on, composes them and runs them as a saga against a
 * recording navigation.
 */
import { WEB_BASE_URL } from '~/core/config/config';
import type { LegacyNavigation } from '~/core/navigation/navigation';
import { composeQRCodeHander, type QRCodeHandler } from '~/core/scan/qrCodeHandler';
import { configStore } from '~/core/store/configStore';

import { navigateToMainScan } from './navigateToMainScan';

/**
 * Keeps the scheme and host name but drops port and path, as the match stops at the next colon or
 * slash.
 */
const host = /^https?:\/\/[^/:]+/.exec(WEB_BASE_URL)?.[0];

// A code can be taken and still open nothing, as when the id is no number or the class is absent.
// Undefined means that no handler took it.
test.each<[code: string, taken: unknown, opened: unknown[]]>([
  [`${host}/sso?3f9a`, true, [['ScanLogin', { id: '3f9a' }]]],
  [`${host}/web/dev.html?i=0042&cln=Breaker`, true, [['ModelEntityTopTab', { entityId: 42, className: 'Breaker' }]]],
  [`${host}/web/dev.html?i=42`, true, []],
  [`${host}/web/dev.html?i=abc&cln=Breaker`, true, []],
  [`meter: ${host}/web/dev.html?i=42&cln=Breaker`, undefined, []],
  [`${host}/web/dev.htm?i=42&t=0`, undefined, []],
])('the scan of the home: %s', async (data, taken, opened) => {
  const screens: unknown[] = [];
  const navigation = {
    navigate: (name, params) => void screens.push([name, params]),
    dispatch: ({ routeName, params }) => void screens.push([routeName, params]),
  } as LegacyNavigation;
  navigateToMainScan(navigation);
  // Popping the scan screen also empties the list, so only what the handlers open is compared
  // later.
  const [, { handler }] = screens.pop() as [string, { handler: QRCodeHandler[] }];

  const store = configStore([{ namespace: 'any', reducer: (state = null) => state, ofUser: false }]);
  const scan = composeQRCodeHander(...handler) as (...args: Parameters<QRCodeHandler>) => Generator<unknown, unknown>;
  expect(await store.runSaga(scan, { navigation }, { data } as Parameters<QRCodeHandler>[1]).toPromise()).toBe(taken);
  expect(screens).toEqual(opened);
});
