/*
 * Describes the forms for five types of electrical test, and how each field is filled in a demo
 * report. A builder for each type nests sections, groups and models; `schemeFrom` gives these
 * their ids, and `recordsOf` flattens them into the list from which sub-reports are made. The
 * order of models carries meaning: ids are counted from it, and the first record of the ledger is
 * the subject that names a sub-report.
 */
import { once } from 'es-toolkit';

import type { ClassName } from '../equipment';
import { byPhase, choice, device, person, reading, words, type Group, type Model, type Section } from './schemeWords';

// prettier-ignore
const ledger = (subject: Model, ...more: Model[]): Section => ['tzxx', '台账信息', [['tzxx', '台账信息', [
  subject, ...more, words('试验日期', ({ day }) => day), choice('试验性质', '预防性试验', '交接试验', '故障后试验'),
  reading('环境温度', '20', '℃', 0.5), reading('相对湿度', '58', '%', 0.3),
]]]];

/**
 * 合格 must stay first, because `choice` fills demo reports with the first option.
 */
const verdict = (tagmc: string) => choice(tagmc, '合格', '不合格');

// prettier-ignore
const conclusion = (...more: Model[]): Section => ['syjl', '试验结论', [['syjl', '试验结论', [
  ...more, verdict('结论'), person('试验人员'), words('备注', '各项数据符合规程要求'),
]]]];

/**
 * `schemeFrom` looks for the code `sysj` to find the section that may repeat, so the two must
 * change together.
 */
const data = (...groups: Group[]): Section => ['sysj', '试验数据', groups];
/**
 * Yields two records, to be spread into a group with `...`.
 */
const meter = (label: string, name: string, model: string) => [words(`${label}名称`, name), words(`${label}型号`, model)];

/**
 * These labels enter only the names of records. Ids come from positions, so a new label changes no
 * id, but a new order gives the ids to other lines.
 */
const lines = ['AB(ao)', 'BC(bo)', 'CA(co)'];
/**
 * Ohms are kept as text because `reading` copies the number of decimals: "0.8610" gives four,
 * where a number would lose the last zero. The five taps make 20 resistance records and 15 ratio
 * records.
 */
const taps = Object.entries({ I: '0.8610', II: '0.8405', III: '0.8200', IV: '0.7995', V: '0.7790' });
/**
 * Four records for each winding. A spread of 0.006 means 0.3% to either side, so 0.8610 moves by
 * less than 0.003, while 0.00062 always rounds back to itself. The percentage is drawn separately,
 * from about 0.26 to 0.44.
 */
const resistances = (winding: string, ohms: string) => [
  ...lines.map(line => reading(`${winding}_${line}`, ohms, 'Ω', 0.006)),
  reading(`${winding}_误差`, '0.35', '%', 0.5),
];

// prettier-ignore
const transformer = (): Section[] => [
  ledger(device('设备名称'), words('设备型号', occasion => `S13-M-${occasion.device.capacity}/10`)),
  data(
    ['jydz', '绝缘电阻', Object.entries({ 高压: 12000, 低压: 8000, 铁芯: 3000 }).flatMap(([winding, first]) => [
      reading(`${winding}R15`, String(first), 'MΩ', 0.01), reading(`${winding}R60`, String(first * 1.5), 'MΩ', 0.01), words(`${winding}吸收比`, '1.50'),
    ])],
    ['jlny', '交流耐压', [
      ...meter('测试仪表', '工频耐压装置', 'YD-5/50'),
      words('高压侧对低压及地', '28', 'kV'), words('高压侧对低压及地时间', '1', 'min'),
      words('低压侧对高压及地', '4', 'kV'), words('低压侧对高压及地时间', '1', 'min'),
    ]],
    ['zldz', '直流电阻', [
      ...meter('测试仪表', '直流电阻测试仪', 'ZZ-10A'), ...taps.flatMap(([tap, ohms]) => resistances(`高压${tap}`, ohms)), ...resistances('低压', '0.00062'),
    ]],
    ['bbsy', '变比试验', [
      ...meter('变比测试仪表', '变比测试仪', 'BZC-3'), ...taps.flatMap(([tap]) => lines.map(line => reading(`${line}_${tap}`, '0.08', '%', 1.5))),
    ]],
  ),
  conclusion(),
];

// prettier-ignore
const powerCable = (): Section[] => [
  ledger(device('设备名称'), words('电缆型号', 'YJV22-8.7/15kV 3×95'), reading('电缆长度', '260', 'm', 1)),
  data(
    ['jydz', '绝缘电阻', ['耐压前', '耐压后'].flatMap(when => byPhase(when, name => reading(name, '9500', 'MΩ')))],
    ['jlny', '交流耐压', [
      ...byPhase('电压', name => words(name, '17.4', 'kV')), ...byPhase('频率', name => reading(name, '46.5', 'Hz', 0.01)),
      ...byPhase('时间', name => words(name, '5', 'min')),
    ]],
  ),
  conclusion(...byPhase('结果', verdict)),
];

// prettier-ignore
const coil = (code: string, move: string): Group => [code, `${move}线圈`, [
  reading('直流电阻', '132', 'Ω'), reading('绝缘电阻', '500', 'MΩ'), reading(`最低${move}电压`, '118', 'V'), choice('30%电压下', '不动作', '动作'),
]];

