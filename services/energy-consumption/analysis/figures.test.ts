import { init } from 'echarts';

import { balanceHeight, balanceOption, BalanceResult } from '~/core/energy/balanceOption';

import { cnvElementTable } from '../state/element';
import { changeOf } from './changeOf';

it.each([
  [[100, 120], { text: '20%', isUp: true }],
  [['100', '79.5'], { text: '21%', isUp: false }],
  [[5, 5], { text: '0%', isUp: false }],
  [[0, 0], { text: '0%', isUp: false }],
  [[100, 0], { text: '0%', isUp: false }],
  [[0, 3], { text: '100%', isUp: true }],
  [[100], undefined],
  [[100, null], undefined],
])('the change of %p is %p', (values, change) => expect(changeOf(values)).toEqual(change));

it('labels a balance with shares that are cut, and gives none of a parent without use', () => {
  const reply = {
    name: '全厂',
    power: 100,
    children: [
      { name: '车间', power: 29 },
      { name: '食堂', power: '66.96', children: null },
      { name: '仓库', power: 0, children: [{ name: '叉车', power: 0.4 }, { name: '照明' }] },
    ],
  };
  const option = balanceOption(BalanceResult.parse(reply), { unit: 'kWh', beforeShare: ',' });
  const labels = [...JSON.stringify(option).matchAll(/"text":"(.*?)"/g)].map(([, text]) => text);
  expect(labels).toEqual(['全厂,100kWh,', '车间,29kWh,29%', '食堂,66.96kWh,66%', '仓库,0kWh,', '叉车,0.4kWh,', '照明,--,']);
});

it('tells long names that begin alike apart, and has them whole behind a tap', () => {
  const names = ['1', '2'].map(number => `一期生产厂房东侧隧道式热风烘干炉${number}号`);
  const option = balanceOption({ name: '全厂', value: 2, children: names.map(name => ({ name, value: 1 })) }, { unit: 'kWh' });
  const texts = (key: string) => [...JSON.stringify(option).matchAll(RegExp(`"${key}":"(.*?)"`, 'g'))].map(([, text]) => text).slice(1);
  expect(texts('text')).toEqual([expect.stringMatching(/^一期.*….*1号,1kWh50%$/), expect.stringMatching(/^一期.*….*2号,1kWh50%$/)]);
  expect(texts('whole')).toEqual(names.map(name => `${name},1kWh50%`));
});

it('leaves each label of a balance a line of its own', () => {
  // The chart asks for a frame that no test waits for.
  jest.useFakeTimers();
  const leaves = ['烘干炉', '空压机', '提升泵', '照明箱'].map(name => ({ name, value: 1 }));
  const balance = {
    name: '全厂',
    value: 24,
    children: Array.from({ length: 6 }, (_, at) => ({ name: `${at}号车间`, value: 4, children: leaves })),
  };
  const chart = init(null, null, { renderer: 'svg', ssr: true, width: 330, height: balanceHeight(balance) });
  chart.setOption({ ...balanceOption(balance, {}), animation: false });
  const lines = [...chart.renderToSVGString().matchAll(/translate\(\S+ (\S+)\)"[^>]*>(?:烘干炉|空压机|提升泵|照明箱)/g)].map(([, y]) =>
    Number(y),
  );
  chart.dispose();
  jest.useRealTimers();
  expect(lines).toHaveLength(24);
  const gaps = lines.toSorted((one, other) => one - other).map((y, at, all) => y - (all[at - 1] ?? -Infinity));
  expect(Math.min(...gaps)).toBeGreaterThan(9);
});

it("makes no ring of an element that repeats an ancestor's id", () => {
  const record = (id: string, name: string) => ({ id, name, classname: 'CP', jldw: '件', children: [] });
  const { table } = cnvElementTable([{ ...record('1', '厂'), children: [{ ...record('2', '车间'), children: [record('1', '产品')] }] }]);
  expect(table[1]).toEqual({ id: '1', name: '产品', className: 'CP', unit: '件', children: [] });
});
