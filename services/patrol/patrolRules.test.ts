/*
 * Pins down the rules of a patrol from the walk to the send: which point may be reached, how tags
 * and codes are read, who may write a task, what a send checks, how findings are summed up, and
 * how pictures and list pages are merged. The rules are called directly with plain objects or
 * actions and their results compared, so no screen is rendered. Only the upload is mocked, and the
 * picture test reads its call count.
 */
import { withRowCount } from '~/core/api/rowCount';
import { WEB_BASE_URL } from '~/core/config/config';
import { putOSSObject } from '~/core/media/putOSSObject';

import { summaryOf } from './findings/summary';
import { environmentStates, toolStates } from './findings/tileStates';
import { pv, safeProduction, standard } from './lines';
import { readPointCode, readPointTag } from './route/pointMarks';
import { reachPoint, type Arrival } from './route/reachPoint';
import { askPatrolList, patrolReducer, receivePatrolList } from './slice';
import { refusalOf, validateDistributionTask } from './task/patrolRules';
import { savePatrolTaskAssets } from './task/savePatrolTaskAssets';

jest.mock('~/core/media/putOSSObject', () => ({ putOSSObject: jest.fn(async (file: string) => ({ url: `https://stored${file}` })) }));

/**
 * The ids mix texts and a number on purpose: an arrival brings '2' as text and must still find the
 * device whose id is the number 2.
 */
const xslxlist = [{ id: '1' }, { id: 2, name: '主变', cls: '变压器' }, { id: '3' }];
/**
 * The check-in carries the id as the list holds it, the number 2, and not the text that was read.
 */
const proof = { taskuuid: 't', type: 'NFC', sbid: 2, sbmc: '主变', sblx: '变压器' };

// prettier-ignore
test.each<[string, progress: number | undefined, needsProof: boolean, isStrict: boolean, Arrival, object]>([
  ['the tag that is due', 1, true, true, { type: 'NFC', id: '2' }, { index: 1, progress: 2, checkIn: proof }],
  ['a tag that was passed', 3, true, true, { type: 'NFC', id: '2' }, { index: 1, checkIn: proof }],
  ['a later code, in any line', 1, true, false, { type: 'SCAN', id: '3' }, { refusal: '请按顺序巡视' }],
  ['a code without a device', 1, true, true, { type: 'SCAN', id: null }, { refusal: '设备不在巡视列表中' }],
  ['a tap where proof is due', 1, true, false, { tapped: 1 }, { refusal: '请扫码或扫描 NFC' }],
  ['a first tap without a progress', undefined, false, true, { tapped: 0 }, { index: 0, progress: 1 }],
  ['a later tap in the strict line', 0, false, true, { tapped: 2 }, { refusal: '请按顺序巡视' }],
  ['a later tap in the others', 0, true, false, { tapped: 2 }, { index: 2 }],
])('reaching a point by %s', (_, curXslxIndex, xslxsfsm, isStrict, arrival, outcome) => {
  // A progress of 1 means that index 0 is done and index 1 is due, so its tag gives progress 2. At
  // progress 3 the same tag still yields a check-in, but no progress. A later code is refused even
  // where isStrict is false, while a later tap passes there without moving the progress.
  expect(reachPoint({ uuid: 't', xslxlist, curXslxIndex, xslxsfsm }, { isStrict }, arrival)).toEqual(outcome);
});

const bytes = (text: string) => new TextEncoder().encode(text);
/**
 * Takes raw bytes as well as text, because a payload that is broken UTF-8 can't be written as a
 * string.
 */
const ours = (payload: string | Uint8Array) => ({
  type: bytes('application/vnd.com.korvane.qvz'),
  payload: typeof payload === 'string' ? bytes(payload) : payload,
});

// In the first row the record of another type and the broken JSON are passed over, and 7 wins
// because it stands before 8. In the second, null, an array, a numeric id and the byte 0xff, which
// UTF-8 never contains, all leave the tag without a device.
test.each([
  ['7', [{ type: bytes('T'), payload: bytes('{"id":"6"}') }, ours('{'), ours('{"id":"7","className":null}'), ours('{"id":"8"}')]],
  [undefined, [ours('null'), ours('["7"]'), ours('{"id":7}'), ours(Uint8Array.from([...bytes('{"id":"'), 0xff, ...bytes('"}')]))]],
  [undefined, []],
])('a tag names the device %s', (id, records) => expect(readPointTag(records)).toBe(id));

const host = new URL(WEB_BASE_URL).hostname;

// The hostname must match exactly, while port and path are free. A matching address without the
// parameter i gives an id of null, which reachPoint answers with a refusal; any other text gives
// undefined. In the third row the configured host stands before the @, where a URL holds user
// info, so the real host is what follows.
test.each([
  [`https://${host}:8443/any/path?x=1&i=a%20b`, { id: 'a b' }],
  [`http://${host}/`, { id: null }],
  [`https://${host}@evil.example/?i=1`, undefined],
  [`https://${host}.evil.example/?i=1`, undefined],
  [`https://www.${host}/?i=1`, undefined],
  ['', undefined],
])('the code "%s"', (text, code) => expect(readPointCode(text)).toEqual(code));

// prettier-ignore
test.each([
  [safeProduction, { zt: '1', xslxlist }, 'send', '未完成全部巡视，不能发送'],
  [safeProduction, { zt: '1', xslxlist, curXslxIndex: 2 }, 'save', undefined],
  [safeProduction, { zt: '1', xslxlist, curXslxIndex: 3 }, 'send', undefined],
  [safeProduction, { zt: '2', xslxlist, shrId: 'me' }, 'send', undefined],
  [standard, { zt: '1', xslxlist, curXslxIndex: 0 }, 'send', undefined],
  [standard, { zt: '2', shrId: 'you', shr: { id: 'me', name: '我' } }, 'save', '当前账号不是审核人'],
  [pv, { zt: '3', shrId: 'me', gdrId: 'you' }, 'send', '当前账号不是归档人'],
])('who may write what, case %#', (line, task, intent, refusal) => expect(refusalOf(line, task, intent, 'me')).toBe(refusal));

