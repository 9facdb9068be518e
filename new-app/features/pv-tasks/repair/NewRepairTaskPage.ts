import { call } from '~/core/api/call';
import { queryClient } from '~/core/query/queryClient';
import { useSession } from '~/core/session/Session';
import { afterWrite } from '~/core/state/afterWrite';

import { createOrderCreation, useServiceTemplate } from '../order/createOrderCreation';
import { getRepairTaskDefaultValues, postRepairTask, type RepairTask } from './endpoints';
import { invalidQueryOnRepairTaskMutate } from './queries';
import { acceptSection, RepairTaskAcceptSchema } from './sections';

export const NewRepairTaskPage = createOrderCreation<RepairTask>({
  path: '/tasks/pv-repair',
  useTemplate: () => useServiceTemplate(getRepairTaskDefaultValues, { orgNo: useSession()?.orgNo }, 'slTime'),
  section: acceptSection,
  schema: RepairTaskAcceptSchema,
  create: values =>
    afterWrite(call(postRepairTask, { values, mode: 'send' }), task => void invalidQueryOnRepairTaskMutate(queryClient, task)),
});
