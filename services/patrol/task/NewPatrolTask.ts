import { call } from '~/core/api/call';
import { sendAction } from '~/core/form/FormActions';
import { createWorkflow } from '~/core/workflow/createWorkflow';
import { now } from '~/core/workflow/defaults';

import { dnCalls } from '../endpoints';
import { TourTaskStatus } from '../records';
import type { PatrolValues } from './patrolValues';
import { newTaskRows } from './rows';

const temporaryTask: PatrolValues = { tourProperty: '80', zt: TourTaskStatus.DRAFT };

/** Makes a temporary DN task, and sends it at once. */
export const NewPatrolTask = createWorkflow<PatrolValues>({
  source: { given: () => temporaryTask },
  firstStep: 'new',
  title: () => '新增临时任务单',
  defaults: { new: { tourTime: now('YYYY-MM-DD') } },
  rules: [
    { field: 'factoryId', message: '用电单位必填' },
    { field: 'tourContent', message: '巡视内容必填' },
    { field: 'xsrId', message: '巡视人必填' },
    { field: 'shrId', message: '审核人必填' },
  ],
  tabs: [{ key: 'new', content: [{ title: '临时巡视', rows: newTaskRows }] }],
  actions: [{ ...sendAction, intent: undefined }],
  write: task => call(dnCalls.send, task).then(() => task),
  namesFailure: true,
  closesAfter: () => true,
});
