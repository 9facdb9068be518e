/*
 * Runs the screens against simulated replies and checks what is displayed, which requests went out
 * and which toasts appeared. The first group walks from the list to the detail; the second mounts
 * the command panel alone and plays out the stages of an operation. The times given to press and
 * settle are tied to the limits in runOperation: 5 s between polls, 60 s for feedback and 2 s for
 * the outcome.
 */
import '~/core/testing/listSizes';
import { fireEvent, screen } from 'expo-router/testing-library';

import { AuthActions, AuthSelector, type LegacyOrgTreeNode } from '~/core/login/auth';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';
import { OverlaidStack } from '~/core/testing/OverlaidStack';
import { fail, toasts } from '~/core/testing/recordScreens';
import { fireAssetManageModule } from '~/services/fire-asset-manage/slice';

import { AssetOperation } from './AssetOperation';
import { AssetStatusDetail } from './AssetStatusDetail';
import { SmartElectric } from './SmartElectric';

const press = (text: string | RegExp, time?: number) => settle(() => fireEvent.press(screen.getByText(text)), time);
const sent = (text: string) => calls.sent.filter(line => line.includes(text));

describe('the list and the detail', () => {
  async function open() {
    const store = await draw({ index: SmartElectric, AssetStatusDetail }, { modules: [fireAssetManageModule] });
    // The store holds no organisation yet, so there is no subBuroNo and the list must not ask.
    expect(sent('queryFireAssetRtInfo')).toEqual([]);
    // The first of these customers has no assets.
    const org = { childList: ['110002', '110001'].map(orgNo => ({ orgNo, orgName: orgNo, orgType: '04' })) } as LegacyOrgTreeNode;
    const { user, loginToken } = AuthSelector.root(store.getState());
    await settle(() => store.dispatch(AuthActions.loggedIn({ user: user!, loginToken: loginToken!, appInfo: [], org })), 500);
  }

  test('a trip shows as soon as it has succeeded, and a failed refresh keeps the values', async () => {
    await open();
    expect(['故障', '离线'].map(word => screen.getAllByText(word).length)).toEqual([1, 1]);
    await press(/^1P1 /, 500);
    expect(screen.queryAllByText('0.0 A')).toHaveLength(0);
    // 6 s spans the 5 s pause between the device's feedback and the reversion, after which the
    // page reloads.
    await press('脱扣', 6000);
    // These are the three phase currents; the leakage current is in mA and does not match.
    expect(screen.getAllByText('0.0 A')).toHaveLength(3);

    calls.lost = ['queryFireAssetRtDetail'];
    // 31 s takes in one 30 s refetch of the detail, which now fails, while the history request
    // still goes out with the new tag.
    await press('漏电电流', 31_000);
    expect(screen.getAllByText('0.0 A')).toHaveLength(3);
    expect(screen.getByText(/探测器-漏电电流-历史曲线$/)).toBeTruthy();
    expect(sent('queryAssetRtCurDate').at(-1)).toMatch(/{"devId":"\d+","measureTag":"GEN_I0"}/);
  });

  test('a trip shows at once though its reply is lost', async () => {
    await open();
    await press(/^1P1 /, 500);
    // The command is carried out, but its reply ends in a 504. The reload that follows a failure
    // too must still bring the zero currents.
    await fail({ match: '"trip"', after: true, status: 504, times: 1 });
    await press('脱扣', 500);
    expect(screen.getAllByText('0.0 A')).toHaveLength(3);
  });

  test('a failed detail is tried again; a broken sensor has no value and no curve', async () => {
    await open();
    calls.lost = ['queryFireAssetRtDetail'];
    await press('故障', 500);
    expect(screen.getByText('加载失败')).toBeTruthy();
    calls.lost = [];
    await press('重试', 500);
    // Nothing but white space between name and unit means that no value is shown.
    expect(screen.getByRole('button', { name: /B相温度/ })).toHaveTextContent(/^B相温度\s*℃$/);
    await press('B相温度');
    await settle();
    expect(screen.getByText(/^数据最后采集时间：\d{4}-/)).toBeTruthy();
  });

  test('a state that is a number reads as offline', async () => {
    answerWith('queryFireAssetRtInfo', () => ({ status: 0, result: [{ assetId: '1', status: 0 }] }));
    await open();
    expect(screen.getByText('离线')).toBeTruthy();
  });
});

