/*
 * Draws the workspace page in a test router and checks its counts, times and requests. `open`
 * draws it, `choose` picks a station, and both wait with `rest` until the replies are in.
 * `calls.sent` collects the requests and is emptied before a step whose own requests are checked;
 * `calls.lost` names those that fail.
 */
import { router, useLocalSearchParams } from 'expo-router';
import { screen } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { stackLayout } from '~/core/navigation/layouts';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';
import { press } from '~/core/testing/recordScreens';
import { PVStationSelect } from '~/new-app/features/pv-tasks/PVStationSelect';

import { WorkspaceCard } from './WorkspaceCard';
import { WorkspacePage } from './WorkspacePage';

/**
 * `counts` answers in this order, so index 0 is the alarms and index 2 the flaw orders.
 */
const NAMES = ['实时告警', '巡视工单', '缺陷工单', '抢修工单', '清洗工单'];
const STATION = { id: '11000170', name: '恒润食品光伏电站', subburo: '110001' };

const Orders = () => <Text>orders of {useLocalSearchParams().stationId}</Text>;

/**
 * The cards depend on the authorities and start queries of their own once mounted, so the replies
 * come in waves and one `settle` may end too early.
 */
async function rest() {
  for (let round = 0; round < 4; round += 1) await settle();
}

async function open(lost: string[] = []) {
  await draw({ _layout: stackLayout({}), index: WorkspacePage, 'tasks/clean': Orders }, { lost });
  await rest();
}

async function choose(station: object) {
  calls.sent = [];
  // Calls the handler directly, without going through the picker's screen.
  await settle(() => screen.UNSAFE_getByType(PVStationSelect).props.onChange(station));
  await rest();
}

const counts = () =>
  NAMES.map(name => screen.UNSAFE_getAllByType(WorkspaceCard).find(card => card.props.name === name)?.props.count as number | undefined);
/**
 * Cuts a request down to its last two path segments, so `.../workbench/list?orgNo=110001` becomes
 * `workbench/list`. Sorting makes the order of sending irrelevant.
 */
const methods = () => calls.sent.map(line => line.split(/[? ]/)[0]!.split('/').slice(-2).join('/')).sort();

it('counts for all stations and for one, whose orders open with it', async () => {
  await open();
  const all = counts();
  await choose(STATION);
  counts().forEach((count, at) => expect(count).toBeLessThan(all[at]!));
  expect(calls.sent).toContainEqual(expect.stringContaining('workbench/list?orgNo=110001'));
  await press('清洗工单');
  expect(screen.getByText(`orders of ${STATION.id}`)).toBeOnTheScreen();
});

it('leaves a failed count blank until a pull brings it, and repeats only two calls on a return', async () => {
  await open(['flaw/list']);
  expect(counts().map(count => typeof count)).toEqual(['number', 'number', 'undefined', 'number', 'number']);
  calls.lost = [];
  await settle(() => screen.UNSAFE_getAllByProps({ refreshing: false })[0]!.props.onRefresh());
  await rest();
  expect(counts()[2]).toBeGreaterThan(0);

  await press('清洗工单');
  calls.sent = [];
  await settle(() => router.back());
  await rest();
  // These are the two queries registered with `onResume`; the other counts and the alarm time stay
  // as they were.
  expect(methods()).toEqual(['alarm/count', 'workbench/list']);
});

it("shows no other stations' alarms and times for one without an organisation", async () => {
  await open();
  expect(screen.getAllByText(/数据更新时间: \d/)).toHaveLength(5);
  await choose({ ...STATION, subburo: '' });
  // Only the alarm count needs the organisation; the four order counts go by the station's id.
  expect(counts().map(count => typeof count)).toEqual(['undefined', 'number', 'number', 'number', 'number']);
  expect(screen.queryByText(/数据更新时间: \d/)).toBeNull();
});

it('neither shows nor counts what the user may not open', async () => {
  answerWith('authority/page/list', () => ({ code: 200, type: 'ListData', data: { list: [] } }));
  await open();
  expect(screen.queryByText(/数据更新时间/)).toBeNull();
  expect(calls.sent.filter(line => /count|status|flaw/i.test(line))).toEqual([]);
});
