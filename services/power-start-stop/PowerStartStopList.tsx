import { useState } from 'react';
import { take } from 'typed-redux-saga';

import { ListPicker } from '~/core/pick/ListPicker';
import { loadList } from '~/core/pick/loadList';
import { useRequest } from '~/core/query/useRequest';
import { useSagaWatcher } from '~/core/store/tasks';
import { createTicketList, type UseFilter } from '~/core/ticket/list/createTicketList';
import { FilterBar } from '~/core/ticket/list/filters';
import { numberOf } from '~/core/ticket/model/names';

import { ALL_UNITS, deleteTicket, getUnits, type Unit } from './endpoints';
import { powerStartStop, Status } from './kinds/powerStartStop';
import { notifyListChangeChannel, TASK_CHANGE } from './notifyListChangeChannel';

const useUnitFilter: UseFilter = () => {
  const { data, isValidating } = useRequest(getUnits);
  const [unit, setUnit] = useState<Unit>(ALL_UNITS);
  const items = data?.length ? [ALL_UNITS, ...data] : undefined;
  const load = async () => [ALL_UNITS, ...(await loadList(getUnits, undefined))];
  const bar = (
    <FilterBar>
      <ListPicker<Unit> items={items} load={load} loading={!items && isValidating} value={unit} onValueChange={setUnit} />
    </FilterBar>
  );
  return [{ jxdwId: unit.value ?? '' }, bar];
};

function* followChanges(refresh: () => void) {
  for (;;) {
    yield* take(notifyListChangeChannel, TASK_CHANGE);
    refresh();
  }
}

export const PowerStartStopList = createTicketList({
  title: '停送电工作票',
  kinds: [powerStartStop],
  useFilter: useUnitFilter,
  opens: 'unchecked',
  paramsOf: (_, initialValues) => ({ initialValues }),
  drafts: () => ({}),
  remove: {
    request: deleteTicket,
    allowed: ({ status, optFlag }) => status === Status.Start && optFlag === '1',
    question: record => `是否确定删除工作票【${numberOf(record)}】`,
  },
  useReloads: refresh => useSagaWatcher(followChanges, refresh),
});
