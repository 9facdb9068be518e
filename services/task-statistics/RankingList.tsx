import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { call } from '~/core/api/call';
import { CustomApiError } from '~/core/errors/errors';
import { VirtualList } from '~/core/list/VirtualList';
import { ParamsGone } from '~/core/navigation/withHandedParams';
import type { Paged } from '~/core/workflow/RecordList';
import { useRecordParams } from '~/core/workflow/useRecordParams';

import { periodGroup, select, valueOf } from './query/filter';
import { QueryList, useFilterHeader, type QueryKind } from './query/QueryList';
import { RankingCard } from './RankingCard';
import { rankingRow, rankings, type RankingEntry, type RankingParams } from './rankings';

const TEXT_PARAMS = ['type', 'title'];

function Entries({ list }: { list: Paged<RankingEntry> }) {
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

const ranking: QueryKind<RankingEntry, RankingParams> = {
  filterOf: ({ dateLimit }) => select([periodGroup], { dateLimit }),
  request(filter, page, { type, isFactory }) {
    if (!type || !Object.hasOwn(rankings, type)) throw new CustomApiError('wrong page type');
    return call(rankingRow(type, isFactory), { dateLimit: valueOf(filter, 'dateLimit'), ...page });
  },
  List: Entries,
};

/** Units or persons by their number of flaws, patrols or repairs. */
export function RankingList() {
  const params = useRecordParams<RankingParams>(TEXT_PARAMS);
  const list = useFilterHeader(params.title ?? '');
  return params.type ? <QueryList ref={list} kind={ranking} params={params} /> : <ParamsGone />;
}
