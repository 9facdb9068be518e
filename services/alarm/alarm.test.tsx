/*
 * Tests the alarm service from the reading of SOAP records up to whole screens, over both the
 * legacy and the new alarm page. The screens run against the simulated plant of `backend/world`,
 * where a test can switch a breaker to raise an alarm. `calls` steers and records the traffic:
 * `lost` and `slow` pick requests by a part of their text, and `sent` holds the lines to count.
 * Results are read from the screen, the store and the collected `toasts`.
 */
import '~/core/testing/listSizes';
import { router, Stack, type Href } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { currentAlarmsUnder } from '~/backend/world/alarms';
import { equipmentOf } from '~/backend/world/equipment';
import { switchBreaker } from '~/backend/world/plant/breakers';
import { PickDateTimeProvider } from '~/core/date/PickDateTimeProvider';
import { Alert } from '~/core/device/alert';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { messageEmitter } from '~/core/kit/Messager';
import { AuthActions, AuthSelector, LogoutActionType } from '~/core/login/auth';
import { useHandedParam, useNavigation } from '~/core/navigation/navigation';
import { dictCodeModule } from '~/core/pick/dictCodes';
import { queryClient } from '~/core/query/queryClient';
import { resource } from '~/core/store/resource/resource';
import { calls, draw, settle } from '~/core/testing/draw';
import { OverlaidStack } from '~/core/testing/OverlaidStack';
import { normalizeFilter } from '~/new-app/features/alarm/alarmFilterState';
import { getServiceModule } from '~/services/registry/registry';

import { AlarmActions } from './AlarmActions';
import { AlarmDetail } from './AlarmDetail';
import { filterChoices, summaryOf } from './current/filterChoices';
import { LegacyAlarmPage } from './current/LegacyAlarmPage';
import { NewAlarmPage } from './current/NewAlarmPage';
import { LegacyAlarmHistory } from './history/LegacyAlarmHistory';
import { readSoapAlarms } from './readSoapAlarms';
import { alarmModule, selectConfirmStatus } from './slice';
import { useAlarmCount } from './useAlarmCount';

/**
 * The slices that the drawn store needs for these screens; `resource` is only a reducer, so its
 * module is written out here.
 */
const modules = [alarmModule, dictCodeModule, { namespace: 'resource', reducer: resource, ofUser: true }];

const toasts: unknown[] = [];
// Subscribed once for the whole file. `void` keeps the hook from returning a value, which Jest
// refuses.
beforeAll(() => void messageEmitter.subscribe(event => event.type === 'show' && toasts.push(event.payload.text)));
// Emptied in place, because the subscriber keeps pushing to this same array.
beforeEach(() => void toasts.splice(0));

/**
 * Takes the first match, since a label such as `是否复归` stands in many rows.
 */
const press = (text: string | RegExp, time?: number) => settle(() => fireEvent.press(screen.getAllByText(text)[0]!), time);
const sent = (part: string) => calls.sent.filter(line => line.includes(part));

test('of the SOAP records the current ones are kept, newest first, and a bad one spoils no other', async () => {
  // By itself an alarm that has not returned and is therefore current; each row below changes what
  // it tests.
  const record = { ISALARM: 1, ISRETURN: 0, T: '2026-03-01 08:00:00.500', VALUE: '{"VALUE":7}' };
  // Kept are 1, whose time can't be read, 9, whose value is broken JSON, 10, which is confirmed
  // but has not returned, and 2, which has returned but is held and unconfirmed. Dropped are 3,
  // confirmed after its return, 4, returned and not held, 5, whose `ISALARM` is a text, and null.
  const alarms = await readSoapAlarms([
    { ...record, SOEID: 1, T: 'soon 1' },
    { ...record, SOEID: '9', VALUE: '{' },
    { ...record, SOEID: '10', ISPROCESSED: 1 },
    { ...record, SOEID: 2, ISRETURN: 1, ISHOLD: 1, ISPROCESSED: 0, T: '2026-03-01 08:00:00.501' },
    { ...record, SOEID: 3, ISRETURN: 1, ISHOLD: 1, ISPROCESSED: 1 },
    { ...record, SOEID: 4, ISRETURN: 1, ISHOLD: 0, ISPROCESSED: 0 },
    { ...record, SOEID: 5, ISALARM: '1' },
    null,
  ]);
  // 2 is a millisecond newer than the rest. 10 and 9 share their time, so the higher id goes
  // first, compared as a number: as texts, 9 would lead. The unreadable time comes last.
  expect(alarms.map(({ soeId, eventValue }) => `${soeId}: ${eventValue}`)).toEqual(['2: 7', '10: 7', '9: undefined', '1: 7']);
});

