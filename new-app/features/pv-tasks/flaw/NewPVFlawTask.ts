import { call } from '~/core/api/call';
import { queryClient } from '~/core/query/queryClient';
import { afterWrite } from '~/core/state/afterWrite';

import { createOrderCreation, useServiceTemplate } from '../order/createOrderCreation';
import { initNewPVFlawTask, postPVFlawTask } from './endpoints';
import { invalidQueryOnPVFlawTaskMutate } from './queries';
import type { PVFlawTaskValues } from './record';
import { contentSection } from './sections';

export const NewPVFlawTask = createOrderCreation<PVFlawTaskValues>({
  path: '/tasks/pv-flaw',
  useTemplate: () => useServiceTemplate(initNewPVFlawTask, undefined, 'tbDate'),
  waitsForTemplate: true,
  section: contentSection,
  create: values => afterWrite(call(postPVFlawTask, values), () => void invalidQueryOnPVFlawTaskMutate(queryClient)),
  toastsFailure: true,
});
