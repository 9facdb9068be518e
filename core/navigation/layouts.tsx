import { Stack } from 'expo-router';
import { type BottomTabNavigationOptions, Tabs } from 'expo-router/js-tabs';
import { type MaterialTopTabNavigationOptions, TopTabs } from 'expo-router/js-top-tabs';
import type { NativeStackNavigationOptions } from 'expo-router/native-stack';
import type { ParamListBase, RouteProp } from 'expo-router/react-navigation';
import type { ReactNode } from 'react';
import { initialWindowMetrics } from 'react-native-safe-area-context';
import { ownSwipes } from '~/core/device/ownSwipes';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { appThemeOverrides } from '~/core/kit/theme';
import { BackButton, backButtonIfAny, defaultSolidHeaderStackOptions, solidHeader } from './headers';

/** The screens of a layout in their order: route name and title, or route name and options. */
type Screens<Options> = Readonly<Record<string, string | Options>>;
type ScreenOf<Options> = (props: { name: string; options: Options }) => ReactNode;

const screensOf = <Options,>(Screen: ScreenOf<Options | { title: string }>, screens: Screens<Options>) =>
  Object.entries(screens).map(([name, entry]) => (
    <Screen key={name} name={name} options={typeof entry === 'string' ? { title: entry } : (entry as Options)} />
  ));

interface ScreenArgs {
  route: RouteProp<ParamListBase>;
  navigation: { canGoBack(): boolean };
}

/** Whoever opens a screen may name it; its own title and the table's come first. */
function stackOptions({ route, navigation }: ScreenArgs): NativeStackNavigationOptions {
  const title = (route.params as { title?: unknown } | undefined)?.title;
  return {
    ...defaultSolidHeaderStackOptions,
    title: typeof title === 'string' ? title : '',
    ...(!navigation.canGoBack() && { headerLeft: BackButton }),
  };
}

/** A stack under the solid header. Screens that the table leaves out join it with an empty title. */
export const stackLayout = (screens: Screens<NativeStackNavigationOptions>, options?: NativeStackNavigationOptions) =>
  function StackLayout() {
    return <Stack screenOptions={args => ({ ...stackOptions(args), ...options })}>{screensOf(Stack.Screen, screens)}</Stack>;
  };

const bottomTabOptions: BottomTabNavigationOptions = {
  ...solidHeader,
  headerLeft: backButtonIfAny,
  headerTitleAlign: 'center',
  tabBarActiveTintColor: appThemeOverrides.brand_primary,
  // Chinese letters are taller than the room that the bar leaves them.
  tabBarIconStyle: { height: 25 },
  tabBarLabelStyle: { fontSize: 11, lineHeight: 14 },
};

type BottomTabOptions = BottomTabNavigationOptions & { href?: null };
type BackBehavior = 'none' | 'firstRoute';

/** Tabs below; the back key leaves them, unless it leads to the first one. A tab with `href: null` has no button. */
export const bottomTabsLayout = (
  tabs: Screens<BottomTabOptions>,
  { backBehavior = 'none', ...options }: BottomTabNavigationOptions & { backBehavior?: BackBehavior } = {},
) =>
  function BottomTabsLayout() {
    return (
      <Tabs backBehavior={backBehavior} screenOptions={{ ...bottomTabOptions, ...options }}>
        {screensOf(Tabs.Screen, tabs)}
      </Tabs>
    );
  };

/** A tab with its title and the name of its icon. */
export const tab = (title: string, icon: string, options?: BottomTabOptions): BottomTabOptions => ({
  title,
  tabBarIcon: ({ color, size }) => <LegacyIonicons name={icon} color={color} size={size} />,
  ...options,
});

const topTabOptions: MaterialTopTabNavigationOptions = {
  tabBarActiveTintColor: appThemeOverrides.brand_primary,
  tabBarInactiveTintColor: appThemeOverrides.color_text_base,
  tabBarIndicatorStyle: { backgroundColor: appThemeOverrides.brand_primary },
};

/** For more tabs than fit: each as wide as its label. */
export const scrollingTabs: MaterialTopTabNavigationOptions = {
  tabBarScrollEnabled: true,
  tabBarItemStyle: { width: 'auto', paddingHorizontal: 12 },
};

/** First-level tabs, on a band in the header's colour that reaches under the status bar. */
export const primaryTabScreenOptions: MaterialTopTabNavigationOptions = {
  tabBarStyle: { backgroundColor: appThemeOverrides.color_navigation_header, paddingTop: initialWindowMetrics?.insets.top },
  tabBarActiveTintColor: 'white',
  tabBarInactiveTintColor: 'rgba(255, 255, 255, 0.65)',
  tabBarIndicatorStyle: { backgroundColor: 'white' },
};

/** Tabs on top, to swipe between; the back key leaves them. Routes under `hidden` are not among them. */
export const topTabsLayout = (
  tabs: Screens<MaterialTopTabNavigationOptions>,
  { hidden = [], ...options }: MaterialTopTabNavigationOptions & { hidden?: string[] } = {},
) =>
  function TopTabsLayout() {
    return (
      <TopTabs backBehavior="none" pagerStyle={ownSwipes} screenOptions={{ ...topTabOptions, ...options }}>
        {screensOf(TopTabs.Screen, tabs)}
        <TopTabs.Protected guard={false}>{hidden.map(name => <TopTabs.Screen key={name} name={name} />)}</TopTabs.Protected>
      </TopTabs>
    );
  };
