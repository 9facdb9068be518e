import { pick } from 'es-toolkit';

import { call } from '~/core/api/call';
import { Alert } from '~/core/device/alert';
import { MicroApiError } from '~/core/errors/errors';
import { setErrorNotified } from '~/core/errors/errorWording';
import { saveAction, sendAction, type FormAction } from '~/core/form/FormActions';
import { detailOf } from '~/core/ticket/endpoints';
import { statusOf, textOf } from '~/core/ticket/model/names';
import type { TicketRecord } from '~/core/ticket/model/TicketKind';
import { createWorkflow } from '~/core/workflow/createWorkflow';
import { requestOf } from '~/core/workflow/useRecord';
import type { Tab, WorkflowParams } from '~/core/workflow/WorkflowKind';

import { saveTicket, sendTicket } from './endpoints';
import { formRowOf } from './formRowOf';
import { powerStartStop, Status, STILL_HELD } from './kinds/powerStartStop';
import { fieldsAt, stepDefaults, stepOf, validateStep } from './kinds/stepFields';
import { stepRows } from './kinds/stepRows';
import { notifyListChangeChannel, TASK_CHANGE } from './notifyListChangeChannel';
import { PowerStartStopFlowList } from './PowerStartStopFlowList';

interface Params extends WorkflowParams {
  /** The ticket, or at least its `uuid`. */
  initialValues?: TicketRecord;
}

const blank: TicketRecord = {};
const uuidOf = ({ initialValues, uuid }: Params) => initialValues?.uuid ?? uuid;

const tabs: Tab<TicketRecord>[] = [
  ...Object.entries(powerStartStop.steps).map(([code, { title }]) => {
    const step = statusOf(powerStartStop, code);
    return { key: step, title, step, content: [{ rows: (stepRows[step] ?? []).map(row => formRowOf(step, row)) }] };
  }),
  { key: 'flow', title: '流程查看', content: PowerStartStopFlowList },
];

const peopleWithPhones = Object.values(stepRows).flatMap(rows =>
  rows.flatMap(({ name, phone }) => (phone ? [[`${name}Id`, `${name}Name`, phone]] : [])),
);

/** Both buttons ask the same. */
const asking: Partial<FormAction> = {
  checkPristine: 'none',
  confirms: { title: '', message: '是否确定发送', yes: '确定' },
  formatErrorMessage: () => '表单项有错误，请检查',
};

async function send(body: TicketRecord) {
  try {
    return await call(sendTicket, body);
  } catch (error) {
    if (error instanceof MicroApiError && error.code === STILL_HELD) {
      Alert.alert('送电失败', error.message);
      setErrorNotified(error);
    }
    throw error;
  }
}

export const PowerStartStopDetail = createWorkflow<TicketRecord, Params>({
  source: {
    uuidOf,
    request(params) {
      const uuid = uuidOf(params);
      return uuid ? requestOf(detailOf(powerStartStop), { uuid }) : undefined;
    },
    given: ({ initialValues = blank }) => initialValues,
    paramsOf: initialValues => ({ initialValues }),
  },
  waiting: 'error',
  title: ({ record, params }) => textOf((record ?? params.initialValues)?.taskNo) || (uuidOf(params) ? '' : '新增停送电工作票'),

  stepOf,
  defaults: stepDefaults,
  validate: validateStep,
  together: peopleWithPhones,

  tabs,
  tabView: { scrollEnabled: true },
  followsAfter: 0,
  showsFaults: true,

  mayAct: ({ record: { lcclrId }, user }) => !lcclrId || lcclrId === user?.userNo,
  barred: { buttons: 'off' },
  // A handler that is an empty text is nobody: the fields are open, but the buttons are off.
  actions: ({ record: { status, lcclrId } }) =>
    [saveAction, sendAction].map(action => ({ ...action, ...asking, isDisabled: () => status === Status.End || lcclrId === '' })),
  noun: '停送电工作票',
  intentName: '_submit',

  namesFailure: true,
  write(values, { record, step, intent }) {
    const edited = fieldsAt(step).map(({ name }) => name);
    const body = { ...record, ...pick(values, edited) };
    return intent === 'send' ? send(body) : call(saveTicket, body);
  },
  refreshes: () => notifyListChangeChannel.put({ type: TASK_CHANGE }),
});
