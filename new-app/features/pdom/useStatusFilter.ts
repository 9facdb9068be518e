import { useCallback, useState } from 'react';

import type { ListFilter } from '~/core/paging/FilteredList';
import { useAccountType } from '~/core/people/useAuthority';
import { idsOf, type FilterItem, type FilterValue } from '~/core/ui/filter/filter';

import { useEnterpriseSections } from './useEnterpriseSections';

/** Narrows devices to one of `statuses`, by its name, and for all but customers to one enterprise. */
export function useStatusFilter<Row extends { factoryId?: string | null }>(
  statuses: FilterItem[],
  statusOf: (row: Row) => string | null | undefined,
  firstStatusId?: string,
) {
  const [value, setValue] = useState<FilterValue>(statuses.some(({ id }) => id === firstStatusId) ? { status: firstStatusId } : {});
  const hasEnterprises = useAccountType() === 'A';
  const enterprises = useEnterpriseSections('enterprise', hasEnterprises);

  const status = statuses.find(({ id }) => id === idsOf(value.status)[0])?.name;
  const enterprise = hasEnterprises ? idsOf(value.enterprise)[0] : undefined;
  const select = useCallback(
    (rows: Row[]) => rows.filter(row => (!status || statusOf(row) === status) && (!enterprise || row.factoryId === enterprise)),
    [status, enterprise, statusOf],
  );

  const filter: ListFilter = {
    value,
    setValue,
    sections: [...enterprises, { key: 'status', title: '状态', mode: 'single', data: statuses }],
  };
  return { filter, select, emptyText: status || enterprise ? '暂无数据，切换筛选条件重试' : '暂无数据' };
}
