/*
 * Shows the test periods of one organisation under three tabs: all, soon due and overdue. The
 * chosen organisation and the tab's `type` become the props of `ListPage`, which passes them on
 * unchanged as the filter of a paged request.
 */
import { View } from 'react-native';

import { CommonTabView } from '~/core/kit/CommonTabView';
import { Divider } from '~/core/kit/Divider';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { VirtualList } from '~/core/list/VirtualList';
import { useListSWR } from '~/core/paging/usePagingSWR';
import { useOrg } from '~/core/people/useOrg';
import { OrgBand } from '~/services/meter-archive/OrgBand';

import { listSyzqData, type Period, type PeriodFilter } from './endpoints';
import { PeriodCard } from './PeriodCard';

const tabs = [
  { key: 'all', title: '全部', type: undefined },
  { key: 'almost-expired', title: '即将到期', type: 'jjdq' },
  { key: 'expired', title: '已过期', type: 'ydq' },
] as const;

/** When each device of an organisation was last tested, and is next due. */
export function TestPeriod() {
  // The organisation's number is also the page's key, so another choice mounts the lists anew.
  const [org, pickOrg] = useOrg();
  return (
    <View style={styles.screen}>
      <OrgBand name={org?.orgName ?? '请选择用电单位'} onPress={() => void pickOrg()} />
      <Divider />
      <CommonTabView routes={tabs} renderScene={({ route }) => <ListPage key={org?.orgNo} sscq={org?.orgNo} type={route.type} />} />
    </View>
  );
}

/**
 * Kept outside the component so that the list gets the same function on each render.
 */
const renderPeriod = ({ item }: { item: Period }) => <PeriodCard period={item} />;

/**
 * The props are the filter itself: a prop added here would be sent along.
 */
function ListPage(filter: PeriodFilter) {
  const [list] = useListSWR(listSyzqData, filter, { flatten: ({ sydatas }) => sydatas, emptyText: '暂无数据' });
  return (
    <VirtualList
      {...list}
      // A device may have several kinds of test.
      keyExtractor={({ sbid, sylx }, at) => `${sbid} ${sylx} ${at}`}
      renderItem={renderPeriod}
    />
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
