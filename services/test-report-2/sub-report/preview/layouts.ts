import { range } from 'es-toolkit';

import { mergedDown, wide, type Line } from '~/services/test-report/grid/cells';

import type { SectionScheme } from '../../records';
import { sectionOf } from '../scheme';
import { groupOf, lookUpIn, type Block, type LookUp, type Reading } from './blocks';

/** Lays out the test data; some types take other sections of the scheme in. The labels are the server's, to the letter. */
type Layout = (data: SectionScheme, report: { scheme: readonly SectionScheme[]; units: number }) => Block[];

const phases = ['A', 'B', 'C'];
const byPhase = (cell: LookUp, label: string) => phases.map(phase => cell(`${phase}相${label}`));

const windings = ['高压', '低压', '铁芯'];
const lines = ['AB(ao)', 'BC(bo)', 'CA(co)'];
/** The titles have the signs of the numerals, the records' names Latin letters. */
const taps = Object.entries({ Ⅰ: 'I', Ⅱ: 'II', Ⅲ: 'III', Ⅳ: 'IV', Ⅴ: 'V' });
const highSide = [mergedDown(), mergedDown(), mergedDown('高压(Ω)'), mergedDown()];

const meter = (cell: LookUp, label: string): Block => ({ facts: { '设备名称:': cell(`${label}名称`), '设备型号:': cell(`${label}型号`) } });
const resistances = (cell: LookUp, winding: string) => [...lines, '误差'].map(line => cell(`${winding}_${line}`));

// prettier-ignore
const transformerGroups = new Map<string, (cell: LookUp) => Block[]>([
  ['syxlx_jydz', cell => [{ table: [
    ['被试绕组', ...windings],
    ['R15〞(MΩ)', ...windings.map(winding => cell(`${winding}R15`))],
    ['R60〞(MΩ)', ...windings.map(winding => cell(`${winding}R60`))],
    ['吸收比(%)', ...windings.map(winding => cell(`${winding}吸收比`))],
  ] }]],
  ['syxlx_jlny', cell => [meter(cell, '测试仪表'), { table:
    ['高压侧对低压及地', '低压侧对高压及地'].map(side => [side, cell(side, { after: ' KV' }), cell(`${side}时间`, { after: ' min' })]),
  }]],
  ['syxlx_zldz', cell => [meter(cell, '测试仪表'), { table: [
    ['被试绕组', '分接头位置', ...lines, '误差(%)'],
    ...taps.map(([sign, tap], at) => [highSide[at] ?? '', sign, ...resistances(cell, `高压${tap}`)]),
    [wide('低压(Ω)'), ...resistances(cell, '低压')],
  ] }]],
  ['syxlx_bbsy', cell => [meter(cell, '变比测试仪表'), { table: [
    ['相别', ...lines.map(line => `${line}%`)],
    ...taps.map(([sign, tap]) => [sign, ...lines.map(line => cell(`${line}_${tap}`))]),
  ] }]],
]);

const transformer: Layout = ({ name, children }) => [
  { section: name },
  ...children.flatMap(group => {
    const blocks = transformerGroups.get(group.id)?.(lookUpIn(group));
    return blocks ? [{ group: group.name }, ...blocks] : [];
  }),
];

// prettier-ignore
const cableGroups = new Map<string, (cell: LookUp) => Line<Reading>[]>([
  ['syxlx_jydz', cell => [
    [mergedDown('主绝缘绝缘电阻测量示值(MΩ)'), '耐压前', ...byPhase(cell, '耐压前')],
    ['', '耐压后', ...byPhase(cell, '耐压后')],
  ]],
  ['syxlx_jlny', cell => [
    [mergedDown(), '电压（KV）', ...byPhase(cell, '电压')],
    [mergedDown('交流耐压试验'), '频率（HZ）', ...byPhase(cell, '频率')],
    ['', '时间（min）', ...byPhase(cell, '时间')],
  ]],
]);

