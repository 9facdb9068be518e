import { skipToken } from '@tanstack/react-query';
import { Fragment, useMemo } from 'react';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { AnalysisCover } from '~/core/analysis/AnalysisView';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { commonDateTypeConfig } from '~/core/energy/commonDateTypeConfig';
import { useThunkSource } from '~/core/energy/useThunkSource';
import { PeriodBar } from '~/core/period/PeriodBar';
import { usePeriod } from '~/core/period/usePeriod';
import { ListPicker } from '~/core/pick/ListPicker';
import { useLoadedChoice } from '~/core/pick/useListChoice';
import { useAppSelector } from '~/core/store/hooks';

import { Block, BlockTitle, Page } from '../layout';
import { DevicePicker, useDevice } from '../pickers/DevicePicker';
import { ElecMonitorSelector, loadElecMonitor, type PageType } from '../state/elecMonitor';
import { getWaterOrGasKinds } from './endpoints';
import { monitorPages } from './monitorPages';

function Monitor({ pageType }: { pageType: PageType }) {
  const { kinds, charts } = monitorPages[pageType];
  const [device, setDevice, lists] = useDevice();
  const kind = useLoadedChoice(getWaterOrGasKinds, kinds ? { type: kinds } : skipToken);
  const period = usePeriod();
  const dateType = commonDateTypeConfig.commonDateTypes[period.kind];
  const { code: eneType, dataUnit } = kind.value ?? {};

  const shown = { pageType, dateType, date: period.start };
  const query = device && (!kinds || eneType) ? { ...shown, elementId: device.id, eneType } : skipToken;
  const load = useAnalysis(useThunkSource(loadElecMonitor), query, { waitsFor: [...lists, kind] });
  const held = useAppSelector(state => ElecMonitorSelector.data(state, { ...shown, id: device?.id }));
  // The curve of another kind only bridges the wait for the chosen one.
  const data = held?.eneType === eneType || load.loading ? held : undefined;
  const curves = { ...load, data, failed: load.failed && !data };
  const given = useMemo(() => ({ dateType, dataUnit }), [dateType, dataUnit]);

  return (
    <Page>
      <Block last>
        <DevicePicker value={device} onValueChange={setDevice} />
        {kinds && <ListPicker {...kind} placeHolder="请选择" />}
        <PeriodBar period={period} />
        <AnalysisCover analysis={curves} style={{ gap: 8, paddingTop: 4 }}>
          {charts.map(({ title, draw }) => (
            <Fragment key={title}>
              {data && <BlockTitle title={title} />}
              <AnalysisChart analysis={curves} draw={draw} given={given} height={260} covered={false} />
            </Fragment>
          ))}
        </AnalysisCover>
      </Block>
    </Page>
  );
}

export const ElecMonitor = () => <Monitor pageType="ElecMonitor" />;
export const WaterMonitor = () => <Monitor pageType="WaterMonitor" />;
export const GasMonitor = () => <Monitor pageType="GasMonitor" />;
