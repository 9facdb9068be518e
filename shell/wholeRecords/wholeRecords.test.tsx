import '~/core/testing/listSizes';
import { maxBy } from 'es-toolkit';
import { router, type Href } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';
import { readdirSync } from 'node:fs';
import { resolve } from 'node:path';
import type { ComponentType } from 'react';

import { defaultExports } from '~/backend/defaultExports';
import { equipmentOf } from '~/backend/world/equipment';
import { faultRecords } from '~/backend/world/flows/repairs';
import { findUser } from '~/backend/world/organisations';
import { filing } from '~/backend/world/selling/filingTable';
import type { Flow } from '~/backend/world/workflows';
import { Alert } from '~/core/device/alert';
import type { FormInstance } from '~/core/form/FormInstance';
import { openForms } from '~/core/form/openForms';
import { coreModules } from '~/core/testing/coreModules';
import { calls, draw, settle } from '~/core/testing/draw';
import { OverlaidStack } from '~/core/testing/OverlaidStack';
import { openerOf, press } from '~/core/testing/recordScreens';
import { stepAt } from '~/core/ticket/model/names';
import type { TicketKind } from '~/core/ticket/model/TicketKind';
import { kindOfTask } from '~/services/workflow/workflowKinds';

import { modules } from '../modules';
import { idOf, lostOf, meetUntidyRecords, recordsIn, sentIn, type Fields } from './untidyRecords';

// A service may add fields to its records, send null for a text, and a number for another. Whoever saves one change must not cost it
// any of the rest. Here each kind of record that goes back whole comes so, is changed in one field, and saved.

/** How the demo user comes to a record that he may change, and saves it. */
interface Way {
  /** The names of the screens that he passes, or their folder in `routes`; the last is the record's. */
  screens: readonly string[];
  /** What the first is opened with. */
  params?: object;
  /** Of a new screen, in place of the parameters. */
  address?: string;
  /** Texts or labels. */
  taps?: readonly (string | RegExp)[];
  /** 保存 unless given. */
  button?: string;
  /** The field that he changes, where a save doesn't take just any. */
  changes?: string;
  /** What has to be so before. */
  arrange?: () => void;
}

const demo = findUser('demo')!;

const unlockContracts = () => filing().contracts.forEach(contract => Object.assign(contract, { islock: '0' }));

// prettier-ignore
const ways: Way[] = [
  ...steppedKinds(),
  { screens: ['DebugRecord'], params: { uuid: faultRecords.list(demo)[0]!.record.uuid } },
  { screens: ['TripList', 'Trip'], taps: [/^110kV/] },
  { screens: ['WorkLogList', 'WorkLogContent'], taps: ['陈志远'] },
  { screens: ['TestReport', 'TransformerTestReport'], taps: [/号变压器预防性试验$/] },
  { screens: ['TestReportList', 'TestReportDetail'], taps: ['填报', '更多操作', '编辑'] },
  { screens: ['MeterDetail'], params: { type: 'edit', id: equipmentOf('110001', 'COMMMETER')[0]!.id } },
  { screens: ['DcuManager', 'DcuDetail'], taps: ['恒润食品集中器', '编辑'] },
  { screens: ['ComRecordDelayList', 'ComRecordDelay'], taps: ['待审核', '审核信息'], button: '保存并提交' },
  { screens: ['ComRecordTransferList', 'ComRecordTransfer'], taps: ['待审核', '审核信息'], button: '保存并提交' },
  { screens: ['ComContractModifyList', 'ComContractModify'], taps: ['待审核'], button: '提交' },
  { screens: ['ComQuoteList', 'ComQuote'], taps: ['待审核', '审核信息'], button: '提交' },
  { screens: ['ComRecordDetail', 'ComContract'], params: { uuid: 'record-120006' }, taps: ['合同', '修改'], button: '提交', arrange: unlockContracts },
];

