import type { Row } from '~/core/fields/FormRows';
import type { DictCodeRecord } from '~/core/pick/dictCodes';

import { RepairTaskStatus, type RepairTaskRecord } from './records';
import { RepairMap } from './RepairMap';
import { CHOOSE, PERSON, TIME, unitRows, type Named } from './sharedRows';
import { stepTabs } from './stepTabs';

export type RepairValues = RepairTaskRecord &
  Partial<Record<'factoryNode' | 'repairdeptNode' | 'fzrNode' | 'slrNode' | 'gdrNode', Named>> &
  Partial<Record<'businessNode' | 'urgencylevelNode', Pick<DictCodeRecord, 'value' | 'name'>>>;

type Rows = Row<RepairValues>[];

const number: Rows = [
  { name: 'taskNo', label: '编号', control: 'value', placeholder: '保存后自动生成' },
  { name: 'businessNode', label: '业务来源', control: 'code', codeType: 'QXGL_YWLY', pageTitle: '业务来源', ...CHOOSE },
];

const acceptance: Rows = [
  { name: 'urgencylevelNode', label: '紧急程度', control: 'code', codeType: 'QXGL_JJCD', pageTitle: '紧急程度', ...CHOOSE },
  { name: 'faultphenomenon', label: '故障现象', placeholder: '请输入故障现象', multiline: true },
  { name: 'repairdeptNode', label: '抢修班组', control: 'person', type: 'DEPT', ...CHOOSE },
  { name: 'fzrNode', label: '负责人', ...PERSON },
  { name: 'fzrPhone', label: '负责人电话', control: 'phone', of: 'fzrNode' },
  { name: 'slrNode', label: '受理人', ...PERSON },
  { name: 'slTime', label: '处理时间', ...TIME },
];

const repair: Rows = [
  { name: 'arriveTime', label: '到达现场时间', ...TIME },
  { name: 'debugTime', label: '故障排除时间', ...TIME },
  // Whoever enters when the fault was cleared may still wait for the power.
  { name: 'recoverpowerTime', label: '恢复供电时间', settles: 'debugTime', ...TIME },
  { name: 'repairrecord', label: '抢修记录', multiline: true, placeholder: '请输入抢修记录' },
  { name: 'gzqxAttachUrl', label: '附件：', control: 'images', mediaType: ['image', 'video'], maxLength: 5 },
  { name: 'fzrLatitude', control: 'own', Field: RepairMap, shownWhen: ({ status }) => status && status !== RepairTaskStatus.GZSL },
];

const archive: Rows = [
  { name: 'gdrNode', label: '归档人', ...PERSON },
  { name: 'gdTime', label: '归档时间', ...TIME },
];

export const repairTaskTabs = stepTabs<RepairValues>({
  gzsl: [
    { title: '编号', rows: number },
    { title: '用电单位', rows: unitRows },
    { title: '故障受理', rows: acceptance },
  ],
  gzqx: [{ title: '故障抢修', rows: repair }],
  gzgd: [{ title: '故障归档', rows: archive }],
});
