import dayjs from 'dayjs';

import { readDate } from '~/core/form/dateText';
import type { DefaultUnit } from '~/core/ticket/units/units';
import { copyOf, me, myDepartment, now, TO_THE_MINUTE, TO_THE_SECOND, whenOpened, type Defaults } from '~/core/workflow/defaults';
import type { Rule } from '~/core/workflow/rules';
import type { Follower } from '~/core/workflow/WorkflowKind';

import { treeOf } from './FieldDevicesOfClass';
import { deadlineOf, FlawLevelName, FlawLevelValue, FlawStatus } from './flawBean';
import { isEscalated, isReviewed, type FlawValues } from './flawValues';
import type { FlawLine } from './lines';

const { QXTB, QXSH, QXSB, QXXQ, QXYS } = FlawStatus;

const NO = { value: 'false', name: '否' };

/** With a level that the app doesn't know, the flaw is due at once. */
const deadlineIn = ({ flawLevelNode, fxDate }: FlawValues, at = dayjs()) =>
  flawLevelNode && (deadlineOf(flawLevelNode.value, readDate(fxDate, TO_THE_SECOND) ?? at) ?? at).format(TO_THE_SECOND);

type FlawDefaults = Defaults<FlawValues, DefaultUnit | undefined>;

const deadline: FlawDefaults = { clqxDate: ({ values, now: at }) => deadlineIn(values, at) };

export const defaultsOf = ({ unit, safety }: FlawLine): Record<string, FlawDefaults> => ({
  [QXTB]: {
    ...(unit === 'ssyhNode'
      ? { ssyhNode: ({ extras }) => extras && { id: extras.factoryId, name: extras.factoryName } }
      : { [unit]: ({ extras }: { extras?: DefaultUnit }) => extras && { value: extras.factoryId, name: extras.factoryName } }),
    fxrname: ({ user }) => user?.userName,
    fxDate: whenOpened(),
    tbbmNode: myDepartment,
    tbrNode: me,
    tbDate: now(),
    apxqrNode: me,
    flawLevelNode: { value: FlawLevelValue.NORMAL, name: FlawLevelName.NORMAL },
    ...deadline,
    ...(safety && { shFlagNode: NO }),
  },
  [QXSH]: { ...deadline, sbFlagNode: NO },
  [QXSB]: deadline,
  [QXXQ]: { ...deadline, qxsbNode: copyOf('sbmcNode'), xqTime: now(TO_THE_MINUTE), qxrNode: me, tjysrNode: me },
  [QXYS]: { ...deadline, ysrNode: me, ysTime: now() },
});

export function followersOf({ safety }: FlawLine) {
  const followers: Follower<FlawValues>[] = [
    { of: ['flawLevelNode', 'fxDate'], changes: values => values.flawLevelNode && { clqxDate: deadlineIn(values) } },
  ];
  if (!safety) return followers;
  const treeIn = ({ assetTypeNode }: FlawValues) => treeOf(safety.trees, assetTypeNode?.value);
  return followers.concat({
    of: ['assetTypeNode'],
    // The first choice of a class keeps a device that the opener has handed over.
    changes: (values, before) =>
      before.assetTypeNode && treeIn(values) !== treeIn(before)
        ? { sbmcNode: undefined, assetId: undefined, assetName: undefined }
        : undefined,
  });
}

const commonRules: Rule<FlawValues>[] = [
  { step: QXTB, field: 'sbmcNode', message: '设备名称必填' },
  { step: QXTB, field: 'flawLevelNode', message: '缺陷等级必填' },
  { step: QXTB, field: 'apxqrNode', message: '安排消缺人必填' },
  { step: QXXQ, field: 'xqjgNode', message: '消缺结果必填' },
  { step: QXXQ, field: 'tjysrNode', message: '提交验收人必填' },
  { step: QXYS, field: 'ysjrNode', message: '验收结论必填' },
  { step: QXYS, field: 'ysqk', message: '验收情况必填' },
];

const safetyRules: Rule<FlawValues>[] = [
  { step: QXTB, field: 'assetTypeNode', message: '设备类别必填' },
  { step: QXTB, field: 'shFlagNode', message: '是否审核必填' },
  { step: QXTB, field: 'qxxxms', message: '缺陷描述及现象必填' },
  { step: QXTB, field: 'bmshrNode', message: '审核人必填', when: isReviewed },
  { step: QXTB, field: 'bmshrPhone', message: '审核人电话必填', when: isReviewed },
  { step: QXSH, field: 'bmshjgNode', message: '审核结果必填' },
  { step: QXSH, field: 'shExplain', message: '审核说明必填' },
  { step: QXSH, field: 'sbshrNode', message: '接收人必填', when: isEscalated },
  { step: QXSH, field: 'sbshrPhone', message: '接收人电话必填', when: isEscalated },
  { step: QXSB, field: 'ldshjgNode', message: '上报结果必填' },
  { step: QXSB, field: 'sbExplain', message: '上报说明必填' },
];

export const rulesOf = ({ unit, safety }: FlawLine): Rule<FlawValues>[] =>
  safety
    ? [...commonRules, { step: QXTB, field: unit, message: '单位名称必填' }, ...safetyRules]
    : [{ step: QXTB, field: unit, message: '所属用户必填' }, ...commonRules];
