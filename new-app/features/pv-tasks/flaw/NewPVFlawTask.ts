import { call } from '~/core/api/call';
import { queryClient } from '~/core/query/queryClient';
import { afterWrite } from '~/core/state/afterWrite';
import type { Follower } from '~/core/workflow/WorkflowKind';

import { createOrderCreation, useServiceTemplate } from '../order/createOrderCreation';
import { initNewPVFlawTask, postPVFlawTask } from './endpoints';
import { invalidQueryOnPVFlawTaskMutate } from './queries';
import type { PVFlawTaskValues } from './record';
import { contentSection } from './sections';

/** Whoever goes on with what he has left gets another template, but his photos belong to the id of the first. */
const idOfPhotos: Follower<PVFlawTaskValues> = {
  of: ['attachmentList'],
  changes({ attachmentList }) {
    const uuid = attachmentList?.[0]?.ywUuid;
    return uuid ? { uuid } : undefined;
  },
};

export const NewPVFlawTask = createOrderCreation<PVFlawTaskValues>({
  path: '/tasks/pv-flaw',
  useTemplate: () => useServiceTemplate(initNewPVFlawTask, undefined, 'tbDate'),
  waitsForTemplate: true,
  section: contentSection,
  followers: [idOfPhotos],
  create: values => afterWrite(call(postPVFlawTask, values), () => void invalidQueryOnPVFlawTaskMutate(queryClient)),
  toastsFailure: true,
});
