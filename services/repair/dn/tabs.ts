import type { Row } from '~/core/fields/FormRows';
import type { Field } from '~/core/workflow/pairs';

import { CHOOSE, TIME } from '../sharedRows';
import { stepTabs } from '../stepTabs';
import type { DNRepair } from './endpoints';
import { FieldAttachments } from './FieldAttachments';
import { FieldFactoryStation } from './FieldFactoryStation';

type DNRow = Row<DNRepair>;
type Name = Field<DNRepair>;

const code = (name: Name, label: string, codeType: string): DNRow => ({
  name,
  label,
  control: 'code',
  codeType,
  bare: true,
  pageTitle: label,
  ...CHOOSE,
});
const person = (userNo: Name, userName: Name, label: string): DNRow => ({
  label,
  control: 'organization',
  pickable: 'U',
  nameMap: { userNo, userName },
  ...CHOOSE,
});

const number: DNRow[] = [
  { name: 'taskNo', label: '编号', control: 'value', placeholder: '保存后自动生成' },
  code('businessSource', '业务来源', 'QXGL_YWLY'),
];

const unit: DNRow[] = [
  { name: 'factoryName', label: '用电单位', control: 'own', Field: FieldFactoryStation },
  { name: 'address', label: '地址', placeholder: '请输入地址' },
  { name: 'contactName', label: '联系人', placeholder: '请输入联系人' },
  { name: 'telephone', label: '联系电话', placeholder: '请输入联系电话', keyboardType: 'phone-pad' },
];

const team = { deptNo: 'repairDeptNo', deptName: 'repairDeptName' };

const acceptance: DNRow[] = [
  code('urgencyLevel', '紧急程度', 'QXGL_JJCD'),
  { name: 'faultPhenomenon', label: '故障现象', placeholder: '请输入故障现象', multiline: true },
  { label: '抢修班组', control: 'organization', availableType: 'D', pickable: 'D', nameMap: team, ...CHOOSE },
  person('fzrId', 'fzrName', '负责人'),
  { name: 'fzrPhone', label: '负责人电话', placeholder: '请输入负责人电话', keyboardType: 'phone-pad' },
  person('slrId', 'slrName', '受理人'),
  { name: 'slTime', label: '处理时间', ...TIME },
];

const repair: DNRow[] = [
  { name: 'arriveTime', label: '到达现场时间', ...TIME, withSeconds: true },
  { name: 'debugTime', label: '故障排除时间', ...TIME, withSeconds: true },
  { name: 'recoverPowerTime', label: '恢复供电时间', ...TIME, withSeconds: true },
  {
    name: 'repairRecord',
    label: '抢修记录',
    multiline: true,
    placeholder: '请输入抢修记录',
    contentStyle: { minHeight: 120, textAlignVertical: 'top' },
  },
  { name: 'attachmentList', label: '附件：', control: 'own', Field: FieldAttachments },
];

const archive: DNRow[] = [person('gdrId', 'gdrName', '归档人'), { name: 'gdTime', label: '归档时间', ...TIME }];

export const tabs = stepTabs<DNRepair>({
  gzsl: [
    { title: '编号', rows: number },
    { title: '用电单位', rows: unit },
    { title: '故障受理', rows: acceptance },
  ],
  gzqx: [{ title: '故障抢修', rows: repair }],
  gzgd: [{ title: '故障归档', rows: archive }],
});
