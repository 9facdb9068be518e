/*
 * Shows the full ranking of one type as a paged list under a filter by period. The route's params
 * choose the ranking and the first period; QueryList holds the filter from then on and hands it to
 * Entries, which asks for one page at a time and draws each row as a card.
 */
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { call } from '~/core/api/call';
import { CustomApiError } from '~/core/errors/errors';
import { VirtualList } from '~/core/list/VirtualList';
import { ParamsGone } from '~/core/navigation/withHandedParams';
import { usePagingListState } from '~/core/paging/usePagingListState';
import { useRecordParams } from '~/core/workflow/useRecordParams';

import { periodGroup, select, valueOf, type Filter } from './query/filter';
import { QueryList, useFilterHeader, type QueryKind } from './query/QueryList';
import { RankingCard } from './RankingCard';
import { rankingRow, rankings, type RankingParams } from './rankings';

const TEXT_PARAMS = ['type', 'title'];

/**
 * The type comes from the route, so it is checked against the table's own keys before it picks an
 * endpoint; an inherited name such as toString is refused too.
 */
function Entries({ filter, params: { type, isFactory } }: { filter: Filter; params: RankingParams }) {
  const [list] = usePagingListState({
    request(start, limit, options) {
      if (!type || !Object.hasOwn(rankings, type)) throw new CustomApiError('wrong page type');
      return call(rankingRow(type, isFactory), { dateLimit: valueOf(filter, 'dateLimit'), start, limit }, options);
    },
  });
  const { bottom } = useSafeAreaInsets();
  return (
    <VirtualList
      keyExtractor={({ id }, index) => id || `#${index}`}
      ListFooterComponentStyle={{ paddingBottom: bottom }}
      {...list}
      renderItem={({ item, index }) => <RankingCard entry={item} index={index} />}
    />
  );
}

const ranking: QueryKind<RankingParams> = {
  // select compares strictly, so dateLimit has to be a number: 1 selects 本月, while the text "1"
  // would select nothing.
  filterOf: ({ dateLimit }) => select([periodGroup], { dateLimit }),
  Results: Entries,
};

/** Units or persons by their number of flaws, patrols or repairs. */
export function RankingList() {
  const params = useRecordParams<RankingParams>(TEXT_PARAMS);
  const list = useFilterHeader(params.title ?? '');
  return params.type ? <QueryList ref={list} kind={ranking} params={params} /> : <ParamsGone />;
}
