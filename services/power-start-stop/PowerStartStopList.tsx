import { useState } from 'react';
import { take } from 'typed-redux-saga';

import { ListPicker } from '~/core/pick/ListPicker';
import { useRequest } from '~/core/query/useRequest';
import { useSagaWatcher } from '~/core/store/tasks';
import { createTicketList, type UseFilter } from '~/services/safe-production/ticket/list/createTicketList';
import { FilterBar } from '~/services/safe-production/ticket/list/filters';
import type { CardTexts } from '~/services/safe-production/ticket/list/TicketCard';
import { numberOf, textOf } from '~/services/safe-production/ticket/model/names';
import type { TicketRecord } from '~/services/safe-production/ticket/model/TicketKind';

import { ALL_UNITS, deleteTicket, getUnits, type Unit } from './endpoints';
import { powerStartStop, Status } from './kinds/powerStartStop';
import { notifyListChangeChannel, TASK_CHANGE } from './notifyListChangeChannel';

/** To the minute; a text that is no time stays as it is. */
const formatNormalTime = (time: unknown) => textOf(time).replace(/^(\d{4}-\d\d-\d\d \d\d:\d\d).*/, '$1');

const line = (label: string, value: unknown) => (textOf(value) ? label + textOf(value) : undefined);

function cardOf(record: TicketRecord): CardTexts {
  const times = [line('停电时间：', formatNormalTime(record.tdTime)), line('送电时间：', formatNormalTime(record.sdTime))];
  return {
    title: textOf(record.jxdwName),
    lines: [
      line('检修内容：', record.jxnr),
      line('当前处理人：', record.lcclrName),
      line('检修停电设备编号：', record.jxtdsbName),
      line('相关停电设备编号：', record.xgtdsbName),
    ],
    footer: times.filter(Boolean).join('\n') || undefined,
  };
}

const useUnitFilter: UseFilter = () => {
  const { data, isValidating, mutate } = useRequest(getUnits);
  const [unit, setUnit] = useState<Unit>(ALL_UNITS);
  const items = data?.length ? [ALL_UNITS, ...data] : undefined;
  const bar = (
    <FilterBar>
      <ListPicker<Unit> items={items} loading={!items && isValidating} retry={() => void mutate()} value={unit} onValueChange={setUnit} />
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
  cardOf: (_, record) => cardOf(record),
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