// prettier-ignore
const vacuumBreaker = (): Section[] => [
  ledger(device('设备名称'), words('设备型号', 'ZN63-12/630-25')),
  ['syyq', '试验仪器', [['syyq', '试验仪器', [
    words('绝缘电阻测试仪型号', 'ZC-2500'), words('绝缘电阻测试仪制造厂', '江南仪表厂'),
    words('交流耐压测试仪型号', 'YD-5/50'), words('交流耐压测试仪制造厂', '汉江高压电器厂'),
    words('断路器机械特性测试 仪型号', 'GKC-6'), words('断路器机械特性测试仪 制造厂', '汉江高压电器厂'),
    words('回路电阻测试仪型号', 'HL-100A'), words('回路电阻测试仪制造厂', '江南仪表厂'),
  ]]]],
  data(
    ['jddz', '接触电阻', byPhase('接触电阻', name => reading(name, '36', 'µΩ', 0.2))],
    ['jydz', '绝缘电阻', byPhase('绝缘电阻', name => reading(name, '9800', 'MΩ'))],
    ['ztjlny', '整体交流耐压', [words('一分钟整体交流耐压', '42', 'kV')]],
    ['dkjlny', '断口交流耐压', [words('一分钟断口交流耐压', '48', 'kV')]],
    coil('hzxq', '合闸'),
    coil('fzxq', '分闸'),
    ['dzsj', '动作时间', [...byPhase('分闸动作时间', name => reading(name, '32.0', 'ms', 0.02)), ...byPhase('合闸动作时间', name => reading(name, '48.0', 'ms', 0.02))]],
    ['ttsj', '弹跳时间', byPhase('弹跳时间', name => reading(name, '1.0', 'ms', 0.8))],
    ['sxbtq', '三相不同期', [reading('三相不同期合闸', '0.6', 'ms', 0.5), reading('三相不同期分闸', '0.4', 'ms', 0.5)]],
  ),
  conclusion(),
];

/**
 * The length of this list is also the number of units in a demo switchgear report, and `unit`
 * picks the name from it. A fourth entry would therefore add a fourth value to every record of the
 * test data.
 */
const cabinets = ['进线柜', '计量柜', '出线柜'];

// prettier-ignore
const switchgear = (): Section[] => [
  ledger(words('工程名称', ({ station }) => `${station.name}高压柜试验`)),
  data(
    ['sysb', '试验设备', [
      words('设备名称', ({ unit }) => `10kV${cabinets[unit]}`), choice('型号', 'KYN28A-12', 'XGN15-12', 'HXGN-12'), words('制造厂', '太湖开关厂'),
      words('出厂年月', '2019-06'), words('出厂编号', ({ station, unit }) => `G${station.orgNo}${unit + 1}`),
    ]],
    ['jydz', '绝缘电阻', byPhase('', name => reading(name, '8600', 'MΩ', 0.2))],
    ['jlsydy', '交流耐压', [words('交流试验电压', '42', 'kV')]],
    ['sysj', '耐压时间', [words('试验时间', '1', 'min')]],
  ),
  conclusion(),
];

/**
 * Both readings spread by a quarter to either side, so the higher reaches about 1.19 Ω and stays
 * well under the fixed limit of 4.
 */
const earthing = (): Section[] => [
  ledger(device('设备名称')),
  data(['jddz', '接地电阻', [reading('工作接地', '0.82', 'Ω', 0.5), reading('保护接地', '0.95', 'Ω', 0.5), words('允许值', '4', 'Ω')]]),
  conclusion(),
];

/** The types of sub-report, with what a demo report of each is made on. */
export const testTypes: { id: string; name: string; on: ClassName; sections: () => Section[] }[] = [
  { id: 'byq', name: '变压器试验', on: 'PowerTransformer', sections: transformer },
  { id: 'dldl', name: '电力电缆试验', on: 'Bay', sections: powerCable },
  { id: 'zkdlq', name: '真空断路器试验', on: 'Breaker', sections: vacuumBreaker },
  { id: 'gyg', name: '高压柜试验', on: 'Bay', sections: switchgear },
  { id: 'jdzz', name: '接地装置试验', on: 'SwitchRoom', sections: earthing },
];

/**
 * Ids of records count from 1 within a group, as in "byq-jydz-4". Group codes must therefore be
 * unique within a type, and a model put in the middle shifts the ids after it, under which reports
 * keep their values. The prefix `syxlx_` tells a group from a section of the same code, as with
 * `sysj` in `gyg`.
 */
const schemeFrom = (sylx: string, sections: Section[]) =>
  sections.map(([id, name, groups]) => ({
    id,
    name,
    pathid: sylx,
    /** How many units a demo report has in it. A record keeps all their values in one text, parted by commas. */
    demoUnits: id === 'sysj' && sylx === 'gyg' ? cabinets.length : undefined,
    children: groups.map(([code, title, models]) => ({
      id: `syxlx_${code}`,
      name: title,
      models: models.map((model, at) => ({ ...model, uuid: `${sylx}-${code}-${at + 1}`, sylx, syxlx: `syxlx_${code}` })),
    })),
  }));

/**
 * Built at the first request and then shared by all callers, who must not change what they get.
 */
const schemes = once(() => new Map(testTypes.map(({ id, sections }) => [id, schemeFrom(id, sections())])));

/** Every customer has the same, so that a report keeps its values when it is given to another. */
export const schemeOf = (sylx: string) => schemes().get(sylx) ?? [];

/**
 * Sections keep their order, so the ledger's subject comes out first. Each record carries the
 * `demoUnits` of its section: 3 for the test data of `gyg`, where a fixed "42" is stored as
 * "42,42,42", and undefined elsewhere, which `demoSubReport` takes as 1.
 */
export const recordsOf = (sylx: string) =>
  schemeOf(sylx).flatMap(({ children, demoUnits }) => children.flatMap(({ models }) => models.map(model => ({ ...model, demoUnits }))));