test('the slice keeps its alarms when a query fails, and nothing that arrives after a sign-out', async () => {
  const { dispatch, getState } = await draw({ index: () => null }, { modules });
  const { alarms } = getState().alarm;
  // The alarms are there once the screen is drawn, before the test dispatches a query of its own.
  expect(alarms).toHaveLength(currentAlarmsUnder('1000').length);
  calls.lost = ['queryAlarms'];
  await settle(() => dispatch(AlarmActions.queryAlarms()));
  expect(getState().alarm).toMatchObject({ alarms, pending: false, error: { name: 'IOError' } });

  // Both replies are slowed so that they arrive after the sign-out, which is dispatched in the
  // same go; the wait of 2000 lets them come in before the state is read.
  Object.assign(calls, { lost: [], slow: ['n0:'] });
  await settle(
    () => [AlarmActions.queryAlarms(), AlarmActions.confirmAlarm(alarms![0]!.soeId), { type: LogoutActionType }].forEach(dispatch),
    2000,
  );
  expect(getState().alarm).toEqual({ confirm: {}, pending: false });
});

test.each([
  [true, '用电单位：甲+乙'],
  [false, '用电单位：乙'],
])('with several organisations allowed: %s, a second one gives "%s"', (severalOrgs, summary) => {
  const orgs = [
    { id: '1', name: '甲' },
    { id: '2', name: '乙' },
  ];
  // Starts with level 3, `严重报警`, and the organisation `甲` chosen.
  const start = normalizeFilter({ eventLevel: 3, org: orgs[0] });
  // Looks each label up among the choices of the filter reached so far and goes on with its
  // `next`, as a row of taps would. A label that isn't offered throws.
  const tap = (...labels: string[]) =>
    labels.reduce(
      (filter, label) =>
        filterChoices(filter, orgs, severalOrgs)
          .flatMap(({ data }) => data)
          .find(choice => choice.label === label)!.next,
      start,
    );
  // `轻微报警` joins the level chosen at the start. `乙` joins `甲` where several organisations are
  // allowed and replaces it where not.
  expect(summaryOf(tap('乙', '轻微报警', '未确认'))).toBe(`未确认， 严重报警+轻微报警， ${summary}`);
  // A second tap takes a choice back. The strict comparison also refuses keys left behind as
  // undefined.
  expect(tap('已确认', '普通报警', '已确认', '普通报警')).toStrictEqual(start);
  expect(summaryOf(tap('甲', '严重报警'))).toBe('');
});

/**
 * Stands outside the stack, so it stays mounted while pages come and go.
 */
const Badge = () => <Text testID="badge">{useAlarmCount().data}</Text>;
/**
 * The header is reduced to `headerRight`, so that what a page puts there can be pressed.
 */
const Layout = () => (
  <>
    <Badge />
    <Stack screenOptions={{ header: ({ options }) => options.headerRight?.({}) }} />
  </>
);

test.each([LegacyAlarmPage, NewAlarmPage])(
  "the tab's badge counts new alarms once the list is opened, and when it is pulled, and both ask once (%p)",
  async Page => {
    await draw({ _layout: Layout, index: () => null, Alarms: Page }, { modules });
    // Counted anew at each call, because the breakers opened below add alarms.
    const count = () => String(currentAlarmsUnder('1000').length);
    const open = (orgNo: string) => switchBreaker(equipmentOf(orgNo, 'Bay')[0]!, false);

    // Raised before the page is opened, so a badge that kept its earlier count would be wrong.
    open('110001');
    calls.sent = [];
    await settle(() => router.navigate('/Alarms' as Href), 500);
    await screen.findAllByText(/断路器分闸/);
    await settle();
    expect(screen.getByTestId('badge')).toHaveTextContent(count());
    open('110002');
    await settle(() => screen.UNSAFE_getByType(CustomRefreshControl).props.onRefresh(), 500);
    expect(screen.getByTestId('badge')).toHaveTextContent(count());
    // One request for the opening and one for the pull: a list and a badge that each asked for
    // themselves would make four.
    expect(sent('queryCurrentAlarmPage')).toHaveLength(2);
  },
);

