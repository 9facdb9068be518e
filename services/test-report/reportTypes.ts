import type { Row } from '~/core/fields/FormRows';

import { wide, type GridRow } from './grid/cells';

export interface ReadingTable {
  /** Its pieces are plain and in the brand colour by turns. */
  caption: readonly string[];
  /** A value is the name of a field. */
  rows: readonly GridRow<string>[];
}

export interface TestReportDetailConfig {
  /** Stored with each report, and the end of the names of its calls. */
  trialType: string;
  trialTypeName: string;
  nameplate?: readonly Row[];
  tables: readonly ReadingTable[];
}

const plain = (label: string, name: string): Row => ({ label, name });
const numeric = (label: string, name: string): Row => ({ label, name, keyboardType: 'numeric' });
const day = (label: string, name: string): Row => ({ label, name, control: 'date', type: 'date' });

const fields = (...names: string[]) => names.map(value => ({ value }));
const instrument = (value: string, share = 1) => ['使用设备', { value, share }];

const insulation = ['绝缘电阻试验：（', '单位：GΩ', '）'];

// prettier-ignore
export const powerTransformer: TestReportDetailConfig = {
  trialType: 'PowerTransformer',
  trialTypeName: '变压器试验报告',
  nameplate: [
    plain('型号', 'xh'), numeric('容量', 'rl'), numeric('额定电压', 'eddy'), numeric('额定频率', 'edpl'), plain('出厂序号', 'ccxh'),
    day('出厂日期', 'ccrq'), plain('短路抗阻', 'dlzk'), plain('联接组标号', 'ljzbh'), plain('厂家', 'sccj'),
  ],
  tables: [
    { caption: insulation, rows: [
      [wide('测试位置', 0.75), '高压侧对低压侧及地', '低压侧对高压侧及地'],
      { side: '绝缘电阻', share: 0.25, lines: [
        [wide('R15°', 0.5), ...fields('gddR15', 'ddgR15')],
        [wide('R60°', 0.5), ...fields('gddR60', 'ddgR60')],
        [wide('吸收比', 0.5), ...fields('gddXsb', 'ddgXsb')],
      ] },
      instrument('sysb1', 2 / 0.75),
    ] },
    { caption: ['绕组直流电阻测试'], rows: [
      ['测试位置', wide('测量值', 4)],
      { side: '高压侧', share: 1, lines: [['AB', 'BC', 'CA', '误差(%)'], fields('gA', 'gB', 'gC', 'gWc')] },
      { side: '低压侧', share: 1, lines: [['ao', 'bo', 'co', '误差(%)'], fields('dA', 'dB', 'dC', 'dWc')] },
      instrument('sysb2', 4),
    ] },
  ],
};

// prettier-ignore
export const breaker: TestReportDetailConfig = {
  trialType: 'Breaker',
  trialTypeName: '真空断路器试验报告',
  nameplate: [
    plain('型号', 'xh'), numeric('额定电压', 'eddy'), numeric('额定电流', 'eddl'), numeric('额定开断电流', 'edkddl'),
    day('生产日期', 'scrq'), plain('绝缘水平', 'jysp'), plain('编号', 'bh'), plain('厂家', 'sccj'),
  ],
  tables: [
    { caption: insulation, rows: [
      ['相别', '相对地', '断口'],
      ['A相', ...fields('xddA', 'dkA')],
      ['B相', ...fields('xddB', 'dkB')],
      ['C相', ...fields('xddC', 'dkC')],
      instrument('sysb1', 2),
    ] },
    { caption: ['断路器回路电阻试验（', '单位：μΩ', '）'], rows: [
      ['相别', wide('回路电阻')],
      ['A相', wide({ value: 'hldzA' })],
      ['B相', wide({ value: 'hldzB' })],
      ['C相', wide({ value: 'hldzC' })],
      instrument('sysb2', 2),
    ] },
  ],
};

// prettier-ignore
export const arrester: TestReportDetailConfig = {
  trialType: 'Arrester',
  trialTypeName: '氧化锌避雷器预防性试验报告',
  nameplate: [
    plain('型号', 'xh'), numeric('额定电压', 'eddy'), numeric('持续运行电压', 'cxyxdy'),
    day('生产日期', 'scrq'), numeric('编号', 'bh'), plain('生产厂家', 'sccj'),
  ],
  tables: [
    { caption: insulation, rows: [
      ['相别', 'A', 'B', 'C'],
      ['绝缘电阻', ...fields('jydzA', 'jydzB', 'jydzC')],
      instrument('sysb1', 3),
    ] },
    { caption: ['', '直流1mA', '参考电压及', '0.75U1mA', '下的泄漏电流'], rows: [
      [wide('相别', 2 / 3), '直流1mA参考电压', '0.75U1mA泄漏电流'],
      [wide('A', 2 / 3), ...fields('ckdyA', 'xldlA')],
      [wide('B', 2 / 3), ...fields('ckdyB', 'xldlB')],
      [wide('C', 2 / 3), ...fields('ckdyC', 'xldlC')],
      instrument('sysb2', 3),
    ] },
  ],
};

const breakdownVoltage: ReadingTable = {
  caption: ['试验数据'],
  rows: [
    ['', wide('击穿电压(kV)')],
    ['第一次', wide({ value: 'jcdy1' })],
    ['第二次', wide({ value: 'jcdy2' })],
    ['第三次', wide({ value: 'jcdy3' })],
    ['平均值', wide({ value: 'jcdyAvg' })],
    instrument('sysb1', 2),
  ],
};

export const insulatingOil: TestReportDetailConfig = {
  trialType: 'InsulatingOil',
  trialTypeName: '绝缘油介电强度测试报告',
  tables: [breakdownVoltage],
};

export const protectionDevice: TestReportDetailConfig = {
  trialType: 'ProtectionDevice',
  trialTypeName: '继电保护校验报告',
  nameplate: [numeric('综保名称', 'zbmc'), plain('型号', 'xh'), plain('生产厂家', 'sccj')],
  // The server keeps the fields of the oil test for this type too.
  tables: [breakdownVoltage],
};
