/*
 * Drives the to-do list through its chips, its retry button and its cards, with stub screens in
 * place of the workflows. Expected figures come from the same counts endpoint and workflow table
 * that the list reads, and `calls.sent` shows which codes were asked for. Each test opens the list
 * anew, so all kinds start out chosen.
 */
import '~/core/testing/listSizes';
import { sumBy } from 'es-toolkit';
import { fireEvent, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { call } from '~/core/api/call';
import { useUnnormalizeParams } from '~/core/navigation/params';
import { calls, draw, settle } from '~/core/testing/draw';
import { kindOfTask, workflowKinds } from '~/services/workflow/workflowKinds';

import { flowCounts } from './endpoints';
import { TodoList } from './TodoList';

/**
 * Prints its params as JSON, so a test can match what the list handed to the opened screen.
 */
const Opened = () => <Text testID="opened">{JSON.stringify(useUnnormalizeParams())}</Text>;
const workflows = { TransformSubstationFirst: Opened, PowerStartStopDetail: Opened, SafeProductionPatrol: Opened };

/**
 * Kinds without screens add no codes. The lengths compared below hold only while each kind with
 * screens also has a chip, because the list asks for no others.
 */
const flowCodes = Object.values(workflowKinds).flatMap(({ screens = {} }) => Object.keys(screens));

async function open() {
  await draw({ index: TodoList, ...workflows });
}

/**
 * A name may be on a chip and on card labels too; the filter is drawn above the list, so the first
 * match is the chip.
 */
const press = (name: string | RegExp) => settle(() => fireEvent.press(screen.getAllByText(name)[0]!));
const chips = () => screen.getAllByRole('checkbox').map(chip => chip.props.accessibilityState.checked);
/** How many flow codes each request for a page named. */
const asked = () =>
  calls.sent
    .filter(line => /queryWorkListData start=0&limit=20/.test(line))
    .map(line => /module=([^&]*)/.exec(line)![1]!.split('%2C').length);

test('the chips choose what is listed and counted', async () => {
  await open();
  const counts = await call(flowCounts, flowCodes.join(','));
  // Several codes can share a kind. The set below counts them once only if `kindOfTask` returns
  // the same object for each.
  const waiting = counts.filter(({ count }) => count > 0).map(({ id }) => kindOfTask(id));
  const total = sumBy(counts, ({ count }) => count);
  expect(await screen.findByText(String(total))).toBeTruthy();
  // No chip for a kind of which nothing waits.
  const chipCount = 1 + new Set(waiting).size;
  expect(chips()).toEqual(Array(chipCount).fill(true));

  await press('巡视工单');
  expect(await screen.findByText(String(total - counts.find(({ id }) => id === 'XSGL_LC')!.count))).toBeTruthy();
  // The request for the total has a limit of 1, so the pattern skips it and just the two list
  // requests count.
  expect(asked()).toEqual([flowCodes.length, flowCodes.length - 1]);
  // The pressed chip and the one for all go off together.
  expect(chips().filter(isChosen => !isChosen)).toHaveLength(2);

  // This press completes the choice again, so that the next one clears it.
  await press('巡视工单');
  await press('全部');
  expect(chips()).toEqual([false, false, false, false]);
  expect(screen.getByText('没有数据')).toBeTruthy();
  fireEvent.press(screen.getByRole('button', { name: '展开' }));
  expect(chips()).toHaveLength(chipCount);
});

test('a failure of the server is no empty list', async () => {
  const fault = { match: 'queryWorkListData', reply: { code: 50000, type: 'ErrorData', data: { message: '数据库连接失败' } } };
  const faults = (init: RequestInit) => fetch('/_relay/faults', { headers: { 'content-type': 'application/json' }, ...init });
  // The fault has to be set before the list opens and sends its first request, and is removed
  // before the retry so that it can succeed.
  await faults({ method: 'POST', body: JSON.stringify(fault) });
  await open();
  expect(await screen.findByText('服务器开小差了')).toBeTruthy();
  await faults({ method: 'DELETE' });
  await press('重试');
  expect((await screen.findAllByText('定位')).length).toBeGreaterThan(1);
});

// The rows cover the ways params are made: with `enabled` from the permission check, built by the
// kind from the task, and containing at least the uuid.
test.each([
  ['工作票(安全)', /^110kV.*变电站 /, /^{"uuid":"bd[ye]z-\d+","enabled":true}$/],
  ['停电工作票', /配电房 .*年度预防性试验$/, /^{"initialValues":{"uuid":"tsd-\d+","taskNo":"TSD\d+"}}$/],
  ['巡视(安全)', /^110kV.* 检查设备外观/, /"uuid":"aqxs-\d+"/],
])('a task opens the screen of its workflow: %s', async (chip, content, params) => {
  await open();
  await screen.findAllByText(chip);
  // Clears the full initial choice, so the chip pressed next is the only one on.
  await press('全部');
  fireEvent.press(screen.getByRole('button', { name: '展开' }));
  await press(chip);
  await screen.findAllByText(content);
  await press(content);
  expect(await screen.findByTestId('opened')).toHaveTextContent(params);
});
