import { call } from '~/core/api/call';
import { isEmpty } from '~/core/form/isEmpty';
import { queryClient } from '~/core/query/queryClient';
import { requestKeyOf } from '~/core/query/useRequest';
import { createWorkflow } from '~/core/workflow/createWorkflow';
import { type Field } from '~/core/workflow/pairs';
import type { Rule } from '~/core/workflow/rules';
import { requestOf } from '~/core/workflow/useRecord';

import { RepairTaskStatus } from '../records';
import { steps } from '../stepTabs';
import { getRepairTask, getRepairTaskList, initRepairTask, postRepairTask, type DNRepair } from './endpoints';
import { tabs } from './tabs';

interface DNRepairParams {
  uuid?: string;
  /** Whose defaults a new order takes. */
  orgNo?: string;
  /** They win over the server's defaults, and give way to a stored order. */
  defaultValues?: DNRepair;
}

const { GZSL, GZQX, GZGD } = RepairTaskStatus;

/** The row shows the name, but what counts is the id. */
const has = (id: Field<DNRepair>) => (values: DNRepair) => !isEmpty(values[id]);

const rules: Rule<DNRepair>[] = [
  { step: GZSL, field: 'factoryName', passes: has('factoryId'), message: '用电单位必填' },
  { step: GZSL, on: 'send', field: 'businessSource', message: '业务来源必填' },
  { step: GZSL, on: 'send', field: 'urgencyLevel', message: '紧急程度必填' },
  { step: GZSL, on: 'send', field: 'slrName', passes: has('slrId'), message: '受理人必填' },
  { step: GZSL, on: 'send', field: 'slTime', message: '受理时间必填' },
  { step: GZSL, on: 'send', field: 'fzrName', passes: has('fzrId'), message: '负责人必填' },
  { step: GZQX, on: 'send', field: 'arriveTime', message: '到达现场时间必填' },
  { step: GZQX, on: 'send', field: 'debugTime', message: '故障排除时间必填' },
  { step: GZQX, on: 'send', field: 'recoverPowerTime', message: '恢复供电时间必填' },
  { step: GZQX, on: 'send', field: 'repairRecord', message: '现场抢修记录必填' },
  { step: GZGD, on: 'send', field: 'gdrName', passes: has('gdrId'), message: '归档人必填' },
  { step: GZGD, on: 'send', field: 'gdTime', message: '归档时间必填' },
];

/** The repair order of a PV station. */
export const RepairTaskPage = createWorkflow<DNRepair, DNRepairParams>({
  source: { request: ({ uuid, orgNo }) => (uuid ? requestOf(getRepairTask, uuid) : requestOf(initRepairTask, { orgNo })) },
  textParams: ['orgNo'],
  waiting: 'error',
  firstStep: GZSL,

  toValues: (record, { params: { defaultValues } }) => (record.uuid ? { ...defaultValues, ...record } : { ...record, ...defaultValues }),
  rules,
  together: [
    ['factoryId', 'factoryName', 'address', 'contactName', 'telephone'],
    ['fzrId', 'fzrName', 'fzrPhone'],
  ],

  tabs,
  followsAfter: 0,

  mayAct: ({ step }) => steps.some(open => open.step === step),
  title: ({ record, params }) => (params.uuid ? record?.taskNo || '抢修单详情' : '新增抢修单'),
  noun: '抢修单',
  intentName: '_submit',

  write: (values, { intent }) => call(postRepairTask, { values, mode: intent === 'send' ? 'send' : 'save' }),
  refreshes: () => void queryClient.invalidateQueries({ queryKey: requestKeyOf(getRepairTaskList) }),
  namesFailure: true,
});
