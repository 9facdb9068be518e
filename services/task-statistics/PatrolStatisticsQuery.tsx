/*
 * Lists patrol tasks by period and completion as read-only records. The handed params set the
 * first filter; the pages then follow the filter's current values, fetched through the
 * distribution shelf of the patrol slice.
 */
import { useHandedParams } from '~/core/navigation/params';
import { useShelvedPages } from '~/core/workflow/useShelvedPages';
import { placeOfPatrolTask, PlainPatrolTaskCard } from '~/services/patrol/list/cards';
import { PatrolTaskRecord } from '~/services/patrol/records';
import { patrolShelves } from '~/services/patrol/slice';

import type { StatisticsDateLimit } from './dateLimit';
import { listRow } from './endpoints';
import { completionGroup, periodGroup, select, valueOf } from './query/filter';
import { QueryList, useFilterHeader, type QueryKind } from './query/QueryList';
import { readOnlyRecords } from './query/readOnlyRecords';

interface PatrolQueryParams {
  /**
   * false asks for the unfinished ones, while undefined makes no choice, so a plain truth test
   * would confuse the two.
   */
  finished?: boolean;
  dateLimit?: StatisticsDateLimit;
}

const PatrolFilter = [periodGroup, completionGroup];

const queryPatrolTaskList = listRow('PATROL', 'queryPatrolTaskList', PatrolTaskRecord);

const patrols: QueryKind<PatrolQueryParams> = {
  filterOf: ({ finished, dateLimit }) => select(PatrolFilter, { finished, dateLimit }),
  Results: readOnlyRecords({
    usePages: filter =>
      useShelvedPages(patrolShelves.distribution, queryPatrolTaskList, {
        finished: valueOf(filter, 'finished'),
        dateLimit: valueOf(filter, 'dateLimit'),
      }),
    Card: PlainPatrolTaskCard,
    placeOf: placeOfPatrolTask,
    detail: 'PatrolTask',
  }),
};

/** The distribution patrols of a period, finished or not. */
export function PatrolStatisticsQuery() {
  // Opened without handed params, the screen starts with neither a completion nor a period given.
  const params = useHandedParams<PatrolQueryParams>() ?? {};
  return <QueryList ref={useFilterHeader('巡视记录查询')} kind={patrols} params={params} />;
}
