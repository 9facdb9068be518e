/*
 * Shows several rankings as pages to swipe through, with a row of dots for the page in view. Each
 * page scales its bars to its own largest value, so bars on different pages cannot be compared by
 * length. The pager needs a fixed height, which is worked out from the longest ranking so that no
 * page is cut off.
 */
import { useState } from 'react';
import { Text, useWindowDimensions, View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { CommonTabView } from '~/core/kit/CommonTabView';
import { Empty } from '~/core/kit/Empty';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import { Card } from '../Card';
import { colorOfPlace } from '../colorOfPlace';

export interface Ranked {
  name: string;
  value: number;
}

interface RankingPage {
  key: string;
  title: string;
  /**
   * Expected in ranked order: the number and the colour come from the position, not from the
   * value.
   */
  data: readonly Ranked[];
  onPressMore: () => void;
}

const PLACE_COLORS = ['#E64545FF', '#E68945FF', '#E6BD45FF', '#6DCC3DFF', '#4580E6FF'];
const LONGEST_BAR = 240;
const HEADER_HEIGHT = 44;
/**
 * Has to hold a line for the name and a line for the bar, each 20 high, at normal text size. The
 * height of the pager counts on it.
 */
const ENTRY_HEIGHT = 44;
/** The room that "暂无数据" takes, in entries. */
const FEWEST_ENTRIES = 2;

function Page({ title, data, onPressMore }: Omit<RankingPage, 'key'>) {
  const styles = useThemedStyles(rankingStyles, []);
  // For an empty ranking this is -Infinity, which does no harm since no bar is drawn then. With a
  // largest value of 60, a value of 30 gets a bar of 240 * 30 / 60 = 120. A value of 0 gets no
  // bar, which also avoids 0 / 0 when all are 0.
  const most = Math.max(...data.map(({ value }) => value));
  return (
    <View style={styles.page}>
      <View style={styles.header}>
        <Text style={styles.title}>{title}</Text>
        <Button type="clear" size="small" title="更多" onPress={onPressMore} />
      </View>
      {!data.length && <Empty text="暂无数据" style={styles.empty} />}
      {data.map(({ name, value }, at) => {
        const color = colorOfPlace(PLACE_COLORS, at);
        return (
          <View key={at} style={styles.entry}>
            <Text numberOfLines={1} style={styles.text}>
              <Text style={{ color }}>{`${at + 1}.`}</Text> {name}
            </Text>
            <View style={styles.barLine}>
              {value > 0 && <View style={[styles.bar, { width: (LONGEST_BAR * value) / most, backgroundColor: color }]} />}
              <Text style={[styles.text, { color }]}>{value}</Text>
            </View>
          </View>
        );
      })}
    </View>
  );
}

/** A card with rankings as bars, one to a page. */
export function DistributionRanking({ title = '分布排名', data }: { title?: string; data: readonly RankingPage[] }) {
  const styles = useThemedStyles(rankingStyles, []);
  // Shared by the pager, which sets it on a swipe, and the dots, which read it.
  const [index, setIndex] = useState(0);
  // A pager takes no height from its pages.
  const { fontScale } = useWindowDimensions();
  // Five entries at normal text size give 44 + 44 * 5 = 264, and 44 + 44 * 1.5 * 5 = 374 at a font
  // scale of 1.5. Smaller text does not shrink the room, as entries keep their minimum height.
  const height = HEADER_HEIGHT + ENTRY_HEIGHT * Math.max(fontScale, 1) * Math.max(FEWEST_ENTRIES, ...data.map(page => page.data.length));
  return (
    <Card title={title}>
      <View style={{ height }}>
        <CommonTabView
          routes={data}
          index={index}
          onIndexChange={setIndex}
          lazy={false}
          tabBarPosition="none"
          renderScene={({ route: { key: _, ...page } }) => <Page {...page} />}
        />
      </View>
      <View style={styles.dots}>
        {data.map(({ key }, at) => (
          <View key={key} style={[styles.dot, at === index && styles.currentDot]} />
        ))}
      </View>
    </Card>
  );
}

const rankingStyles = styleFactory(theme => ({
  page: { flex: 1 },
  header: { height: HEADER_HEIGHT, flexDirection: 'row', alignItems: 'center', paddingStart: theme.h_spacing_md },
  title: { flex: 1, fontSize: theme.font_size_base, color: theme.color_text_caption },
  empty: { minHeight: 0 },
  entry: { minHeight: ENTRY_HEIGHT, paddingHorizontal: theme.h_spacing_md },
  text: { fontSize: theme.font_size_base, lineHeight: 20, color: theme.color_text_base },
  barLine: { flexDirection: 'row', alignItems: 'center', gap: theme.h_spacing_sm },
  bar: { height: 8, borderRadius: 4 },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: theme.h_spacing_sm, paddingVertical: theme.v_spacing_md },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: theme.fill_body },
  currentDot: { backgroundColor: theme.brand_primary },
}));
