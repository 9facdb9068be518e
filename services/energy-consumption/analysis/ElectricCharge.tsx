import { skipToken } from '@tanstack/react-query';
import { Text } from 'react-native';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { AnalysisCover } from '~/core/analysis/AnalysisView';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { lineOption, stackedOption } from '~/core/chart/plotOption';
import { daytypeAndTime } from '~/core/energy/commonDateTypeConfig';
import { meanOf, sumOf } from '~/core/figure/arithmetic';
import { formatFigure } from '~/core/figure/formatFigure';
import { lightText } from '~/core/kit/colors';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import { PeriodBar } from '~/core/period/PeriodBar';
import { MONTH_OR_YEAR, usePeriod } from '~/core/period/usePeriod';

import { Block, Page } from '../layout';
import { DevicePicker, useDevice } from '../pickers/DevicePicker';
import { TARIFF_PERIODS } from '../tariffPeriods';
import { KEEPING } from './common';
import { getCharges, type Charge } from './endpoints';

const quantityOption = (charges: Charge[]) =>
  stackedOption({
    title: '电量',
    categories: charges.map(charge => charge.time),
    series: TARIFF_PERIODS.map((period, at) => ({
      ...period,
      values: charges.map(one => [one.data1, one.data2, one.data3, one.data4][at]),
    })),
    measure: { unit: 'kWh', title: 'kWh', exact: true },
  });

const moneyOption = (charges: Charge[]) =>
  lineOption({
    title: '电度电费',
    categories: charges.map(charge => charge.time),
    series: [{ name: '电度电费', values: charges.map(charge => charge.dddf), area: true }],
    measure: { unit: '元', title: '元', exact: true },
  });

function summaryOf(name = '', charges: Charge[] = []) {
  const write = (value: number | undefined, decimals: number) => formatFigure(value, { decimals, missing: '0' });
  const total = write(sumOf(charges.map(charge => charge.datatotal)), 0);
  const cost = write(sumOf(charges.map(charge => charge.dddf)), 0);
  // The plain mean of the prices, not the cost divided by the total.
  const price = write(meanOf(charges.map(charge => charge.pjdj)), 2);
  return `该${name}用能单元总电量为${total}kWh，总电度电费为${cost}元，平均电价为${price}元`;
}

function ChargeAnalysis() {
  const [device, setDevice, waitsFor] = useDevice();
  const period = usePeriod({ kinds: MONTH_OR_YEAR });
  const analysis = useAnalysis(getCharges, device ? { ...daytypeAndTime(period), sbid: device.id } : skipToken, { ...KEEPING, waitsFor });
  return (
    <Page>
      <Block last>
        <DevicePicker value={device} onValueChange={setDevice} />
        <PeriodBar period={period} />
        <AnalysisCover analysis={analysis} style={{ gap: 16, paddingTop: 8 }}>
          <AnalysisChart analysis={analysis} draw={quantityOption} height={200} covered={false} />
          <AnalysisChart analysis={analysis} draw={moneyOption} height={200} covered={false} />
          <Text style={{ fontSize: 13, lineHeight: 20, color: lightText }}>{summaryOf(device?.name, analysis.data)}</Text>
        </AnalysisCover>
      </Block>
    </Page>
  );
}

export const ElectricCharge = withAuthCheck(ChargeAnalysis, 'elecChargeAnalysis');
