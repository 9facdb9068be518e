import { call } from '~/core/api/call';
import { queryClient } from '~/core/query/queryClient';
import { afterWrite } from '~/core/state/afterWrite';

import { createOrderCreation } from '../order/createOrderCreation';
import { postNewCleanTask } from './endpoints';
import { invalidQueryOnCleanTaskMutate } from './queries';
import type { CleanTaskValues } from './record';
import { contentSection, NewCleanTaskFormSchema } from './sections';

const blank = { data: {} };

export const NewCleanTask = createOrderCreation<CleanTaskValues>({
  path: '/tasks/clean',
  useTemplate: () => blank,
  section: contentSection,
  schema: NewCleanTaskFormSchema,
  create: values => afterWrite(call(postNewCleanTask, values), () => void invalidQueryOnCleanTaskMutate(queryClient)),
});