test('a send checks every reading, and a save only the temperature', () => {
  // An empty reading and a plain number are accepted, as is '-0'. A leading zero, a comma, an
  // exponent, a plus sign or a trailing point is not.
  const [sound, unsound] = [
    ['12.5', '-3', '0', '-0', '', 7],
    ['01', '1.2.3', '1,5', 'abc', '1e5', '+5', '5.'],
  ];
  // Each entry is named after its own value, so a message such as '室-柜-表-01 不是有效数字' tells which
  // reading failed.
  const subassetDataList = [...sound, ...unsound].map(value => ({ name: String(value), value }));
  // The first cabinet has no subAssetList and must neither stop the check nor add a message.
  const cabinets = [{ assetName: '空柜' }, { assetName: '柜', subAssetList: [{ subassetName: '表', subassetDataList }] }];
  const task = { temp: '五', reportList: [{ devName: '室', otherScreenList: cabinets }] };

  // Object.values keeps the order in which the keys were added, so the order of the messages is
  // tested too: temperature, signature, then the readings as listed.
  const messages = Object.values(validateDistributionTask(task, { intent: 'send' }));
  expect(messages).toEqual(['不是有效数字', '巡视确认签字必签', ...unsound.map(value => `室-柜-表-${value} 不是有效数字`)]);
  // '+5' is refused as a reading but passes here as a temperature, and the faulty readings and the
  // absent signature don't hold up a save.
  expect(validateDistributionTask({ ...task, temp: '+5' }, { intent: 'save' })).toEqual({});
});

test('the summary numbers the abnormal items, group by group', () => {
  // The empty second entry stands for a sub-asset without any state list.
  const cabinet = (...subassetStateList: Record<string, string>[]) => [{ subAssetList: [{ subassetStateList }, {}] }];
  const report = {
    powerTransformaterList: cabinet({ state: '异常' }),
    screenList: cabinet({ state: '正常', errDescribe: '旧' }, { state: '异常', errDescribe: '发热', errHarm: '起火', errAdvice: '紧固' }),
  };
  // The numbering runs on across groups, with screenList first as in cabinetGroups, although the
  // object names the transformers first. An abnormal item without texts leaves its bare number,
  // and '旧' is dropped because its state is normal.
  expect(summaryOf(report)).toBe('1发热\\起火\\紧固;\n2;');
});

// '潮湿' turns into itself and gives no warning, whereas '未配置' gives none but still turns on to
// '完好'.
test.each([
  [environmentStates, '有积水', '无积水', true],
  [environmentStates, '潮湿', '潮湿', false],
  [toolStates, '损坏', '未配置', true],
  [toolStates, '未配置', '完好', false],
])('a tile turns, case %#', ({ next, warns }, state, following, isBad) => expect([next(state), warns(state)]).toEqual([following, isBad]));

test('a picture that is still on the phone is uploaded once, wherever it stands', async () => {
  // Builds both the input and the expected result, so everything but the one path must come back
  // unchanged.
  const withPictures = (file: string) => ({
    fjQrr: 'https://stored/signature',
    reportList: [{ screenList: [{ fjUuids: [file] }] }],
    xslxlist: [{ errorpicurls: ['https://stored/old', file] }],
  });
  expect(await savePatrolTaskAssets(withPictures('/a.jpg'))).toEqual(withPictures('https://stored/a.jpg'));
  // The path stands in a report and in a route point, yet one upload serves both.
  expect(putOSSObject).toHaveBeenCalledTimes(1);
});

// The replies arrive out of order: turn 1 after turn 2 has replaced its filter, the page from 2
// before the page from 0, and turn 2 once more after turn 3 has begun. 'sent' was in the page of
// turn 2 and must be gone once turn 3 has loaded.
test('a list takes no page of a former filter, none that is older than its own, and no task twice', () => {
  const load = (turn: number, filter: string, start: number) => ({
    stateKey: 'distribution' as const,
    turn,
    catchUps: 0,
    filter,
    start,
    limit: 2,
  });
  const { lists } = [
    askPatrolList(load(1, '', 0)),
    askPatrolList(load(2, '5', 0)),
    receivePatrolList({ ...load(2, '5', 0), page: ['a', 'sent'] }),
    receivePatrolList({ ...load(1, '', 0), page: ['x', 'y'] }),
    askPatrolList(load(3, '5', 0)),
    askPatrolList(load(3, '5', 2)),
    receivePatrolList({ ...load(3, '5', 2), page: ['c', 'd'] }),
    receivePatrolList({ ...load(3, '5', 0), page: ['a', 'b'] }),
    receivePatrolList({ ...load(2, '5', 0), page: ['a', 'sent'] }),
    // It pages on past rows that are repeated, or can't be used.
    receivePatrolList({ ...load(3, '5', 2), page: ['b', 'c'] }),
    receivePatrolList({ ...load(3, '5', 4), page: withRowCount(['d'], 2) }),
  ].reduce(patrolReducer, patrolReducer(undefined, { type: 'start' }));
  // The last page starts at 4 and holds one usable row but a row count of 2, so next is 4 + 2 = 6.
  // That count fills the limit of 2, so noMore stays false.
  expect(lists.distribution).toMatchObject({ list: ['a', 'b', 'c', 'd'], listFilter: '5', turn: 3, next: 6, noMore: false });
});
