import { WEB_BASE_URL } from '~/core/config/config';
import { monitorDeviceModule, setMonitorDevice } from '~/core/equipment/monitorDevice';
import type { LegacyNavigation } from '~/core/navigation/navigation';
import type { QRCodeHandler } from '~/core/scan/qrCodeHandler';
import { configStore } from '~/core/store/configStore';

import { meterArchiveQRCodeHandler, meterReadQRCodeHandler } from './labelHandlers';

const host = /^https?:\/\/[^/:]+/.exec(WEB_BASE_URL)?.[0];
const label = (query: string, path = '/web/dev.htm') => `${host}${path}?${query}`;

const network = fetch;
let asked: string[];
beforeEach(() => {
  asked = [];
  globalThis.fetch = async (_, init) => {
    const { identifier } = JSON.parse(String(init?.body));
    asked.push(identifier);
    return Response.json(identifier === '4001' ? { ids: [{ id: '0042x', className: 'COMMMETER', name: '一号表' }] } : {});
  };
});
afterAll(() => {
  globalThis.fetch = network;
});

async function scan(handler: QRCodeHandler, data: string) {
  const store = configStore([monitorDeviceModule]);
  const opened: unknown[] = [];
  const dispatch: LegacyNavigation['dispatch'] = ({ routeName, params }) => void opened.push([routeName, params]);
  const navigation = { dispatch } as LegacyNavigation;
  const task = handler({ navigation }, { data } as Parameters<QRCodeHandler>[1]) as Generator<unknown, boolean> | undefined;
  const taken = task && (await store.runSaga(() => task).toPromise());
  return { taken, opened: opened[0], watched: store.getState()['monitor-device'].current['#Default'] };
}

const read = meterReadQRCodeHandler;
const archive = meterArchiveQRCodeHandler;

test.each<[string, QRCodeHandler, string, unknown]>([
  ['the live values of a filed meter', read, `meter: ${label('t=1&i=4001')}`, ['Monitor', undefined]],
  ['a new meter', read, label('i=4002&t=1'), ['MeterDetail', { addr: '4002', type: 'add' }]],
  ['the relations of a filed meter', archive, `dcu: ${label('i=4001&t=1')}`, ['BindMeterRelation', { addr: '4001' }]],
  ['a new meter for the archive', archive, label('i=4002&t=1'), ['MeterDetail', { addr: '4002' }]],
  ['the list of concentrators', archive, label('i=4001&t=0'), ['DcuManager', undefined]],
  ['a new concentrator', archive, label('i=4002&t=0'), ['DcuDetail', { addr: '4002' }]],
])('a label opens %s', async (_, handler, data, opened) => {
  expect(await scan(handler, data)).toMatchObject({ taken: true, opened });
});

test('a filed meter is the one that is watched', async () => {
  const { watched } = await scan(read, label('i=4001&t=1'));
  expect(watched).toEqual(setMonitorDevice({ id: 42, className: 'COMMMETER', name: '一号表' }).payload);
});

test.each([
  [read, label('i=4001&t=0')],
  [read, label('i=&t=1')],
  [archive, label('i=4001&t=2')],
  [archive, label('i=4001&t=constructor')],
  [archive, label('i=4001')],
  [archive, label('i=4001&t=1', '/web/dev.html')],
])('other codes are left alone: %#', async (handler, data) => {
  expect(await scan(handler, data)).toEqual({});
  expect(asked).toEqual([]);
});
