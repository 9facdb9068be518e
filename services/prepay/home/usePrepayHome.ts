import { useEffect, useRef, useState } from 'react';

import { call } from '~/core/api/call';
import { useCatchUps } from '~/core/device/returns';
import { isErrorNotified } from '~/core/errors/errorWording';
import { notified } from '~/core/notice/notices';
import { useRequest } from '~/core/query/useRequest';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { useChangeEffect, useFunc } from '~/core/tools/reactHooks';

import { queryConsumerEleData, queryConsumerInfo, queryConsumerWaterData } from '../endpoints';
import type { Usage, UserPrepayInfo } from '../records';

type ConsumerId = UserPrepayInfo['id'];
type PrepayDetailData = Record<'elec' | 'water', Usage>;

const nothing: Usage = { available: 0, values: [0, 0, 0], charges: [0, 0, 0] };
const zeros: PrepayDetailData = { elec: nothing, water: nothing };

const loadDetailData = async (devId: ConsumerId): Promise<PrepayDetailData> => ({
  elec: await call(queryConsumerEleData, { devId }),
  water: await call(queryConsumerWaterData, { devId }),
});

const warn = (title: string) => notified({ type: 'warn', title, text: '请尝试刷新' });

/** The user's consumers, the one that is selected, and its figures. */
export function usePrepayHome() {
  const { data: consumers, error, isValidating, mutate } = useRequest(queryConsumerInfo);
  const hasFailed = useRef(false);
  useEffect(() => {
    if (isValidating) return;
    if (error && !hasFailed.current && !isErrorNotified(error)) warn('获取用户信息失败');
    hasFailed.current = Boolean(error);
  }, [error, isValidating]);

  const [selectedId, select] = useState<ConsumerId>();
  if (selectedId === undefined && consumers?.[0]) select(consumers[0].id);

  const [loaded, setLoaded] = useState<{ id: ConsumerId; detail: PrepayDetailData }>();
  const loads = useRef(0);
  const loadDetail = useFunc(() => {
    if (selectedId === undefined) return undefined;
    const load = ++loads.current;
    return loadDetailData(selectedId).then(
      detail => load === loads.current && setLoaded({ id: selectedId, detail }),
      error => isErrorNotified(error) || warn('获取用户详细信息失败'),
    );
  });
  useEffect(() => {
    if (selectedId !== undefined) void loadDetail();
  }, [selectedId, loadDetail]);
  useChangeEffect(() => void loadDetail(), [useCatchUps()]);

  const [refresh, isRefreshing] = useOneAtATime(() => mutate().then(loadDetail));

  return {
    consumers: consumers ?? [],
    isWaiting: !consumers && !error,
    consumer: consumers?.find(({ id }) => id === selectedId),
    select,
    detail: loaded && loaded.id === selectedId ? loaded.detail : zeros,
    refresh,
    isRefreshing: isRefreshing || isValidating,
    /** Of the figures a notice tells, and without a consumer there are none. */
    error: consumers ? undefined : error,
  };
}
