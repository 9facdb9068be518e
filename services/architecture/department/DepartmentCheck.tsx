/*
 * Shows how a department kept to its electricity quota in a month or a year. Unit, department and
 * period form a shared query, which first brings the calendar of cells. One of these cells,
 * pressed or chosen by default, then gives the time for the load curve, so the curve can only be
 * asked for after the calendar. The indicator chart hangs on the shared query and the chosen
 * indicator, and does not wait for the cells.
 */
import { skipToken } from '@tanstack/react-query';
import { useState } from 'react';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { AnalysisEmpty } from '~/core/analysis/AnalysisView';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { barOption, lineOption } from '~/core/chart/plotOption';
import { daytypeAndTime } from '~/core/energy/commonDateTypeConfig';
import { primary } from '~/core/kit/colors';
import { Radio } from '~/core/kit/Radio';
import { appThemeOverrides } from '~/core/kit/theme';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import { PeriodBar } from '~/core/period/PeriodBar';
import { MONTH_OR_YEAR, usePeriod } from '~/core/period/usePeriod';
import { ListPicker } from '~/core/pick/ListPicker';
import { useLoadedChoice } from '~/core/pick/useListChoice';

import { compared, seriesOf } from '../charts';
import { INDICATORS, type Indicator } from '../indicators';
import { BarPage, layout, Title } from '../layout';
import { getDepartments } from '../pickers/endpoints';
import { FactoryPicker } from '../pickers/FactoryPicker';
import { useFactory } from '../pickers/useFactory';
import { DateTable, isAssessed } from './DateTable';
import { getIndicators, getLoadPoints, getQuotaCells, type IndicatorPoint, type LoadPoint, type QuotaCell } from './endpoints';

/** Departments are assessed by their electricity alone. */
const ASSESSED = INDICATORS.slice(0, 2);

/**
 * The quota is drawn with straight segments over the filled area of the actual use.
 */
const loadOption = (points: LoadPoint[]) =>
  lineOption({
    ...compared('kWh'),
    categories: points.map(point => point.date),
    series: [
      { name: '能耗', values: points.map(point => point.cur), color: primary, area: true },
      { name: '定额', values: points.map(point => point.bz), color: appThemeOverrides.brand_destructive, straight: true },
    ],
  });

const indicatorOption = (points: IndicatorPoint[], { name, unit }: Indicator) =>
  barOption({
    ...compared(unit),
    categories: points.map(point => point.time),
    series: seriesOf(points, { [name]: 'zbz', 企业标准: 'qybz', 历史最优: 'best' }),
  });

function Check() {
  const [unit, , units] = useFactory();
  // Departments are looked up by the unit's subburo, so a unit without one gets no list, and
  // nothing further is asked.
  const department = useLoadedChoice(getDepartments, unit?.subburo ? { subburo: unit.subburo } : skipToken);
  const period = usePeriod({ kinds: MONTH_OR_YEAR });
  const [indicator, setIndicator] = useState<Indicator>(INDICATORS[0]);
  // Not cleared when the period or the department changes; the lookup of the cell below makes that
  // needless.
  const [pressed, setPressed] = useState<QuotaCell>();

  // Stays undefined until both a unit and a department are known, which holds back all three
  // requests below.
  const query = unit && department.value && { sbid: unit.id, deptid: department.value.id, ...daytypeAndTime(period) };
  const lists = [units, department];
  const cells = useAnalysis(getQuotaCells, query ?? skipToken, { waitsFor: lists });
  // The pressed cell counts only while it is one of the cells now loaded. After a change of month
  // it is no longer found, and the last assessed cell takes over: with verdicts up to the 18th,
  // that is the 18th. If no cell has a verdict, there is none.
  const cell = cells.data?.find(one => one === pressed) ?? cells.data?.findLast(isAssessed);
  // time stands after the spread so that the cell's date replaces the period's own. The daytype is
  // kept, so the 12th is sent as month with 2026-03-12. The loading of the cells is passed on too,
  // since no cell is known before they arrive.
  const curve = useAnalysis(getLoadPoints, query && cell ? { ...query, time: cell.date } : skipToken, {
    waitsFor: [...lists, { loading: cells.loading }],
  });
  // Built from the query and not from the cell, so pressing another day does not ask for the
  // indicators again.
  const indicators = useAnalysis(getIndicators, query ? { ...query, zbtype: indicator.zbtype } : skipToken, { waitsFor: lists });

  return (
    <BarPage
      bar={
        <>
          <FactoryPicker style={layout.fill} />
          <ListPicker {...department} word="部门" numberOfLines={1} style={{ width: 120 }} />
        </>
      }
    >
      <PeriodBar period={period} />
      {cells.data ? (
        <DateTable data={cells.data} dateType={period.kind} currentCell={cell} onCellPress={setPressed} />
      ) : (
        <AnalysisEmpty analysis={cells} style={{ height: 200, flexGrow: 0 }} />
      )}
      <AnalysisChart analysis={curve} draw={loadOption} height={160} />
      <Title text="能耗指标">
        <Radio.Group value={indicator} onValueChange={setIndicator} style={{ flexShrink: 1 }}>
          {ASSESSED.map(one => (
            <Radio key={one.zbtype} value={one} label={one.name} />
          ))}
        </Radio.Group>
      </Title>
      <AnalysisChart analysis={indicators} draw={indicatorOption} given={indicator} height={160} />
    </BarPage>
  );
}

export const DepartmentCheck = withAuthCheck(Check, 'architectureDepartmentCheck');
