import { View, type ViewStyle } from 'react-native';
import { TabBar, TabBarIndicator, type Route, type TabBarProps } from 'react-native-tab-view';

import { StyleSheet } from './StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from './ThemeProvider';

export interface CommonTabBarProps<Tab extends Route> extends TabBarProps<Tab> {
  indicatorPosition?: 'bottom' | 'none';
  indicatorType?: 'line' | 'arrow';
  /** The line under the bar. */
  divider?: boolean;
}

const ARROW_WIDTH = 12;

/** The titles over a tab view; with `scrollEnabled` each is as wide as it needs. */
export function CommonTabBar<Tab extends Route>({
  indicatorPosition = 'bottom',
  indicatorType = 'line',
  divider = true,
  scrollEnabled = false,
  tabStyle,
  style,
  ...props
}: CommonTabBarProps<Tab>) {
  const theme = useTheme();
  const styles = useThemedStyles(barStyles, []);
  return (
    <TabBar
      activeColor={theme.brand_primary}
      inactiveColor={theme.color_text_base}
      renderIndicator={indicator => {
        if (indicatorPosition === 'none') return null;
        if (indicatorType === 'line') return <TabBarIndicator {...indicator} />;
        // The indicator is only moved to the middle of its tab where there are several.
        const alone = indicator.navigationState.routes.length === 1 && { marginStart: (indicator.getTabWidth(0) - ARROW_WIDTH) / 2 };
        return (
          <TabBarIndicator {...indicator} style={[indicator.style, styles.arrowBox, alone]}>
            <View style={styles.arrow} />
          </TabBarIndicator>
        );
      }}
      indicatorStyle={styles.line}
      {...props}
      scrollEnabled={scrollEnabled}
      tabStyle={StyleSheet.compose<ViewStyle>(scrollEnabled && styles.fitted, tabStyle)}
      style={StyleSheet.compose<ViewStyle>(styles.bar, divider && styles.divider, style)}
    />
  );
}

const barStyles = styleFactory(theme => ({
  bar: { backgroundColor: theme.fill_base, elevation: 0, boxShadow: 'none' },
  divider: { borderBottomWidth: StyleSheet.hairlineWidth, borderColor: theme.border_color_base },
  fitted: { width: 'auto', paddingHorizontal: theme.h_spacing_md },
  line: { backgroundColor: theme.brand_primary },
  arrowBox: { width: ARROW_WIDTH, height: 6, marginHorizontal: 'auto', backgroundColor: 'transparent' },
  arrow: {
    borderLeftWidth: 6,
    borderRightWidth: 6,
    borderBottomWidth: 6,
    borderLeftColor: 'transparent',
    borderRightColor: 'transparent',
    borderBottomColor: theme.brand_primary,
  },
}));
