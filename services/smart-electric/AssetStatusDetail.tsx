/*
 * Shows one asset's live measurements as pressable blocks, its remote commands and the history
 * curve of the chosen measurement. The detail request comes first; its lastUpdateDate then goes
 * into the history request, so a newer sample fetches the curve anew. Pressing a block only
 * changes the chosen tag, and with it the curve. Pull to refresh, the retry button and the resume
 * effect share one refresh that asks for both.
 */
import { skipToken } from '@tanstack/react-query';
import { useState } from 'react';
import { ScrollView, Text, View } from 'react-native';

import { darkText } from '~/core/kit/colors';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { Empty } from '~/core/kit/Empty';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { useResumeEffect } from '~/core/navigation/navigation';
import { withHandedParams } from '~/core/navigation/withHandedParams';
import { useRequest } from '~/core/query/useRequest';

import { AssetHistory } from './AssetHistory';
import { AssetOperation } from './AssetOperation';
import { queryAssetHistory, queryAssetStatusDetail, type FireAssetRtInfo } from './endpoints';
import { FireAssetStatusTags } from './FireAssetStatusTags';
import { StatusBlock } from './StatusBlock';

/**
 * Both requests repeat every 30 s. With a gcTime of 0 an unused result is dropped at once, so a
 * reopened page starts from loading and not from old readings.
 */
const LIVE = { refetchInterval: 30_000, gcTime: 0 };

type AssetStatusParams = FireAssetRtInfo & { subBuroNo?: string };

function Detail({ subBuroNo, assetId, assetName = '', classname, devType, sourceAddr }: AssetStatusParams) {
  const [chosen, choose] = useState(FireAssetStatusTags[0]);
  const { data: detail, error, isValidating, mutate } = useRequest(queryAssetStatusDetail, { assetId, subBuroNo }, LIVE);
  // Until the detail has arrived, skipToken holds the history request back, since there is no
  // sample date to key it by.
  const curve = detail ? { devId: assetId, measureTag: chosen.tag, asOf: detail.lastUpdateDate } : skipToken;
  const history = useRequest(queryAssetHistory, curve, LIVE);
  const refresh = () => void Promise.all([mutate(), history.mutate()]);
  useResumeEffect(refresh);

  // Only a missing detail gives way to this placeholder. When a later poll fails, the earlier
  // values stay on the page and the error goes to the refresh control.
  if (!detail) {
    const title = isValidating ? '加载中...' : '加载失败';
    return <Empty title={title} error={error} loading={isValidating} onRetry={refresh} />;
  }
  return (
    <ScrollView
      style={styles.page}
      refreshControl={
        <CustomRefreshControl loading={isValidating || history.isValidating} error={error ?? history.error} onRefresh={refresh} />
      }
    >
      <View style={styles.blocks}>
        {FireAssetStatusTags.map(item => (
          <View key={item.tag} style={styles.place}>
            <StatusBlock item={item} value={detail[`value${item.tag}`]} stateCode={detail[`state${item.tag}`]} onPress={choose} />
          </View>
        ))}
        <View style={styles.place}>
          <AssetOperation className={classname} devType={devType} devId={assetId} sourceAddr={sourceAddr} reload={() => void mutate()} />
        </View>
      </View>
      <View style={styles.curve}>
        <Text style={styles.title}>{`${assetName}-${chosen.name}-历史曲线`}</Text>
        <AssetHistory item={chosen} history={history} lastUpdateDate={detail.lastUpdateDate} />
      </View>
    </ScrollView>
  );
}

/** One press of its commands reaches the device. */
export const AssetStatusDetail = withHandedParams(Detail);

const GAP = 10;

const styles = StyleSheet.create({
  page: { backgroundColor: 'white' },
  blocks: { flexDirection: 'row', flexWrap: 'wrap', padding: GAP / 2 },
  place: { width: '33.33%', height: 75 + GAP, padding: GAP / 2 },
  curve: { gap: GAP, padding: GAP },
  title: { fontSize: 15, color: darkText, textAlign: 'center' },
});
