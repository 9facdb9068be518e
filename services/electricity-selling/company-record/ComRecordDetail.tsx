import { skipToken, useQueryClient } from '@tanstack/react-query';

import { CommonTabView } from '~/core/kit/CommonTabView';
import { StateView } from '~/core/kit/StateView';
import { useNavigationParam } from '~/core/navigation/navigation';
import { useReloadOnReturn } from '~/core/navigation/useReloadOnReturn';
import { ParamsGone } from '~/core/navigation/withHandedParams';
import { requestKeyOf, useRequest } from '~/core/query/useRequest';

import { listContracts } from '../company-contract/endpoints';
import { getRecord } from './endpoints';
import { RecordContracts } from './RecordContracts';
import { RecordSummaryCard } from './RecordSummaryCard';
import { RecordTimeline } from './RecordTimeline';
import { Subscribe } from './Subscribe';

const tabs = [
  { key: 'history', title: '动态' },
  { key: 'contracts', title: '合同' },
];

/** One filing record with its history and contracts: every step from filing to signing begins here. */
export function ComRecordDetail() {
  const uuid = useNavigationParam('uuid');
  const client = useQueryClient();
  const { data, error, isValidating, mutate } = useRequest(getRecord, uuid ? { uuid } : skipToken);
  useReloadOnReturn(mutate);
  if (!uuid) return <ParamsGone />;

  // Signing locks the contracts.
  const reloadAll = () => Promise.all([mutate(), client.invalidateQueries({ queryKey: requestKeyOf(listContracts) })]);
  return (
    <StateView load={{ data, error, isFetching: isValidating, refetch: mutate }}>
      {record => (
        <>
          <RecordSummaryCard record={record}>
            <Subscribe record={record} reload={mutate} />
          </RecordSummaryCard>
          <CommonTabView
            routes={tabs}
            scrollEnabled
            swipeEnabled={false}
            renderScene={({ route }) =>
              route.key === 'history' ? (
                <RecordTimeline record={record} onSigningStarted={reloadAll} />
              ) : (
                <RecordContracts record={record} />
              )
            }
          />
        </>
      )}
    </StateView>
  );
}