/** The kinds with steps are those of the local back end, so a new one joins by itself. */
function steppedKinds() {
  const orders: Record<string, { status: string; folder: string; taps: string[]; button: string } | undefined> = {
    PVDEFECT_LC: { status: 'QXXQ', folder: 'tasks/pv-flaw', taps: ['处理'], button: '暂存' },
    PVINSPECT_LC: { status: '2', folder: 'tasks/pv-patrol', taps: ['通过'], button: '验收' },
  };
  const flows = defaultExports<Flow<object> & { kind?: TicketKind }>(resolve('backend/world/flows'));
  return flows.flatMap(({ code, kind, list, mayActOn }): Way[] => {
    const order = orders[code];
    const { screens, params } = kindOfTask(code);
    const screenName = kind?.route ?? screens?.[code];
    const isSuitable = (status: string) => (order ? order.status === status : !kind || sendsWhole(kind, status));
    const filed = list(demo).find(({ record: { uuid, status } }) => mayActOn(uuid, demo) && isSuitable(status));
    if (!filed) return [];
    const { uuid } = filed.record;
    if (order) return [{ ...order, screens: [order.folder], address: `/${order.folder}/${uuid}` }];
    if (!screenName) return [];
    const changes = screenName === 'PowerStartStopDetail' ? 'sdzxReason' : undefined;
    return [{ screens: [screenName], params: params?.({ businessKey: uuid, taskNo: filed.number }) ?? { uuid }, changes }];
  });
}

/** Some tickets name the fields that a step sends, and their drafts have screens of their own. */
function sendsWhole(kind: TicketKind, status: string) {
  const step = kind.steps[stepAt(kind, status) ?? ''];
  return step && !step.body && !step.draftTabs;
}

jest.mock('~/core/device/viewedFiles', () => ({}));
jest.mock('~/core/device/WebView', () => ({ WebView: () => null }));
jest.mock('~/core/device/position', () => ({ getPosition: jest.fn() }));
jest.mock('~/core/device/permissions', () => ({ checkPermission: jest.fn() }));
jest.mock('~/core/chart/AppECharts', () => ({ AppECharts: () => null }));
jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, buttons) => buttons?.[1]?.onPress?.());

// What a save must have is tested with each kind.
jest.mock('~/core/workflow/rules', () => ({ checkRules: () => ({}) }));
jest.mock('~/core/form/rules', () => ({ ...jest.requireActual<object>('~/core/form/rules'), validateRules: () => undefined }));
jest.mock('~/services/power-start-stop/kinds/stepFields', () => ({
  ...jest.requireActual<object>('~/services/power-start-stop/kinds/stepFields'),
  validateStep: () => ({}),
}));

// Those of the app load later, which Jest can't.
jest.mock('~/new-app/features/pv-tasks/layouts', () => ({
  ...jest.requireActual<object>('~/new-app/features/pv-tasks/flaw/screens'),
  ...jest.requireActual<object>('~/new-app/features/pv-tasks/patrol/screens'),
}));

const files = readdirSync('routes', { recursive: true, encoding: 'utf8' }).filter(file => file.endsWith('.tsx'));

const screensOf = (name: string) =>
  files.flatMap(file => {
    const route = file.replace(/\([^/]*\)\/|\.tsx$/g, '');
    if (route !== name && !route.startsWith(`${name}/`)) return [];
    return [[route, (require(resolve('routes', file)) as { default: ComponentType }).default] as const];
  });

async function tap(name: string | RegExp) {
  await settle(() => fireEvent.press([...screen.queryAllByText(name), ...screen.queryAllByLabelText(name)][0]!), 700);
  // What a tap draws sets its own calls off only then.
  await settle(undefined, 500);
}

async function open({ screens, params, address, taps = [], arrange }: Way) {
  arrange?.();
  const routes = { _layout: OverlaidStack, index: openerOf(screens[0]!, params), ...Object.fromEntries(screens.flatMap(screensOf)) };
  await draw(routes, { modules: modules.filter(({ namespace }) => coreModules.every(other => other.namespace !== namespace)) });
  if (address) await settle(() => router.push(address as Href), 1000);
  else await tap('open');
  for (const name of taps) await tap(name);
}

let came: Map<string, Fields>;
beforeAll(() => void (came = meetUntidyRecords()));

test.each(ways.map(way => [way.screens.at(-1), way] as const))('%s', async (_, way) => {
  const { button = '保存', changes = 'unknownText' } = way;
  await open(way);
  const form = [...openForms].at(-1) as FormInstance<Fields>;
  await settle(() => form.change(changes, '改了一处'));
  const before = new Map(came);
  calls.sent = [];
  await press(button);
  const sent = maxBy(calls.sent.map(sentIn).flatMap(recordsIn), record => Object.keys(record).length) ?? {};
  const loaded = before.get(idOf(sent));
  expect(loaded && lostOf({ ...loaded, [changes]: '改了一处' }, sent)).toEqual({});
});
