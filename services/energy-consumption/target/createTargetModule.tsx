import { skipToken } from '@tanstack/react-query';
import { useState } from 'react';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { call } from '~/core/api/call';
import { barOption } from '~/core/chart/plotOption';
import { daytypeAndTime } from '~/core/energy/commonDateTypeConfig';
import type { AnalysisObject } from '~/core/energy/ModelTreePicker';
import { Messager } from '~/core/kit/Messager';
import { PeriodBar } from '~/core/period/PeriodBar';
import { MONTH_OR_YEAR, usePeriod } from '~/core/period/usePeriod';
import type { Loader } from '~/core/query/useRequest';

import { Block, Page } from '../layout';
import { DevicePicker, useDevice } from '../pickers/DevicePicker';
import { ElementPicker } from './ElementPicker';
import { indicatorRow, type Indicator, type IndicatorQuery } from './endpoints';
import { TARGET_COLORS } from './targetColors';

interface TargetConfig {
  domain: string;
  name: string;
  invokemethod: string;
  /** What can be picked: a node of the device tree, any element, or only a product. */
  elementType: 'device' | 'element' | 'product';
  /** What the use is divided by; the reply names it unless given. */
  per?: string;
  /** Said of an object that has no such figure. */
  notApplicable?: string;
}

const NOT_APPLICABLE = '-2';

const useElement = () => [...useState<AnalysisObject>(), []] as const;

/** The screen of one indicator of energy intensity, with its three reference values. */
export function createTargetModule({ domain, name, invokemethod, elementType, per, notApplicable }: TargetConfig) {
  const isDevice = elementType === 'device';
  const useObject = isDevice ? useDevice : useElement;
  const row = indicatorRow(invokemethod);
  const settings = { keepsResult: true, onError: () => void Messager.error(`查询能耗指标【${name}】数据异常`) };

  const source: Loader<IndicatorQuery, Indicator | undefined> = {
    name: domain,
    async load(query, options) {
      const reply = await call(row, query, options);
      if (!notApplicable || reply.status !== NOT_APPLICABLE) return reply;
      Messager.error(notApplicable);
      return undefined;
    },
  };

  function draw(reply: Indicator) {
    const [reasonable, advanced] = isDevice ? [reply.qyzbs, reply.hyzbs] : [reply.qyzb, reply.hyzb];
    const lines = Object.entries({ 历史最优: reply.lszy, 合理值: reasonable, 先进值: advanced }).map(
      ([line, value]) => ({ name: line, values: value === '' ? 0 : value, kind: 'line', dashed: true }) as const,
    );
    return barOption({
      categories: reply.cats,
      series: [{ name: `${name}能耗`, values: reply.datas }, ...lines],
      measure: { title: `kWh/${per ?? reply.unit}`, exact: true },
      colors: TARGET_COLORS,
      legend: 'right',
      straight: true,
    });
  }

  function TargetChartScreen() {
    const [object, setObject, waitsFor] = useObject();
    const period = usePeriod({ kinds: MONTH_OR_YEAR });
    const query = object && { ...daytypeAndTime(period), [isDevice ? 'sbid' : 'cpid']: object.id, classname: object.className };
    const indicator = useAnalysis(source, query ?? skipToken, { ...settings, waitsFor });
    const picker = { value: object, onValueChange: setObject };
    return (
      <Page>
        <Block last>
          {isDevice ? <DevicePicker {...picker} /> : <ElementPicker {...picker} strict={elementType === 'product'} />}
          <PeriodBar period={period} dateWidth={120} />
          <AnalysisChart analysis={indicator} draw={draw} height={260} style={{ marginTop: 8 }} />
        </Block>
      </Page>
    );
  }

  return { TargetChartScreen };
}
