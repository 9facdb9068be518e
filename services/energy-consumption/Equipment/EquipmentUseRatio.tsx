import { skipToken } from '@tanstack/react-query';

import { useAnalysis } from '~/core/analysis/useAnalysis';
import { CHART_PANEL_HEIGHT, ChartPanel } from '~/core/energy/ChartPanel';
import type { Columns } from '~/core/energy/EnergyTable';
import { AnalysisTable } from '~/core/energy/equipment/AnalysisTable';
import { UnitPage } from '~/core/energy/equipment/UnitPage';
import { useChartedRow } from '~/core/energy/useChartedRow';
import { notifyError } from '~/core/kit/errorNotice';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import { periodText } from '~/core/period/period';
import { usePeriod } from '~/core/period/usePeriod';

import { useFactory } from '../pickers/useFactory';
import { getUseRatios, type UseRatio } from './endpoints';
import { LoadCurve } from './LoadCurve';

const columns: Columns<UseRatio> = [
  ['单位', row => row.orgName],
  ['设备', row => row.equipmentName],
  ['额定功率', row => row.ratedPower],
  ['平均负荷', row => row.averageLoad],
  ['平均利用率', row => row.averageUseRatio],
];

function UseRatios() {
  const unitChoice = useFactory();
  const [factory, , factories] = unitChoice;
  const period = usePeriod();
  const query = factory && { dwbm: factory.id, dateType: period.kind, time: periodText(period) };
  const rows = useAnalysis(getUseRatios, query ?? skipToken, { waitsFor: [factories], keepsResult: true, onError: notifyError });
  const [chosen, choose] = useChartedRow(rows.data, ({ uuid }) => uuid, `${factory?.id} ${period.picks}`);

  return (
    <UnitPage unitChoice={unitChoice} period={period}>
      <AnalysisTable analysis={rows} columns={columns} clearance={chosen && CHART_PANEL_HEIGHT} onPress={choose} />
      {chosen && (
        <ChartPanel onClose={() => choose()}>
          <LoadCurve machine={chosen} period={period} />
        </ChartPanel>
      )}
    </UnitPage>
  );
}

export const EquipmentUseRatio = withAuthCheck(UseRatios, 'EquipmentUseRatio');