describe('a list that is opened with a filter', () => {
  // Opens the list narrowed to the unconfirmed alarms of one organisation.
  function Opener() {
    const { navigate } = useNavigation();
    const state = { processed: false, org: { id: '110001', name: '恒润食品' } };
    return <Text onPress={() => navigate('Alarms', { filter: { state } })}>打开</Text>;
  }
  // Takes the place of the repair screen and prints what it was handed, to be read back as JSON.
  const RepairTask = () => <Text testID="prefill">{JSON.stringify(useHandedParam('detail'))}</Text>;
  async function open(Alarms: typeof LegacyAlarmPage | typeof NewAlarmPage) {
    const store = await draw({ _layout: Layout, index: Opener, Alarms, AlarmDetail, RepairTask }, { modules });
    await press('打开', 500);
    return store;
  }
  // Answers the dialog at once with its second button, the one that agrees.
  const agree = () => jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, buttons) => buttons?.[1]?.onPress?.());

  test.each([LegacyAlarmPage, NewAlarmPage])('shows only its alarms, but one key confirms all (%p)', async Page => {
    await open(Page);
    expect(screen.getByText('未确认， 用电单位：恒润食品')).toBeTruthy();
    // As many organisation names as rows, so no row belongs to another organisation.
    expect(screen.getAllByText('苏州恒润食品有限公司')).toHaveLength(screen.getAllByText(/是否复归/).length);
    agree();
    await press('确认', 500);
    expect(toasts).toEqual(['告警确认中...', '告警确认成功']);
    expect(screen.getByText('没有数据')).toBeTruthy();
    // 120001 lies outside the filter, so its confirmed alarms show that the key isn't bound to the
    // list in view.
    expect(currentAlarmsUnder('120001').every(({ confirmedAt }) => confirmedAt)).toBe(true);
    // The badge of `demo` is the legacy service's, which the new page leaves alone.
    if (Page === LegacyAlarmPage) expect(screen.getByTestId('badge')).toHaveTextContent(String(currentAlarmsUnder('1000').length));
  });

  test.each([LegacyAlarmPage, NewAlarmPage])('is read again after the one key though its reply is lost (%p)', async Page => {
    await open(Page);
    // With `after`, the back end carries out the request and only then is the reply replaced by a
    // 504.
    const fault = { match: 'one-key', after: true, status: 504 };
    await fetch('/_relay/faults', { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(fault) });
    agree();
    await press('确认', 500);
    expect(toasts.at(-1)).toMatch(/^告警确认结果未知/);
    // The alarms were confirmed all the same, which only a fresh read of the list can show.
    expect(screen.getByText('没有数据')).toBeTruthy();
  });

  test.each([LegacyAlarmPage, NewAlarmPage])('shows what has come since before one key confirms it (%p)', async Page => {
    await open(Page);
    // Raises an alarm that the list on the screen doesn't hold yet.
    switchBreaker(equipmentOf('110001', 'Bay')[1]!, false);
    agree();
    await press('确认', 500);
    expect(toasts.at(-1)).toBe('告警确认失败: 有新的告警，请核对后再确认');
    // The first press confirms nothing and brings the new alarm into the list; the second finds
    // the list up to date and goes through.
    expect(sent('one-key')).toEqual([]);
    expect(screen.getByText(/断路器分闸/)).toBeTruthy();
    await press('确认', 500);
    expect(toasts.at(-1)).toBe('告警确认成功');
  });

  test("tells when the user's organisation can't be loaded for the one key", async () => {
    await open(NewAlarmPage);
    // Out of the cache, the organisation has to be fetched again, and that request is the one lost
    // below.
    queryClient.removeQueries({ queryKey: ['org', '1000'] });
    calls.lost = ['org/get'];
    agree();
    await press('确认');
    expect(toasts.at(-1)).toMatch(/^告警确认失败/);
    expect(sent('one-key')).toEqual([]);
  });

  test('leads to the detail, which confirms once, also after a failure, and hands the unit to a repair', async () => {
    const { dispatch, getState } = await open(LegacyAlarmPage);
    await press(/是否复归/, 500);
    // The user has no repair permission yet; the sign-in further down grants it while the detail
    // stays open.
    expect(screen.queryByText('故障抢修')).toBeNull();
    calls.lost = ['n0:confirm'];
    await press('报警确认');
    // A new list would lack the alarm if it has returned, which depends on the day.
    Object.assign(calls, { lost: ['n0:queryAlarms'], slow: ['n0:confirm'] });
    await press('报警确认');
    // Pressed while the slowed confirmation is still pending, so it must send nothing.
    await press('报警确认', 2000);
    expect(toasts).toEqual(['确认结果未知，请核对后再试', '确认成功']);
    // Of three presses only the second counts here: the first was lost and the third came too
    // early.
    expect(sent('n0:confirm')).toHaveLength(1);
    expect(screen.getByRole('button', { name: '已确认' })).toBeDisabled();
    // The list sends the id as a text, the SOAP service as a number.
    const [soeId] = Object.keys(getState().alarm.confirm);
    expect(getState().alarm.alarms?.find(alarm => alarm.soeId === Number(soeId))?.isProcessed).toBe(true);

    const appInfo = [{ AppCode: getServiceModule('Repair').permission!, AppName: '', Remark: '' }];
    // Signs the same user in again with the app code that the repair module asks for, which brings
    // up its buttons.
    await settle(() => dispatch(AuthActions.loggedIn({ loginToken: '', user: AuthSelector.user(getState())!, appInfo })));
    await press('故障抢修', 500);
    expect(JSON.parse(screen.getByTestId('prefill').props.children)).toMatchObject({
      relaEventId: soeId,
      businesssource: '20',
      factoryName: expect.stringContaining('恒润食品'),
      address: expect.stringContaining('苏州'),
      telephone: expect.stringMatching(/^1\d{10}$/),
    });
  });
});

