import { useEffect } from 'react';

import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { Empty } from '~/core/kit/Empty';
import { notifyError } from '~/core/kit/errorNotice';
import { VirtualList } from '~/core/list/VirtualList';

import type { CheckInRecord } from '../records';
import { CheckInRecordItem } from './CheckInRecordItem';
import type { RecordLoader } from './useCheckInHistory';

const renderItem = ({ item }: { item: CheckInRecord }) => <CheckInRecordItem record={item} />;

export function CheckInRecordList({ loader: [{ data, status, loading, error }, api] }: { loader: RecordLoader }) {
  const refresh = () => api.refresh();
  // The rows stay when a refresh fails, and leave no room to say so.
  const unseenError = data?.length ? error : undefined;
  useEffect(() => {
    if (unseenError) notifyError(unseenError);
  }, [unseenError]);
  return (
    <VirtualList
      data={data}
      renderItem={renderItem}
      refreshControl={<CustomRefreshControl loading={loading} onRefresh={refresh} />}
      ListEmptyComponent={
        <Empty loading={loading} error={error} text={status === 'success' ? '没有签到记录' : undefined} onRetry={refresh} />
      }
    />
  );
}
