import { AnalysisEmpty } from '~/core/analysis/AnalysisView';
import { call } from '~/core/api/call';
import { VirtualList } from '~/core/list/VirtualList';
import { useNavigation } from '~/core/navigation/navigation';
import { usePagingListState } from '~/core/paging/usePagingListState';
import { useFunc } from '~/core/tools/reactHooks';

import { EnergyTableRow, type Columns } from '../EnergyTable';
import type { StandingBook, StandingBookEntry } from './standingBook';
import { UnitPage, type Unit, type UnitChoice } from './UnitPage';

const columns: Columns<StandingBookEntry> = [
  ['编号', entry => entry.serialNumber],
  ['设备名称', entry => entry.deviceName],
  ['维保周期', entry => entry.maintenance],
  ['下次维保时间', entry => entry.nextMaintenanceDate],
  ['详情', () => '点击查看'],
];

interface Area {
  book: StandingBook;
  /** The route of the area's record card. */
  card: string;
}

function Entries({ book, card, dwbm }: Area & { dwbm?: string }) {
  const { navigate } = useNavigation();
  const [list] = usePagingListState({
    request: (start, limit, options) => call(book.entries, { dwbm, start: start / limit + book.firstPage, limit }, options),
  });
  const open = useFunc((data: StandingBookEntry) => navigate(card, { data }));
  return (
    <VirtualList
      {...list}
      renderItem={({ item, index }) => <EnergyTableRow columns={columns} item={item} index={index} onPress={open} />}
    />
  );
}

/** The standing book of a unit. */
export function EquipmentList<U extends Unit>({ unitChoice, ...area }: Area & { unitChoice: UnitChoice<U> }) {
  const [unit, , units] = unitChoice;
  return (
    <UnitPage unitChoice={unitChoice}>
      {units.items ? <Entries key={unit?.id} {...area} dwbm={unit?.id} /> : <AnalysisEmpty analysis={units} />}
    </UnitPage>
  );
}
