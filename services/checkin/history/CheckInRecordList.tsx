import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { Empty } from '~/core/kit/Empty';
import { VirtualList } from '~/core/list/VirtualList';

import type { CheckInRecord } from '../records';
import { CheckInRecordItem } from './CheckInRecordItem';
import type { RecordLoader } from './useCheckInHistory';

const renderItem = ({ item }: { item: CheckInRecord }) => <CheckInRecordItem record={item} />;

export function CheckInRecordList({ loader: [{ data, status, loading, error }, api] }: { loader: RecordLoader }) {
  const refresh = () => api.refresh();
  return (
    <VirtualList
      data={data}
      renderItem={renderItem}
      refreshControl={<CustomRefreshControl loading={loading} error={error} onRefresh={refresh} />}
      ListEmptyComponent={
        <Empty loading={loading} error={error} text={status === 'success' ? '没有签到记录' : undefined} onRetry={refresh} />
      }
    />
  );
}
