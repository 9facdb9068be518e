import { Animated, View } from 'react-native';

import type { CommonTabBarProps } from '~/core/kit/CommonTabBar';
import type { TabRoute } from '~/core/kit/CommonTabView';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';

const TAB_WIDTH = 80;
/** Four signs of the chosen tab then leave a gap to the next one. */
const LARGEST = 1.1;

/** The titles of a tab view, in place of the header's own. */
export function HeaderTabBar({ navigationState: { routes, index: shown }, position, jumpTo }: CommonTabBarProps<TabRoute>) {
  const last = routes.length - 1;
  const translateX = position.interpolate({ inputRange: [0, last], outputRange: [0, last * TAB_WIDTH], extrapolate: 'clamp' });
  return (
    <View role="tablist" style={styles.bar}>
      {routes.map(({ key, title }, index) => {
        const scale = position.interpolate({ inputRange: [index - 1, index, index + 1], outputRange: [1, 1.15, 1], extrapolate: 'clamp' });
        return (
          <TouchableView
            key={key}
            role="tab"
            aria-selected={index === shown}
            feedback="opacity"
            onPress={() => jumpTo(key)}
            style={styles.tab}
          >
            <Animated.Text maxFontSizeMultiplier={LARGEST} style={[styles.title, { transform: [{ scale }] }]}>
              {title}
            </Animated.Text>
          </TouchableView>
        );
      })}
      <Animated.View style={[styles.indicator, { transform: [{ translateX }] }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', height: 32 },
  tab: { alignItems: 'center', justifyContent: 'center', width: TAB_WIDTH },
  title: { fontSize: 14, fontWeight: 'bold', color: 'white' },
  indicator: { position: 'absolute', bottom: 0, left: 0, width: TAB_WIDTH, height: 2, backgroundColor: 'white' },
});
