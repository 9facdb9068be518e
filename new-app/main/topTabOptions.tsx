import type { MaterialTopTabNavigationOptions } from 'expo-router/js-top-tabs';
import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { initialWindowMetrics } from 'react-native-safe-area-context';
import { TabBarIndicator } from 'react-native-tab-view';

import { appThemeOverrides } from '~/core/kit/theme';
import { scrollingTabs } from '~/core/navigation/layouts';
import { cn } from '~/core/ui/cn';
import { Text } from '~/core/ui/Text';

interface LabelLooks {
  chosen: string;
  others: string;
  /** Where the smaller label stands in the room of the larger one. */
  place: string;
}

/** A label that grows when its tab is chosen. An unseen copy in the larger size keeps the tabs from moving. */
const growingLabel = ({ chosen, others, place }: LabelLooks): MaterialTopTabNavigationOptions['tabBarLabel'] =>
  function TabLabel({ focused, children }) {
    return (
      <View>
        <Text aria-hidden className={cn(chosen, 'opacity-0')}>
          {children}
        </Text>
        <View className={cn('absolute inset-0 items-center', place)}>
          <Text className={focused ? chosen : others}>{children}</Text>
        </View>
      </View>
    );
  };

type IndicatorProps = ComponentProps<typeof TabBarIndicator>;

const flat = { elevation: 0, boxShadow: 'none' };

const tabOptions = (indicatorColor: string): MaterialTopTabNavigationOptions => ({
  ...scrollingTabs,
  tabBarIndicator: ({ state, ...indicator }) =>
    state.routes.length > 1 ? <TabBarIndicator {...(indicator as IndicatorProps)} navigationState={state} /> : null,
  tabBarIndicatorStyle: {
    bottom: 4,
    width: 24,
    height: 4,
    marginHorizontal: 'auto',
    borderRadius: 2,
    backgroundColor: indicatorColor,
  },
  sceneStyle: { backgroundColor: 'transparent' },
});

/** First-level tabs, on a band in the header's colour that reaches under the status bar. */
export const primaryTabScreenOptions: MaterialTopTabNavigationOptions = {
  ...tabOptions('white'),
  tabBarStyle: { ...flat, paddingTop: initialWindowMetrics?.insets.top, backgroundColor: appThemeOverrides.color_navigation_header },
  tabBarLabel: growingLabel({
    chosen: 'text-[18px] font-medium text-white',
    others: 'text-sm text-white/65',
    place: 'justify-end',
  }),
};

/** Second-level tabs, on the ground of the page. */
export const secondaryTabScreenOptions: MaterialTopTabNavigationOptions = {
  ...tabOptions(appThemeOverrides.brand_primary),
  tabBarStyle: { ...flat, backgroundColor: 'transparent' },
  tabBarLabel: growingLabel({
    chosen: 'text-lg font-medium text-primary',
    others: 'text-base text-muted-foreground',
    place: 'justify-center',
  }),
};
