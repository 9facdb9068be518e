/*
 * Lists the records behind the figures of the repair dashboard, in two tabs that can be read but
 * not edited. Both tabs get the same route params, and each turns them into a filter of its own. A
 * confirmed filter is passed to that tab's usePages, which translates it into the arguments of its
 * service.
 */
import { CommonTabView } from '~/core/kit/CommonTabView';
import { AuthSelector } from '~/core/login/auth';
import { useAppSelector } from '~/core/store/hooks';
import { useRecordParams } from '~/core/workflow/useRecordParams';
import { useShelvedPages } from '~/core/workflow/useShelvedPages';
import { placeOfRepairTask, PlainDebugRecordCard, PlainRepairTaskCard } from '~/services/repair/cards';
import { getRepairTasks } from '~/services/repair/endpoints';
import { DebugRecord } from '~/services/repair/records';
import { debugRecordShelf, repairTaskShelf } from '~/services/repair/slice';

import { listRow } from './endpoints';
import { stepsOf, valueOf } from './query/filter';
import { QueryList, useFilterHeader, type QueryKind } from './query/QueryList';
import { readOnlyRecords } from './query/readOnlyRecords';
import { faultFilterOf, onFilterValueChanged, orderFilterOf, type RepairQueryParams } from './repairFilters';

/**
 * Pressing an option here can change other groups as well, through onFilterValueChanged; the fault
 * tab has no such link between groups.
 */
const orders: QueryKind<RepairQueryParams> = {
  filterOf: orderFilterOf,
  onValueChanged: onFilterValueChanged,
  Results: readOnlyRecords({
    // Calls hooks, so it has to run during render and without conditions.
    usePages(filter) {
      const buro = useAppSelector(AuthSelector.user)?.buroNo;
      return useShelvedPages(repairTaskShelf, getRepairTasks, {
        buro,
        status: stepsOf(filter),
        dateLimit: Number(valueOf(filter, 'dateLimit')),
      });
    },
    Card: PlainRepairTaskCard,
    placeOf: placeOfRepairTask,
    detail: 'RepairTask',
  }),
};

const queryDebugRecordList = listRow('REPAIR', 'queryDebugRecordList', DebugRecord);

const faults: QueryKind<RepairQueryParams> = {
  filterOf: faultFilterOf,
  Results: readOnlyRecords({
    // Unlike the repair orders, the faults are asked for by finished rather than by steps, and no
    // buro is sent.
    usePages: filter =>
      useShelvedPages(debugRecordShelf, queryDebugRecordList, {
        finished: valueOf(filter, 'finished'),
        dateLimit: valueOf(filter, 'dateLimit'),
      }),
    Card: PlainDebugRecordCard,
    detail: 'DebugRecord',
  }),
};

const tabs = [
  { key: 'rpair', title: '抢修工单', kind: orders },
  { key: 'debug_record', title: '故障告警', kind: faults },
];

const TEXT_PARAMS = ['tab', 'repairTaskFlow'];

/** Repair orders and fault records, each in a tab with a filter of its own. */
export function RepairStatisticsQuery() {
  const params = useRecordParams<RepairQueryParams>(TEXT_PARAMS);
  // The figures of 完成情况 pass no tab and so land on the repair orders. Any value other than
  // repair_task opens the second tab.
  const { tab = 'repair_task' } = params;
  // There is one header button for two lists, so the ref goes to the active tab alone; 过滤 then
  // opens the dialog of the list in view.
  const inFront = useFilterHeader('抢修记录查询');
  return (
    <CommonTabView
      routes={tabs}
      defaultIndex={tab === 'repair_task' ? 0 : 1}
      renderScene={({ route, active }) => <QueryList ref={active ? inFront : undefined} kind={route.kind} params={params} />}
    />
  );
}
