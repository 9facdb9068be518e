import { useMemo } from 'react';

import { call } from '~/core/api/call';
import { getFormatter } from '~/core/form/dateText';
import { queryClient } from '~/core/query/queryClient';
import { afterWrite } from '~/core/state/afterWrite';
import { useNow } from '~/core/workflow/useNow';

import { createOrderCreation } from '../order/createOrderCreation';
import { useMe } from '../order/useMe';
import { postPVPatrolTask } from './endpoints';
import { invalidQueryOnPVPatrolTaskMutate } from './queries';
import { PVPatrolTaskStatus, type PVPatrolTaskValues } from './record';
import { contentSection } from './sections';

export const NewPVPatrolTask = createOrderCreation<PVPatrolTaskValues>({
  path: '/tasks/pv-patrol',
  useTemplate() {
    const [{ userNo, userName }, isNameLoading] = useMe();
    const today = useNow().now.format(getFormatter('date'));
    const data = useMemo(
      () => ({ zt: PVPatrolTaskStatus.plan, tourTime: today, bzrId: userNo, bzrName: userName, bzTime: today }),
      [today, userNo, userName],
    );
    return isNameLoading ? {} : { data };
  },
  section: contentSection,
  create: values => afterWrite(call(postPVPatrolTask, values), () => void invalidQueryOnPVPatrolTaskMutate(queryClient)),
});