test('an alarm that was confirmed without a reply counts as confirmed', async () => {
  const { dispatch, getState } = await draw({ index: () => null }, { modules });
  // Neither confirmed nor returned: a returned alarm would leave the current ones once it is
  // confirmed.
  const { soeId } = getState().alarm.alarms!.find(({ isProcessed, isReturn }) => !isProcessed && !isReturn)!;
  // The confirmation takes effect but answers 504, once, so `confirmed` can't stem from its reply.
  const fault = { match: 'n0:confirm', after: true, status: 504, times: 1 };
  await fetch('/_relay/faults', { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(fault) });
  await settle(() => dispatch(AlarmActions.confirmAlarm(soeId)), 500);
  expect(selectConfirmStatus(getState(), soeId)).toBe('confirmed');
  expect(toasts).toEqual([]);
});

test('a confirmation that fails once its alarm was left names the alarm', async () => {
  const Opener = () => {
    const { navigate } = useNavigation();
    // No alarm has this id, so the confirmation fails; the two names are what the toast must
    // repeat.
    return <Text onPress={() => navigate('AlarmDetail', { alarm: { soeId: 'none', devName: '1号主变', measureName: '油温' } })}>打开</Text>;
  };
  await draw({ index: Opener, AlarmDetail }, { modules });
  await press('打开', 500);
  // Slowed so that the failure arrives after the way back, when the detail is no longer shown.
  calls.slow = ['n0:confirm'];
  await press('报警确认');
  await settle(() => router.back(), 2000);
  expect(toasts).toEqual(['告警 1号主变 油温 确认失败']);
});

test('the history asks for the chosen period, and a level narrows its list but not its counts', async () => {
  const History = () => (
    <PickDateTimeProvider>
      <LegacyAlarmHistory />
    </PickDateTimeProvider>
  );
  await draw({ _layout: OverlaidStack, index: History });
  await press('上月');
  // A sheet that is confirmed as it stands changes nothing.
  await press(/ 23:59$/);
  await press('确定');
  await screen.findByText(/^严重 \d+/);
  calls.sent = [];
  await press(/^严重 \d+/);
  await screen.findAllByText(/是否复归/);
  // Only first pages are compared, as the list may go on to load further ones.
  const [request, ...others] = sent('QueryHistoryAlarmData').filter(line => line.includes('"page":0'));
  expect(others).toEqual([]);
  // Last month runs from its first day at 00:00:00 to 23:59:59 of the end date, and the pressed
  // `严重` goes out as level 3.
  expect(request).toMatch(/"startTime":"\d{4}-\d\d-01 00:00:00","endTime":"\S+ 23:59:59","isReturn":null,"level":"3","page":0,"limit":20/);
  // The exact text leaves out the count `严重 …` above the list, so the tags of the rows are what is
  // compared.
  expect(screen.getAllByText('严重')).toHaveLength(screen.getAllByText(/是否复归/).length);
  expect(screen.getByRole('checkbox', { name: '上月' })).toBeChecked();
});
