import { AuthSelector } from '~/core/login/auth';
import { useAppSelector } from '~/core/store/hooks';
import { createRecordList } from '~/core/workflow/createRecordList';
import type { CardProps } from '~/core/workflow/RecordList';
import { useShelvedPages } from '~/core/workflow/useShelvedPages';
import { placeOfRepairTask, PlainRepairTaskCard } from '~/services/repair/cards';
import { getRepairTasks } from '~/services/repair/endpoints';
import { RepairTaskStatus, type RepairTaskRecord } from '~/services/repair/records';
import { repairTaskShelf } from '~/services/repair/slice';

function Card(card: CardProps<RepairTaskRecord>) {
  const { status, sfpj } = card.record;
  return <PlainRepairTaskCard {...card} tag={status === RepairTaskStatus.END && sfpj === '未评价' ? '待评价' : undefined} />;
}

function useReports() {
  const user = useAppSelector(AuthSelector.user);
  return useShelvedPages(repairTaskShelf, getRepairTasks, { buro: user?.buroNo, subburo: user?.subBuroNo, business_source: '10' });
}

/** The faults that customers have reported themselves. */
export const OneClickRepairList = createRecordList<RepairTaskRecord>({
  title: '一键报修',
  usePages: useReports,
  Card,
  placeOf: placeOfRepairTask,
  detail: 'OneClickRepair',
  add: '新增',
});
