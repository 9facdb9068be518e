import '~/core/testing/listSizes';
import dayjs from 'dayjs';
import { router, type Href } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';

import { equipmentOf } from '~/backend/world/equipment';
import { AppECharts } from '~/core/chart/AppECharts';
import { WebView } from '~/core/device/WebView';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';
import { OverlaidStack } from '~/core/testing/OverlaidStack';
import { press } from '~/core/testing/recordScreens';

import { DeviceMonitorPage } from './DeviceMonitorPage';
import { PdomMonitorPage } from './PdomMonitorPage';
import { WiringDiagramPage } from './WiringDiagramPage';
import { WiringPage } from './WiringPage';

jest.mock('~/core/chart/AppECharts', () => ({ AppECharts: () => null }));
jest.mock('~/core/device/WebView', () => ({ WebView: () => null }));

async function open(href: Href, lost: string[] = []) {
  const routes = {
    _layout: OverlaidStack,
    index: () => null,
    'pdom/monitor': PdomMonitorPage,
    'pdom/device-monitor': DeviceMonitorPage,
    'pdom/wiring/index': WiringPage,
    'pdom/wiring/[id]': WiringDiagramPage,
  };
  await draw(routes, { lost });
  await settle(() => router.push(href), 500);
}

const sent = (part: string) => calls.sent.filter(line => line.includes(part));

test('a search waits for its tree, and what it finds opens with its names unchanged', async () => {
  const node = (id: string, name: string, children?: object[]) => ({
    id,
    name,
    classname: 'Bay',
    hasRealTimeMeasurement: !children,
    children,
  });
  const list = [node('1', 'AH & 5%25 室', [node('11000107', 'AH1/进线'), node('3', '母联')])];
  answerWith('getEwgFullLoadingTreeData', () => ({ code: 200, data: { list } }));
  await open('/pdom/monitor', ['getEwgFullLoadingTreeData']);
  await settle(() => fireEvent.changeText(screen.getByPlaceholderText('搜索设备'), ' ah '));
  expect(screen.queryByText('暂无匹配设备')).toBeNull();
  calls.lost = [];
  await press('重试');
  expect(screen.getAllByRole('link')).toHaveLength(1);
  await press('AH');
  expect(screen.getByText('AH & 5%25 室/AH1/进线')).toBeOnTheScreen();
  expect(sent('batchQueryMeasure?id=11000107')).toHaveLength(1);
});

test.each(['', '&deviceId=12abc'])('without a device (%s) the second-level page takes the first of its own tree', async more => {
  await open(`/pdom/device-monitor?variant=high-precision${more}`);
  expect(screen.getByText('恒润食品配电房/高压室/10kV进线柜')).toBeOnTheScreen();
  expect([...sent('getEwgFull'), ...sent('NaN')]).toEqual([]);
});

test('a poll leaves the curve alone, a failed one blanks the values, and leaving ends them', async () => {
  await open('/pdom/device-monitor?deviceId=11000107&measureTag=GEN_I0');
  const today = dayjs().format('YYYY-MM-DD');
  expect(sent('queryHisMeasureData2').map(decodeURIComponent)).toEqual([
    expect.stringContaining(`id=11000107&measuretag=GEN_I0&dateStrstart=${today}+00:00:00&dateStrend=${today}+23:59:59`),
  ]);
  const { option } = screen.UNSAFE_getByType(AppECharts).props;
  await settle(undefined, 10_000);
  expect(sent('batchQueryMeasure')).toHaveLength(2);
  expect(screen.UNSAFE_getByType(AppECharts).props.option).toBe(option);
  expect(screen.queryByText('- V')).toBeNull();

  calls.lost = ['batchQueryMeasure'];
  await settle(undefined, 10_000);
  expect(screen.getAllByText('- V')).toHaveLength(3);

  calls.lost = [];
  await settle(() => router.back());
  await settle(undefined, 30_000);
  expect(sent('batchQueryMeasure')).toHaveLength(2);
});

test('the state of a device that is no breaker goes by its own name, also above its curve', async () => {
  const [concentrator] = equipmentOf('110001', 'COMMTERM');
  await open(`/pdom/device-monitor?deviceId=${concentrator?.id}&measureTag=GEN_STATE`);
  expect(screen.getAllByText('通讯状态')).toHaveLength(2);
  expect(screen.queryByText('断路器状态')).toBeNull();
});

test('the wiring tree opens a diagram, and no id can add to the address of its page', async () => {
  const address = () => screen.UNSAFE_getByType(WebView).props.source.uri;
  await open('/pdom/wiring');
  await press('Korvane电力服务有限公司');
  await press('恒润食品配电房 主接线图');
  expect(address()).toMatch(/index\.html\?id=11000104$/);
  await settle(() => router.replace('/pdom/wiring/1%26admin%3D1'), 500);
  expect(address()).toMatch(/\?id=1%26admin%3D1$/);
});
