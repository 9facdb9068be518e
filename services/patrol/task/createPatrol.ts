import { call } from '~/core/api/call';
import { asNoticeError } from '~/core/errors/errorWording';
import { saveChangesAction, sendAction } from '~/core/form/FormActions';
import { createWorkflow } from '~/core/workflow/createWorkflow';
import { formatDetail } from '~/core/workflow/pairs';
import { requestOf } from '~/core/workflow/useRecord';
import type { Tab, WorkflowKind, WorkflowParams } from '~/core/workflow/WorkflowKind';

import { withAllFindings } from '../findings/summary';
import type { PatrolLine } from '../lines';
import { refreshTaskList } from '../list/loadPatrolList';
import { TourTaskStatus, type PatrolTaskRecord, type Report } from '../records';
import { progressOf } from '../route/reachPoint';
import { loadPatrolCount, patrolShelves, patrolWritten } from '../slice';
import { refusalOf, rulesOf, validateDistributionTask } from './patrolRules';
import { distributionPairs, heldAs, reviewedPairs, withMarks, withoutMarks, type PatrolValues } from './patrolValues';
import { savePatrolTaskAssets } from './savePatrolTaskAssets';
import { checkItemTabs, distributionTabs, routeTabsOf } from './tabs';

export interface PatrolParams extends WorkflowParams {
  /** Wins over `uuid`. */
  id?: string;
  /** The task as a list has it, in the lines that the slice doesn't keep. */
  task?: PatrolTaskRecord;
}

type Kind = WorkflowKind<PatrolValues, PatrolParams>;
type Steps = Partial<Kind> & Pick<Kind, 'tabs'>;

const { DRAFT, EXECUTE, END } = TourTaskStatus;

const uuidOf = ({ id, uuid }: PatrolParams) => id || uuid;

/** A distribution task has one step, and a send ends it. */
const singleStep: Steps = {
  stepOf: () => EXECUTE,
  sentBy: task => Reflect.get(task, 'status'),
  pairs: distributionPairs,
  validate: validateDistributionTask,
  tabs: distributionTabs,
};

/** The others are walked, reviewed and archived. */
const reviewedSteps = (line: PatrolLine, tabsAt: (step: string) => readonly Tab<PatrolValues>[]): Steps => ({
  waiting: 'list',
  stepOf: ({ zt }) => zt ?? '',
  pairs: reviewedPairs,
  rules: rulesOf(line),
  tabs: ({ step }) => tabsAt(step),
  mayAct: ({ step, params }) => params.enabled !== false && step !== DRAFT && step !== END,
});

function stepsOf(line: PatrolLine): Steps {
  const { findings } = line;
  if (findings === 'cabinets') return singleStep;
  if (findings !== 'checkItems') return reviewedSteps(line, routeTabsOf(findings));
  return { ...reviewedSteps(line, checkItemTabs), opensOn: 'step0', toValues: task => withMarks(formatDetail(reviewedPairs, task)) };
}

/** Makes the screen of one task for a business line. */
export function createPatrol(line: PatrolLine) {
  const { calls, stateKey, untitled = '', namesFailure } = line;
  return createWorkflow<PatrolValues, PatrolParams>({
    ...stepsOf(line),
    textParams: ['id'],
    source: {
      uuidOf,
      request(params) {
        const uuid = uuidOf(params);
        return uuid ? requestOf(calls.detail, uuid) : undefined;
      },
      given: ({ task }) => task,
      showsGiven: true,
      shelf: stateKey && patrolShelves[stateKey],
    },
    title: ({ record }) => record?.taskNo || untitled,
    noun: '巡视任务',
    barred: { inputs: 'open' },
    actions: [saveChangesAction, sendAction],

    // The services answer without the task, so it stands as it was sent.
    async write(values, { intent, shown, record, user }) {
      const withAll = (report: Report, at: number) => withAllFindings(report, shown.reportList?.[at], record.reportList?.[at]);
      const reportList = values.reportList?.map(withAll) ?? values.reportList;
      // Whoever has gone less far along the route takes no colleague back, and may send what that one has ended.
      const curXslxIndex = progressOf(record) > progressOf(values) ? record.curXslxIndex : values.curXslxIndex;
      const whole = { ...values, reportList, curXslxIndex };
      const refusal = refusalOf(line, whole, intent, user?.userNo);
      if (refusal) throw asNoticeError(refusal);
      const task = await savePatrolTaskAssets(withoutMarks(whole));
      await call(intent === 'send' ? calls.send : calls.save, task);
      return task;
    },
    heldAs,
    refreshes({ intent, dispatch }) {
      if (!stateKey) return;
      dispatch(patrolWritten(stateKey));
      if (intent !== 'send') return;
      dispatch(refreshTaskList(stateKey));
      if (stateKey === 'distribution') void dispatch(loadPatrolCount());
    },
    namesFailure,
    closesAfter: ({ intent }) => intent === 'send',
  });
}
