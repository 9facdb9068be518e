import type { ReactNode } from 'react';
import { Image, ScrollView, type ImageSourcePropType } from 'react-native';

import type { Analysis } from '~/core/analysis/useAnalysis';
import { Empty } from '~/core/kit/Empty';
import { StyleSheet } from '~/core/kit/StyleSheet';

export interface DevicePageProps {
  /** Of the station; without it the service takes the user's own. */
  id?: string;
  picture: ImageSourcePropType;
  backgroundColor?: string;
}

/** A tab of a station's devices, under its picture. */
export const DevicePage = ({ picture, backgroundColor, children }: Omit<DevicePageProps, 'id'> & { children: ReactNode }) => (
  <ScrollView style={{ backgroundColor }} contentContainerStyle={styles.page}>
    <Image source={picture} style={styles.picture} />
    {children}
  </ScrollView>
);

export const NothingLoaded = ({ load: { loading, failed, retry } }: { load: Analysis<unknown> }) => (
  <Empty title={failed ? '加载失败' : loading ? '加载中...' : '无数据'} retry={!loading} onRetry={retry} style={styles.empty} />
);

const styles = StyleSheet.create({
  page: { flexGrow: 1, paddingBottom: 12 },
  picture: { width: 77, height: 74, alignSelf: 'center', marginVertical: 20 },
  empty: { backgroundColor: 'transparent' },
});
