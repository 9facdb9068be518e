import { useFonts } from 'expo-font';
import { useMemo, useRef, useState } from 'react';
import { Animated, Platform, ScrollView, useWindowDimensions } from 'react-native';

import { GradientDivider } from '~/core/kit/GradientDivider';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useDeviceMeasureContext } from '~/core/measure/DeviceMeasureProvider';
import { DeviceMeasureRefreshControl } from '~/core/measure/DeviceMeasureRefreshControl';
import { MonitorMeasurePhaseGroupList as pages, MonitorMeasureSectionConfig } from '~/core/measure/monitorMeasures';

import { DIGITAL_FONT, MeterScene } from './MeterScene';
import { MeterTabBar } from './MeterTabBar';

const titles = pages.map(({ name }) => name);

/** The three-phase quantities in large figures, a card for each. The cards lie in a scroll view: a pager would clip the neighbours. */
export function MeterDisplay() {
  useFonts({ [DIGITAL_FONT]: require('~/assets/fonts/DS-DIGIB.ttf') });
  const styles = useThemedStyles(displayStyles, []);
  const { deviceId } = useDeviceMeasureContext();
  const { width } = useWindowDimensions();
  const cards = useRef<ScrollView>(null);
  const [offset] = useState(() => new Animated.Value(0));
  const position = useMemo(() => Animated.divide(offset, width), [offset, width]);
  const follow = useMemo(
    () => Animated.event([{ nativeEvent: { contentOffset: { x: offset } } }], { useNativeDriver: Platform.OS !== 'web' }),
    [offset],
  );
  return (
    <ScrollView refreshControl={<DeviceMeasureRefreshControl />} style={styles.page}>
      <GradientDivider />
      <MeterTabBar titles={titles} position={position} onIndexPressed={index => cards.current?.scrollTo({ x: index * width })} />
      <GradientDivider />
      <Animated.ScrollView
        ref={cards}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={follow}
      >
        {pages.map(({ section }, index) => (
          <MeterScene
            key={section}
            devId={deviceId}
            items={MonitorMeasureSectionConfig[section].items}
            position={position}
            width={width}
            index={index}
          />
        ))}
      </Animated.ScrollView>
    </ScrollView>
  );
}

const displayStyles = styleFactory(theme => ({ page: { backgroundColor: theme.fill_base } }));
