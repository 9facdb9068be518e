import dayjs from 'dayjs';
import { memo } from 'react';
import { ActivityIndicator, Text, useWindowDimensions, View } from 'react-native';

import { SafeAreaView } from '~/core/kit/SafeAreaView';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useAppSelector } from '~/core/store/hooks';

import { DeviceMeasureHistory } from './DeviceMeasureHistory';
import { useDeviceMeasureContext } from './DeviceMeasureProvider';
import { DeviceMeasureTabView } from './DeviceMeasureTabView';
import type { MeasureBlock } from './measureItem';
import { selectDeviceMeasureTime, selectDeviceMonitorRequesting, selectDeviceMonitorRequestSuccessTime } from './selectors';

const timeText = (label: string, time?: number) => (time ? `${label}：${dayjs(time).format('YYYY-MM-DD HH:mm:ss.SSS')}` : undefined);

/** How fresh the values are. */
function MeasureStateLine() {
  const theme = useTheme();
  const styles = useThemedStyles(detailStyles, []);
  const { deviceId, activeMeasureItem: item } = useDeviceMeasureContext();
  const isRequesting = useAppSelector(state => !!selectDeviceMonitorRequesting(state, deviceId));
  const measured = useAppSelector(state => item && selectDeviceMeasureTime(state, deviceId, item.key));
  const requested = useAppSelector(state => selectDeviceMonitorRequestSuccessTime(state, deviceId));
  return (
    <View style={styles.line}>
      {isRequesting && <ActivityIndicator size="small" color={theme.brand_primary} />}
      <Text style={styles.time}>{timeText('采集时间', measured) ?? timeText('请求时间', requested)}</Text>
    </View>
  );
}

/** A device's page under its provider: the blocks in tabs, the time of their values, and the active item's curve. */
export const DeviceMeasureDetail = memo(function DeviceMeasureDetail({ data }: { data: readonly MeasureBlock[] }) {
  const styles = useThemedStyles(detailStyles, []);
  const { width } = useWindowDimensions();
  return (
    <SafeAreaView style={styles.page}>
      <DeviceMeasureTabView
        data={data}
        indicatorPosition="none"
        lazyPreloadDistance={1}
        initialLayout={{ width, height: 287 }}
        style={styles.card}
      />
      <MeasureStateLine />
      <DeviceMeasureHistory style={styles.history} />
    </SafeAreaView>
  );
});

const detailStyles = styleFactory(theme => ({
  page: { flex: 1, paddingTop: theme.v_spacing_sm },
  card: { borderTopLeftRadius: 12, borderTopRightRadius: 12, backgroundColor: theme.fill_base },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: theme.h_spacing_sm,
    height: 40,
    paddingHorizontal: theme.h_spacing_lg,
    backgroundColor: theme.fill_base,
  },
  time: { fontSize: theme.font_size_caption_sm, color: theme.color_text_secondary },
  history: { marginTop: theme.v_spacing_sm },
}));
