import dayjs from 'dayjs';

import { daysOf } from '../dateRangeList';
import { SectionScheme } from '../records';
import { offerOf, reportTitleOf } from '../titles';
import { findDisplayField } from './scheme';
import { deleteSegment, getSegment, normalizeSegment, setSegment } from './segments';
import { toFormValues, toPayload } from './subReportValues';

const section = (id: string, models: object[], pathid = 'gyg') =>
  SectionScheme.parse({ id, pathid, children: [{ id: 'syxlx_a', models }, {}] });
const named = (...names: string[]) => names.map(tagmc => ({ uuid: tagmc, tagmc }));

test.each([
  [setSegment('a,b', 3, 'x'), 'a,b,,x'],
  [setSegment(undefined, 1, 'x'), ',x'],
  [setSegment('a,b', undefined, 'x'), 'x'],
  [deleteSegment('a,b,c', 1), 'a,c'],
  [normalizeSegment('a,b,c', 2), 'a,b'],
  [normalizeSegment(null, 2), ','],
  [getSegment('a,b', 5), undefined],
  [getSegment('', 0), ''],
  [offerOf(' 新增接地 '), '新增接地报告'],
  [offerOf('变压器试验报告'), '新增变压器试验报告'],
  [reportTitleOf('变压器报告'), '变压器试验报告'],
  [reportTitleOf('变压器试验报告'), '变压器试验报告'],
])('%j is %j', (made, expected) => expect(made).toBe(expected));

test.each([
  ['last-month', '2024-02-01', '2024-02-29'],
  ['last-7-day', '2024-03-25', '2024-03-31'],
  ['yesterday', '2024-03-30', '2024-03-30'],
  [undefined, '', ''],
])('on the last of March the range %s is from %j to %j', (range, syrq, syrqend) => {
  expect(daysOf(range, dayjs('2024-03-31 23:00'))).toEqual({ syrq, syrqend });
});

test('a label finds the record of that name before one that only contains it', () => {
  const { models } = section('sysj', named('AB(ao)_II', 'AB(ao)_I', '高压R15值')).children[0]!;
  const found = ['AB(ao)_I', '高压R15', '低压'].map(label => findDisplayField(label, models));
  expect(found).toEqual(['extras.AB(ao)_I.translatevalue', 'extras.高压R15值.translatevalue', undefined]);
});

test('only the test data of switchgear repeat, as often as their longest record says', () => {
  const stored = [
    { modelid: 'a', value: 'x' },
    { modelid: 'b', value: '1,2,3' },
  ];
  expect(toFormValues({}, [section('sysj', named('a', 'b', 'c')), section('syjl', named('b'))], stored).segments).toEqual({ sysj: 3 });
  expect(toFormValues({}, [section('sysj', named('b'), 'byq')], stored).segments).toEqual({});
});

test('a save sends texts alone, and sums up what the records now hold', () => {
  const scheme = [section('tzxx', named('主设备名称', '设备名称', '试验日期')), section('syjl', [{ uuid: 'j', tagmc: '结论', taglx: 2 }])];
  const values = toFormValues({ uuid: 'u', count: 3, syrq: '旧', fjlist: [{ id: 'f', url: '', name: '' }] }, scheme, [{ modelid: 'gone' }]);
  Object.assign(values.extras, {
    设备名称: { value: '新', translatevalue: '旧' },
    试验日期: { value: undefined },
    j: { value: '1', translatevalue: '合格' },
  });
  expect(Object.entries(toPayload(values, scheme))).toEqual([
    ['uuid', 'u'],
    ['fjids', 'f'],
    ['tagmodeldatas', '[{"modelid":"gone"},{"modelid":"设备名称","value":"新"},{"modelid":"j","value":"1"}]'],
    ['sborgcmc', '新'],
    ['syrq', ''],
    ['syjl', '合格'],
  ]);
});