// prettier-ignore
const powerCable: Layout = ({ name, children }, { scheme }) => [
  { section: name },
  { table: [
    [wide('内容'), 'A相', 'B相', 'C相'],
    ...children.flatMap(group => cableGroups.get(group.id)?.(lookUpIn(group)) ?? []),
    ...(sectionOf(scheme, 'syjl')?.children ?? []).map(group => [wide('结果'), ...byPhase(lookUpIn(group), '结果')]),
  ] },
];

// prettier-ignore
const breakerInstruments = (cell: LookUp): Block => ({ table: [
  ['名称', '型号', '制造厂商'],
  ['绝缘电阻测试仪', cell('绝缘电阻测试仪型号'), cell('绝缘电阻测试仪制造厂')],
  ['交流耐压测试仪', cell('交流耐压测试仪型号'), cell('交流耐压测试仪制造厂')],
  ['断路器机械特性测试仪', cell('断路器机械特性测试 仪型号'), cell('断路器机械特性测试仪 制造厂')],
  ['回路电阻测试仪', cell('回路电阻测试仪型号'), cell('回路电阻测试仪制造厂')],
] });

// prettier-ignore
const vacuumBreaker: Layout = (data, { scheme }) => {
  const of = (group: string) => lookUpIn(groupOf(data, `syxlx_${group}`));
  const coil = (move: string, cell: LookUp) => [`${move}线圈`, cell('直流电阻'), cell('绝缘电阻'), cell(`最低${move}电压`), cell('30%电压下')];
  const spread = (move: string) => wide(of('sxbtq')(`三相不同期${move}`, { before: `${move}（ms）：` }));
  return [
    ...(sectionOf(scheme, 'syyq')?.children ?? []).flatMap(group => [{ group: group.name }, breakerInstruments(lookUpIn(group))]),
    { section: data.name },
    { table: [
      ['项目/相别', '接触电阻(µΩ)', '绝缘电阻', '整体交流耐压', '断口交流耐压'],
      ...phases.map(phase => [
        phase, of('jddz')(`${phase}相接触电阻`), of('jydz')(`${phase}相绝缘电阻`), of('ztjlny')('一分钟整体交流耐压'), of('dkjlny')('一分钟断口交流耐压'),
      ]),
    ] },
    { table: [
      ['内容', '直流电阻(Ω)', '绝缘电阻(MΩ)', '最低电压(V)', '30%电压下'],
      coil('合闸', of('hzxq')),
      coil('分闸', of('fzxq')),
    ] },
    { table: [
      [wide('内容'), ...phases],
      [mergedDown('动作时间'), '分闸（ms）', ...byPhase(of('dzsj'), '分闸动作时间')],
      ['', '合闸（ms）', ...byPhase(of('dzsj'), '合闸动作时间')],
      [wide('弹跳时间（ms）'), ...byPhase(of('ttsj'), '弹跳时间')],
      ['三相不同期', spread('合闸'), spread('分闸')],
    ] },
  ];
};

const nameplate = ['型号', '制造厂', '出厂年月', '出厂编号'];

// prettier-ignore
const switchgear: Layout = (data, { units }) => [
  { section: data.name },
  ...range(units).flatMap((unit): Block[] => {
    const of = (group: string) => lookUpIn(groupOf(data, `syxlx_${group}`), unit);
    return [
      { facts: { '试验部位:': of('sysb')('设备名称'), '试验时间(min):': of('sysj')('试验时间') } },
      { table: [
        nameplate,
        nameplate.map(label => of('sysb')(label)),
        [...phases.map(phase => `绝缘电阻${phase} （MΩ）`), '交流试验电压 （kV）'],
        [...byPhase(of('jydz'), ''), of('jlsydy')('交流试验电压')],
      ] },
    ];
  }),
];

const layouts = new Map<unknown, Layout>(Object.entries({ byq: transformer, dldl: powerCable, zkdlq: vacuumBreaker, gyg: switchgear }));

/** The tables of a section; nothing for one that is shown as rows, and none for one that stands among the tables of another. */
export function blocksOf(section: SectionScheme, report: Parameters<Layout>[1]): Block[] | undefined {
  if (section.id === 'syyq' && section.pathid === 'zkdlq') return [];
  return section.id === 'sysj' ? layouts.get(section.pathid)?.(section, report) : undefined;
}
