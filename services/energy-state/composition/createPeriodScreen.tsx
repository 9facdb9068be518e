import { skipToken } from '@tanstack/react-query';
import { useState, type ComponentType } from 'react';

import { useAnalysis } from '~/core/analysis/useAnalysis';
import { ScrollView } from '~/core/chart/ScrollView';
import { Empty } from '~/core/kit/Empty';
import { useTheme } from '~/core/kit/ThemeProvider';
import { useNavigationParam } from '~/core/navigation/navigation';
import { useAppDispatch } from '~/core/store/hooks';

import { loadOrgEnergyStateRange } from '../state/actions';
import type { EnergyStateRange } from '../state/periodDates';
import type { EnergyPeriodRecord } from '../state/records';
import { useOrgEnergy } from '../useOrgEnergy';
import { DateLimitSegment } from './DateLimitSegment';

type Period = { label: string; value: EnergyStateRange };

interface Settings {
  periods: readonly [Period, ...Period[]];
  view: ComponentType<{ record: EnergyPeriodRecord }>;
}

/** A screen that loads all its periods when it opens, and then shows one at a time. */
export const createPeriodScreen = ({ periods, view: Composition }: Settings) =>
  function PeriodScreen() {
    const dispatch = useAppDispatch();
    const backgroundColor = useTheme().fill_base;
    const orgNo = useNavigationParam('orgNo');
    const [range, setRange] = useState(periods[0].value);
    const record = useOrgEnergy(orgNo, range);
    const { data, loading, retry } = useAnalysis(
      {
        name: `energy-periods ${periods.map(({ value }) => value)}`,
        load: (org: string) => Promise.all(periods.map(({ value }) => dispatch(loadOrgEnergyStateRange(org, value)))),
      },
      orgNo || skipToken,
    );

    if (!orgNo) return <Empty text="没有数据" />;
    if (!data || !record) return loading ? <Empty title="加载中..." /> : <Empty title="加载失败" text="点击重新加载" onPress={retry} />;
    return (
      <ScrollView style={{ backgroundColor }}>
        <Composition record={record} />
        <DateLimitSegment items={periods} selectedValue={range} onValueChange={setRange} />
      </ScrollView>
    );
  };
