/*
 * Opens links from outside in the simulated phone and checks that they do no harm. The first test
 * takes links that carry an action and expects a closed page whose one button leads back. The
 * second sends the links of a folder with `__proto__` as id, and after each compares the failures
 * and the shared base object with what they were before. Both sign in and wait for the home first,
 * since the links are meant to meet a running app.
 */
import { setTimeout as wait } from 'node:timers/promises';

import { expect } from './app';
import { linksTo } from './phone/strangersLinks';
import { shows, signIn, test } from './phone/user';
import { textOf } from './phone/views';
import { navigatorIn } from './tour/navigator';

// Any page or app on the phone can open the app's links.

const acting = [
  'ElectricBreak?deviceId=11000121',
  'AssetStatusDetail?subBuroNo=110001&assetId=1&classname=ElectricalFireWarningDeviceDtu&devType=10',
  'Charge?accountId=1&accountName=恒润食品',
  'ChargeResult?result=success&title=充值成功',
  'ScanLogin?id=1',
  'BindMeterRelation?id=1&addr=1',
  'UnbindMeterRelation?__unnormalize=1&id=1&addr=1',
];

test('a link offers nothing to press where one press would switch, pay, sign in or delete', async ({ phone }) => {
  await signIn(phone, 'demo');
  await shows(phone, '一键报修', '更多');
  for (const link of acting) {
    // encodeURI turns the Chinese values into escapes but leaves `?`, `&` and `=` alone, so the
    // parameters stay separate.
    phone.open(`/${encodeURI(link)}`);
    await shows(phone, '页面已关闭，请返回后重新打开');
    const buttons = phone.shown().filter(({ props }) => props.role === 'button');
    // The whole list is compared, so any further button fails the test, whatever it is called.
    expect(buttons.map(textOf), link).toEqual(['返回']);
    phone.press('返回');
    await shows(phone, '一键报修');
  }
});

/** What every object has unless it has its own. */
function sharedByAll(object: object): object {
  // Climbs until an object has no prototype. Starting from an object of the app, this ends at the
  // base that the app's own objects inherit from, even if the test's objects have another.
  const above = Object.getPrototypeOf(object) as object | null;
  return above ? sharedByAll(above) : object;
}

/** Errors that are worded for users, and stand on the screen. */
const isShown = (failure: string) => /^(MicroApiError|UserAccessibleError)/.test(failure);

for (const [user, folder] of [
  ['demo', '(app)/(legacy)/'],
  ['demonew', '(app)/(new)/'],
] as const) {
  test(`no link to ${folder} breaks the app, whatever id it asks for`, async ({ phone }) => {
    test.slow();
    await signIn(phone, user);
    await shows(phone, '我的');
    const root = phone.views()[0]!.owner;
    const steering = navigatorIn(root);
    const shared = sharedByAll(root);
    const members = Reflect.ownKeys(shared);
    // Used as a key, this id reaches an object's prototype instead of an entry, so a careless
    // write would add a member to every object.
    for (const link of linksTo(folder, '__proto__')) {
      phone.open(link);
      await wait(60);
      expect(
        phone.failures.splice(0).filter(failure => !isShown(failure)),
        link,
      ).toEqual([]);
      expect(Reflect.ownKeys(shared), link).toEqual(members);
      steering.leave();
      // A link that comes while the screens are being put back leads nowhere.
      await wait(20);
    }
    // Requests may outlast the last link, so the shared members are compared once more after they
    // have settled.
    await expect.poll(phone.isWaiting).toBe(false);
    phone.failures.splice(0);
    expect(Reflect.ownKeys(shared)).toEqual(members);
    await shows(phone, '我的');
  });
}
