import { useMemo } from 'react';

import { ECharts } from '~/core/chart/ECharts';
import { lineOption } from '~/core/chart/plotOption';
import { Empty } from '~/core/kit/Empty';
import { StyleSheet } from '~/core/kit/StyleSheet';
import type { RequestHandle } from '~/core/query/useRequest';

import type { HistoryPoint } from './endpoints';
import type { StatusTag } from './FireAssetStatusTags';

interface AssetHistoryProps {
  item: StatusTag;
  history: RequestHandle<HistoryPoint[]>;
  lastUpdateDate?: string;
}

export function AssetHistory({ item, history: { data: points, error, isValidating, mutate }, lastUpdateDate }: AssetHistoryProps) {
  const option = useMemo(
    () =>
      points?.length &&
      lineOption({
        categories: points.map(({ time }) => time),
        series: [{ name: item.name, values: points.map(({ value }) => value), color: '#2980B9' }],
        measure: item.unit,
      }),
    [points, item],
  );
  if (option) return <ECharts option={option} loading={isValidating} style={styles.chart} />;
  const text = lastUpdateDate ? `数据最后采集时间：${lastUpdateDate}` : '暂无数据';
  return <Empty text={text} error={error} loading={isValidating} onRetry={() => void mutate()} style={styles.chart} />;
}

const styles = StyleSheet.create({ chart: { flexGrow: 0, aspectRatio: 1.8 } });
