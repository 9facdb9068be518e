/*
 * Lists flaws filtered by workflow step and opens them as read-only records. The status param
 * picks the step at the start; from then on the filter decides, and its steps go into the request
 * for each page.
 */
import { call } from '~/core/api/call';
import { useNavigationParam } from '~/core/navigation/navigation';
import { usePagingListState } from '~/core/paging/usePagingListState';
import { FlawBean } from '~/services/flaw/flawBean';
import { FlawCard, placeOfFlaw } from '~/services/flaw/FlawCard';

import { listRow } from './endpoints';
import { select, stepGroup, stepsOf } from './query/filter';
import { QueryList, useFilterHeader, type QueryKind } from './query/QueryList';
import { readOnlyRecords } from './query/readOnlyRecords';

/**
 * The keys have to match the status codes that the dashboard hands over, so that select can find
 * the step to start with.
 */
const FlawFilter = [stepGroup({ QXTB: '填报', QXXQ: '消缺', QXYS: '验收', END: '归档' })];

const queryFlawList = listRow('FLAW', 'queryFlawList', FlawBean);

const flaws: QueryKind<{ status?: string }> = {
  filterOf: ({ status }) => select(FlawFilter, { flow: status }),
  Results: readOnlyRecords({
    // This field is a hook, so it has to run on every render of its component and never under a
    // condition.
    usePages: filter =>
      usePagingListState({ request: (start, limit, options) => call(queryFlawList, { status: stepsOf(filter), start, limit }, options) }),
    Card: FlawCard,
    placeOf: placeOfFlaw,
    detail: 'Flaw',
  }),
};

/** The flaws at chosen steps, of whatever period. */
export function FlawStatisticsQuery() {
  const status = useNavigationParam('status');
  return <QueryList ref={useFilterHeader('缺陷记录查询')} kind={flaws} params={{ status }} />;
}
