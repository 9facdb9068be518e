import { Slot } from 'expo-router';
import type { ReactNode } from 'react';
import { View } from 'react-native';

import { topTabsLayout, type TopTabBarProps } from '~/core/navigation/layouts';
import { BoundaryWithQueryErrorReset } from '~/core/ui/Boundary';

import { BinaryTabBar } from './controls/BinaryTabBar';
import { useViewer } from './useViewer';

const tabBar = ({ state: { routes, index }, descriptors, navigation }: TopTabBarProps) => (
  <BinaryTabBar
    tabs={routes.map(({ key }) => ({ title: descriptors[key]?.options.title ?? '' }))}
    index={index}
    onIndexChange={next => routes[next] && navigation.navigate(routes[next].name, routes[next].params)}
  />
);

/** An operator's two tabs, by route name. Their screens let the bar's tail shine through. */
export const operatorTabs = (titles: Record<string, string>) =>
  topTabsLayout(titles, { hidden: ['index'], tabBar, sceneStyle: { backgroundColor: 'transparent' } });

const Chosen = ({ children }: { children: ReactNode }) => (useViewer() === 'user' ? <Slot /> : children);

/** A customer gets the route `index` alone, an operator the children. */
export const ViewerLayout = ({ children }: { children: ReactNode }) => (
  <View className="flex-1 bg-muted">
    <BoundaryWithQueryErrorReset>
      <Chosen>{children}</Chosen>
    </BoundaryWithQueryErrorReset>
  </View>
);
