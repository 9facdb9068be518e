import { usePagingListSWR } from '~/core/paging/usePagingSWR';
import { createRecordList } from '~/core/workflow/createRecordList';
import type { CardProps } from '~/core/workflow/RecordList';

import { RepairTaskCard } from '../cards';
import { getRepairTaskList, type DNRepair } from './endpoints';

const Card = ({ record, ...card }: CardProps<DNRepair>) => (
  <RepairTaskCard {...card} record={{ ...record, faultphenomenon: record.faultPhenomenon, address: undefined }} />
);

/** The repair orders of the PV stations that are not finished. */
export const RepairTaskList = createRecordList<DNRepair, { orgNo?: string }>({
  title: '抢修工单',
  textParams: ['orgNo'],
  usePages: ({ orgNo }) =>
    usePagingListSWR(getRepairTaskList, ({ pageIndex, limit }) => ({ pageNo: pageIndex + 1, pageSize: limit, orgNo }), {
      limit: 50,
      isLast: ({ pageNo, totalPage }) => totalPage <= pageNo,
      flatten: ({ list }): DNRepair[] => list,
    }),
  Card,
  detail: 'DNRepairDetail',
  add: '新增',
  // Each write reloads it.
  reloadsOnReturn: false,
});
