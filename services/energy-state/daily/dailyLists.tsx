import { skipToken } from '@tanstack/react-query';
import { Text } from 'react-native';

import { formatFigure, roundFigure } from '~/core/figure/formatFigure';
import { accent } from '~/core/kit/colors';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TableList, type TableColumn } from '~/core/kit/TableList';
import { useNavigationParam } from '~/core/navigation/navigation';
import { usePagingListSWR } from '~/core/paging/usePagingSWR';

import { powerFactorOf } from '../state/powerFactorOf';
import { getDays, type Day } from './endpoints';

const SHOWN = { maxDecimals: 2 };

const numberFormat = (value: unknown) => formatFigure(value, SHOWN);

const figure = (title: string, field: keyof Day): TableColumn<Day> => ({ title, dataExtractor: day => numberFormat(day[field]) });

/** Of the energies as they are shown. A day without active energy has none. */
const powerFactorText = ({ allEpower, varhEpower }: Day) =>
  numberFormat(powerFactorOf(roundFigure(allEpower, SHOWN), roundFigure(varhEpower, SHOWN)) || undefined);

/** An organisation's days, the date followed by these columns. */
function createElectricityCharge(...figures: TableColumn<Day>[]) {
  const columns = [{ title: '日期', dataIndex: 'statisticDate' }, ...figures];
  return function ElectricityCharge() {
    const subburoNo = useNavigationParam('orgNo');
    const orgName = useNavigationParam('orgName') ?? '';
    const [list] = usePagingListSWR(
      getDays,
      ({ start, limit }) => (subburoNo ? { subburoNo, start, limit, startDate: null, endDate: null } : skipToken),
      { emptyText: '暂无数据' },
    );
    return (
      <>
        <Text style={styles.band}>{`${orgName}电量情况`}</Text>
        <TableList {...list} columns={columns} keyExtractor={({ statisticDate }) => statisticDate} />
      </>
    );
  };
}

export const ElectricBillDailyList = createElectricityCharge(
  figure('电量(kWh)', 'allEpower'),
  figure('电费(元)', 'dddf'),
  figure('平均电价(元/kWh)', 'avgPrice'),
);

export const ElectricityDailyList = createElectricityCharge(
  figure('正向有功电量(kWh)', 'allEpower'),
  figure('正向无功电量(kvarh)', 'varhEpower'),
  { title: '功率因数', dataExtractor: powerFactorText },
);

const styles = StyleSheet.create({
  band: { marginBottom: 8, padding: 10, fontSize: 15, color: 'white', textAlign: 'center', backgroundColor: `${accent}B3` },
});
