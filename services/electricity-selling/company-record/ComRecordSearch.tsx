import { Stack } from 'expo-router';
import { useMemo, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { all, call as run } from 'typed-redux-saga';

import { call } from '~/core/api/call';
import { Empty } from '~/core/kit/Empty';
import { SearchBar } from '~/core/kit/SearchBar';
import { useReloadOnReturn } from '~/core/navigation/useReloadOnReturn';
import { usePagingListState } from '~/core/paging/usePagingListState';
import { useAppSelector } from '~/core/store/hooks';
import { renderFallback, useInitialize } from '~/core/store/Initialize';
import { useChangeEffect } from '~/core/tools/reactHooks';

import { initializeRegion, SDRegionSelector } from '../slice';
import { RemovableRecords } from './ComRecordListItem';
import { listRecords } from './endpoints';
import { PlaceButtons } from './PlaceButtons';
import { locateCity, startingPlace, type SearchPlace } from './searchPlace';

function* prepare() {
  const { cityName, hasRegions } = yield* all({ cityName: run(locateCity), hasRegions: run(initializeRegion) });
  return hasRegions && { cityName };
}

/** The back button, and as much on the other side. */
const HEADER_MARGIN = 104;

/** All records of a region, beginning with the one where the phone is. */
export function ComRecordSearch() {
  const [companyName, setCompanyName] = useState<string>();
  const { width } = useWindowDimensions();
  const header = useMemo(
    () => ({
      title: '备案查询',
      headerTitle: () => (
        <SearchBar
          noBorder
          placeholder="输入企业名称过滤"
          showCancelButton={false}
          style={{ width: width - HEADER_MARGIN }}
          onSearch={({ nativeEvent }) => setCompanyName(nativeEvent.text)}
        />
      ),
    }),
    [width],
  );

  const [state, api] = useInitialize(prepare);
  const tables = useAppSelector(SDRegionSelector.region);
  const start = state.data && startingPlace(tables, state.data.cityName);
  const missing = state.initialized ? <Empty text="没有数据" /> : renderFallback(state, api);
  return (
    <>
      <Stack.Screen options={header} />
      {start ? <Results start={start} companyName={companyName} /> : missing}
    </>
  );
}

function Results({ start: first, companyName }: { start: SearchPlace; companyName?: string }) {
  const tables = useAppSelector(SDRegionSelector.region);
  const [place, setPlace] = useState(first);
  const filter = { companyName, province: place.province.code, city: place.city?.code, area: place.district?.code };
  const [list, { refresh, reset }] = usePagingListState({
    request: (start, limit, options) => call(listRecords, { ...filter, start, limit }, options),
  });
  useChangeEffect(reset, Object.values(filter));
  useReloadOnReturn(refresh);
  const ListHeaderComponent = <PlaceButtons tables={tables} place={place} onChange={setPlace} />;
  return <RemovableRecords list={{ ...list, ListHeaderComponent }} onItemRemoved={refresh} />;
}
