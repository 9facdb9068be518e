/*
 * Polls the run data of one device, lays them out in three columns and shows the curve of a tapped
 * cell in a sheet at the bottom. A tap sets the chosen item and opens the sheet; scrolling the
 * grid only closes the sheet, so the choice and its frame stay. The line above the grid tells the
 * time of collection, which follows the choice.
 */
import { skipToken } from '@tanstack/react-query';
import { memo, useCallback, useState } from 'react';
import { Platform, Text, View } from 'react-native';

import type { Id } from '~/core/api/replyParts';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { Empty } from '~/core/kit/Empty';
import { SafeAreaView } from '~/core/kit/SafeAreaView';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { VirtualList } from '~/core/list/VirtualList';
import { DeviceMeasureHistory } from '~/core/measure/DeviceMeasureHistory';
import type { MeasureItem } from '~/core/measure/measureItem';
import { POLLING_INTERVAL } from '~/core/measure/useQuietPolling';
import { useRequest } from '~/core/query/useRequest';

import { getRunData, type RunDatum } from '../endpoints';
import { HistoryPanel } from './HistoryPanel';

/**
 * Used for the list and for the row of a cell alike, so the colours stay in step with the rows.
 */
const COLUMNS = 3;
/**
 * One colour for each row, starting over after seven: the cell at index 22 is in row 7, and 7 % 7
 * = 0 gives it the first colour again.
 */
const rowColors = ['#4A9BE8', '#26A69A', '#E8913A', '#7E6FE0', '#5CA845', '#E06C75', '#5C7A99'];

/**
 * `cvalue` replaces `value` where `ischange` is "1". A value of 5 with the unit A reads "5 (A)"; a
 * missing value leaves an empty text, with the unit still added.
 */
const valueText = ({ ischange, cvalue, value, unit }: RunDatum) =>
  `${(ischange === '1' ? cvalue : value) ?? ''}${unit ? ` (${unit})` : ''}`;

interface CellProps {
  tag?: string | null;
  name: string;
  text: string;
  row: number;
  isChosen: boolean;
  onChoose: (item: MeasureItem) => void;
}

/**
 * Memoised so that a poll or a choice redraws only the cells that changed. This works because the
 * props are plain values and `onChoose` keeps its identity. Without a tag there is no curve to ask
 * for, so the cell is disabled.
 */
const Cell = memo(function Cell({ tag, name, text, row, isChosen, onChoose }: CellProps) {
  const styles = useThemedStyles(gridStyles, []);
  return (
    <TouchableView
      role="button"
      aria-selected={isChosen}
      disabled={!tag}
      onPress={() => tag && onChoose({ key: tag, name })}
      style={[styles.frame, isChosen && styles.chosen]}
    >
      <View style={[styles.cell, { backgroundColor: rowColors[row % rowColors.length] }]}>
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
        <Text style={styles.value}>{text}</Text>
      </View>
    </TouchableView>
  );
});

interface MonitorDeviceListProps {
  deviceId?: Id;
  /** A first device is still being looked for. */
  isSeeking: boolean;
}

/** The run data of a device as a grid; a tap on a cell brings up its curve. */
export function MonitorDeviceList({ deviceId, isSeeking }: MonitorDeviceListProps) {
  const styles = useThemedStyles(gridStyles, []);
  // Without a device the request is skipped. `reloadRunData` in the header's button addresses the
  // cached list by the same `{ sbid }`, so the two must keep the same shape.
  const { data, error, isValidating, mutate } = useRequest(getRunData, deviceId === undefined ? skipToken : { sbid: deviceId }, {
    refetchInterval: POLLING_INTERVAL,
  });
  const [chosen, setChosen] = useState<MeasureItem>();
  const [isExpanded, setExpanded] = useState(false);
  // Must stay the same function across renders, or every memoised cell would be drawn again.
  const choose = useCallback((item: MeasureItem) => {
    setChosen(item);
    setExpanded(true);
  }, []);
  const collapse = () => setExpanded(false);

  // With a choice this is the time of that tag's entry, and nothing if the data lack it. Without
  // one it is the first time that any entry has: of entries timed "", "08:00" and "08:05" the
  // second is taken.
  const time = data?.find(entry => (chosen ? entry.measuretag === chosen.key : entry.time))?.time;
  return (
    <SafeAreaView style={styles.page}>
      <View style={styles.clip}>
        <Text style={styles.time}>{time ? `采集时间：${time}` : null}</Text>
        <View style={styles.grid}>
          <VirtualList
            data={data}
            extraData={chosen}
            numColumns={COLUMNS}
            keyExtractor={({ measuretag }, index) => measuretag || String(index)}
            renderItem={({ item, index }) => (
              <Cell
                tag={item.measuretag}
                name={item.measurename ?? ''}
                text={valueText(item)}
                row={Math.floor(index / COLUMNS)}
                isChosen={!!chosen && item.measuretag === chosen.key}
                onChoose={choose}
              />
            )}
            onScrollBeginDrag={collapse}
            // A browser tells of no drag.
            onScroll={Platform.OS === 'web' ? collapse : undefined}
            refreshControl={<CustomRefreshControl loading={isValidating} error={error} onRefresh={mutate} />}
            ListEmptyComponent={<Empty text="没有数据" error={error} loading={isSeeking || isValidating} onRetry={mutate} />}
            ListFooterComponent={<View style={styles.footer} />}
          />
        </View>
        <HistoryPanel expanded={isExpanded} onToggle={() => setExpanded(!isExpanded)}>
          <DeviceMeasureHistory deviceId={deviceId} activeMeasureItem={chosen} />
        </HistoryPanel>
      </View>
    </SafeAreaView>
  );
}

/**
 * `clip` cuts off the part of the sheet that is pushed down. `frame` has its border even when
 * transparent, so choosing a cell does not shift the grid. The footer of 88 is higher than the
 * sheet's handle, which lets the last row scroll clear of it.
 */
const gridStyles = styleFactory(theme => ({
  page: { flex: 1, backgroundColor: theme.fill_base },
  clip: { flex: 1, overflow: 'hidden' },
  time: {
    height: 28,
    paddingHorizontal: theme.h_spacing_md,
    fontSize: theme.font_size_caption_sm,
    lineHeight: 28,
    textAlign: 'right',
    color: theme.color_text_secondary,
  },
  grid: { flex: 1, paddingHorizontal: theme.h_spacing_sm },
  frame: { flex: 1, padding: 2, borderWidth: 2, borderRadius: theme.radius_lg + 4, borderColor: 'transparent' },
  chosen: { borderColor: theme.brand_primary },
  cell: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 6, minHeight: 72, padding: 6, borderRadius: theme.radius_lg },
  name: { fontSize: theme.font_size_caption_sm, textAlign: 'center', color: theme.color_text_base_inverse },
  value: { fontSize: theme.font_size_base, fontWeight: 'bold', textAlign: 'center', color: theme.color_text_base_inverse },
  footer: { height: 88 },
}));