describe('an operation', () => {
  const DTU = 'ElectricalFireWarningDeviceDtu';
  // The type of each operation request in the order sent, such as trip, polling, reversion.
  const stages = () => sent('xiandqhzcjgk').map(line => /"type":"(\w+)"/.exec(line)![1]);
  const open = (className: string) =>
    draw({
      _layout: OverlaidStack,
      index: () => <AssetOperation className={className} devType="10" devId="21500000" sourceAddr="000011000107" />,
    });

  // prettier-ignore
  test.each([
    ['KingdunFireWarningDevice', '消音', 'mute', { status: 1 }, 100, '消音成功'],
    ['KingdunFireWarningDevice', '消音', 'mute', { status: 0, orderid: '1' }, 100, '消音命令下发失败'],
    ['SiterwellFireWarningDevice', '消音', 'sitermute', { status: 1 }, 100, '消音命令下发失败'],
    [DTU, '复位', 'reversion', { status: '1' }, 100, '复归失败，请重试'],
    [DTU, '脱扣', 'polling', { status: '2' }, 60_500, '脱扣执行结果查询超时'],
    [DTU, '脱扣', 'trip', 'lost', 100, '脱扣结果未知，请核对后再试'],
    [DTU, '脱扣', 'polling', 'lost', 100, '脱扣执行结果查询失败'],
    [DTU, '复位', 'reversion', 'lost', 100, '复位结果未知，请核对后再试'],
  ])('%s %s: the reply to %s being %j', async (className, label, stage, reply, time, outcome) => {
    await open(className);
    if (reply === 'lost') calls.lost = [`"${stage}"`];
    else answerWith(`"${stage}"`, () => reply);
    // The row with the text '2' needs 60.5 s: only the number 2 counts as done, so polling goes on
    // until the 60 s limit.
    await press(label, time);
    expect(screen.getByText(outcome)).toBeTruthy();
    await settle(undefined, 2000);
    expect(screen.queryByText(outcome)).toBeNull();
  });

  test('that is done just before the time is up gets its reversion, 5 s later', async () => {
    await open(DTU);
    const start = Date.now();
    // Feedback comes within the last 5 s of the 60 s limit. At 61 s the pause after it is still
    // running, so a reversion sent by then would be too early.
    answerWith('"polling"', () => ({ status: Date.now() - start > 55_000 ? 2 : 0 }), 200);
    await press('脱扣', 61_000);
    expect(stages()).not.toContain('reversion');
    await settle(undefined, 2000);
    expect(screen.getByText('脱扣成功')).toBeTruthy();
  });

  test('is sent once for two taps, superseded by the next, and ends with its screen', async () => {
    await open(DTU);
    calls.slow = ['"trip"'];
    answerWith('"polling"', () => ({ status: 0 }));
    await press('脱扣');
    await settle(() => fireEvent.press(screen.getByLabelText('关闭')));
    await press('脱扣', 1500);
    await settle(() => fireEvent.press(screen.getByLabelText('关闭')));
    await press('复位', 70_000);
    // The second tap on 脱扣 sends nothing while the first command is unanswered. 复位 then ends the
    // polling, or more polls would turn up within the 70 s.
    expect(stages()).toEqual(['trip', 'polling', 'reset', 'reversion']);

    await press('脱扣', 1500);
    screen.unmount();
    await settle(undefined, 70_000);
    expect(stages().slice(4)).toEqual(['trip', 'polling']);
  });

  test.each([
    ['goes on', '关闭', 10_000, ['脱扣执行结果查询失败']],
    ['was superseded', '复位', 2000, ['脱扣失败: 服务器开小差了']],
  ])('that %s behind its closed overlay is told of when it fails', async (_how, next, time, told) => {
    await open(DTU);
    await fail({ match: next === '复位' ? '"trip"' : '"polling"', status: 503 });
    calls.slow = ['"trip"'];
    await press('脱扣');
    await settle(() => fireEvent.press(screen.getByLabelText('关闭')));
    if (next === '复位') await press('复位');
    await settle(undefined, time);
    expect(toasts).toEqual(told);
  });

  test('is not started by a tap on the outcome that has just gone', async () => {
    await open(DTU);
    // The outcome stays for 2 s, so at 2.2 s it has only just gone and the next tap must still be
    // ignored.
    await press('复位', 2200);
    expect(screen.queryByText('复位成功')).toBeNull();
    await press('脱扣');
    expect(stages()).toEqual(['reset', 'reversion']);
  });

  test('whose command fails once its panel has gone is told of', async () => {
    await open(DTU);
    await fail({ match: '"trip"', status: 503 });
    calls.slow = ['"trip"'];
    await press('脱扣');
    // Unmounting cancels the operation while its command is still on the way, so the failure can
    // only be told from the command's finally block.
    screen.unmount();
    await settle(undefined, 2000);
    expect(toasts).toEqual([expect.stringMatching(/^脱扣失败/)]);
  });
});
