import type { OwnFieldProps, Row } from '~/core/fields/FormRows';
import type { Field } from '~/core/workflow/pairs';
import type { Tab } from '~/core/workflow/WorkflowKind';

import { FieldDevicesOfClass } from './FieldDevicesOfClass';
import { FlawStatus } from './flawBean';
import { isEscalated, isReviewed, type FlawValues } from './flawValues';
import type { FlawLine } from './lines';

type FlawRow = Row<FlawValues>;
type Name = Field<FlawValues>;

const text = (name: Name, label: string): FlawRow => ({ name, label, placeholder: `请输入${label}` });
const longText = (name: Name, label: string): FlawRow => ({ name, label, placeholder: `请输入${label}`, multiline: true });
const code = (name: Name, label: string, codeType: string): FlawRow => ({
  name,
  label,
  control: 'code',
  codeType,
  pageTitle: label,
  placeHolder: '请选择',
});
const person = (name: Name, label: string) => ({ name, label, control: 'person', type: 'USER', placeHolder: '请选择' }) satisfies FlawRow;
const time = (name: Name, label: string, withSeconds = false): FlawRow => ({ name, label, control: 'date', type: 'datetime', withSeconds });

/** The rows in which the distribution line and the others differ. */
function rowsOf({ unit, safety }: FlawLine): Record<'subject' | 'reviewer' | 'mended', FlawRow[]> & { mendedAt: FlawRow } {
  if (!safety) {
    const device = (name: Name, label: string): FlawRow => ({ name, label, control: 'equipment', placeHolder: '选择设备' });
    const stations = { selectableClassNames: 'FactoryStation', placeHolder: '选择用户' };
    return {
      subject: [{ name: unit, label: '所属用户', control: 'equipment', deviceProps: stations }, device('sbmcNode', '设备名称')],
      reviewer: [],
      mended: [device('qxsbNode', '缺陷设备')],
      mendedAt: { name: 'xqTime', label: '消缺时间', control: 'date', type: 'date' },
    };
  }
  const Devices = (props: OwnFieldProps) => <FieldDevicesOfClass {...props} trees={safety.trees} />;
  return {
    subject: [
      { name: unit, label: '单位名称', control: 'own', Field: safety.UnitField },
      code('assetTypeNode', '设备类别', safety.classCodeType),
      { name: 'sbmcNode', label: '设备名称', control: 'own', Field: Devices },
    ],
    reviewer: [
      code('shFlagNode', '是否审核', 'AQSCFLAW_SHFLAG'),
      { ...person('bmshrNode', '审核人'), shownWhen: isReviewed },
      { name: 'bmshrPhone', label: '审核人电话', control: 'phone', of: 'bmshrNode', shownWhen: isReviewed },
    ],
    mended: [{ name: 'qxsbNode', label: '消缺设备', control: 'own', Field: Devices }],
    mendedAt: time('xqTime', '消缺时间'),
  };
}

const review: FlawRow[] = [
  code('bmshjgNode', '审核结论', 'AQSCFLAW_SHJG'),
  longText('shExplain', '审核说明'),
  code('sbFlagNode', '是否上报', 'AQSCFLAW_SHFLAG'),
  { ...person('sbshrNode', '接收人'), shownWhen: isEscalated },
  { name: 'sbshrPhone', label: '接收人电话', control: 'phone', of: 'sbshrNode', shownWhen: isEscalated },
];

const escalation = [code('ldshjgNode', '上报结论', 'AQSCFLAW_SHJG'), longText('sbExplain', '上报说明')];

const acceptance = [
  code('ysjrNode', '验收结论', 'FLAW_YSJR'),
  person('ysrNode', '验收人'),
  time('ysTime', '验收时间'),
  longText('ysqk', '验收情况'),
];

const reviewTabs: Tab<FlawValues>[] = [
  { key: 'stepApprove', title: '审核', step: FlawStatus.QXSH, content: [{ title: '缺陷审核', rows: review }] },
  { key: 'stepReport', title: '上报', step: FlawStatus.QXSB, content: [{ title: '缺陷上报', rows: escalation }] },
];

/** A tab for each step of a line. */
export function tabsOf(line: FlawLine): Tab<FlawValues>[] {
  const { subject, reviewer, mended, mendedAt } = rowsOf(line);
  const number: FlawRow[] = [{ name: 'flawNo', label: '缺陷编号', control: 'value', placeholder: '保存后生成' }];
  const found: FlawRow[] = [
    ...subject,
    code('flawLevelNode', '缺陷等级', 'FLAW_LEVEL'),
    longText('qxxxms', '缺陷描述及现象'),
    { name: 'attachUrls', label: '附件：', control: 'images', mediaType: 'image', maxLength: 5 },
  ];
  const registration: FlawRow[] = [
    text('fxrname', '发现人'),
    time('fxDate', '发现时间', true),
    time('clqxDate', '处理期限', true),
    { name: 'tbbmNode', label: '填报部门', control: 'person', type: 'DEPT' },
    person('tbrNode', '填报人'),
    time('tbDate', '填报时间', true),
    person('apxqrNode', '安排消缺人'),
    ...reviewer,
  ];
  const elimination = [
    ...mended,
    longText('xqqxReason', '缺陷原因'),
    mendedAt,
    code('xqjgNode', '消缺结果', 'FLAW_XQJG'),
    person('qxrNode', '消缺人'),
    person('tjysrNode', '提交验收人'),
    longText('clqksm', '处理情况说明'),
  ];
  const report = [
    { title: '缺陷编号', rows: number },
    { title: '缺陷内容', rows: found },
    { title: '缺陷登记', rows: registration },
  ];
  return [
    { key: 'step0', title: '填报', step: FlawStatus.QXTB, content: report },
    ...(line.safety ? reviewTabs : []),
    { key: 'step1', title: line.eliminationTitle, step: FlawStatus.QXXQ, content: [{ title: '缺陷消缺', rows: elimination }] },
    { key: 'step2', title: '验收', step: FlawStatus.QXYS, content: [{ title: '缺陷验收', rows: acceptance }] },
  ];
}
