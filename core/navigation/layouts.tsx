import { Stack } from 'expo-router';
import { type BottomTabNavigationOptions, Tabs } from 'expo-router/js-tabs';
import { type MaterialTopTabNavigationOptions, TopTabs } from 'expo-router/js-top-tabs';
import type { NativeStackNavigationOptions } from 'expo-router/native-stack';
import type { ParamListBase, RouteProp } from 'expo-router/react-navigation';
import type { ComponentProps, ReactNode } from 'react';
import { Dimensions, Image, type ColorValue, type ImageSourcePropType } from 'react-native';

import { ownSwipes } from '~/core/device/ownSwipes';
import { pagerFrame } from '~/core/device/pagerFrame';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { appThemeOverrides } from '~/core/kit/theme';

import { backButtonIfAny, defaultSolidHeaderStackOptions, solidHeader, stackBackButton } from './headers';

interface ScreenArgs {
  route: RouteProp<ParamListBase>;
}

/** The screens of a layout in their order: by route name the title, or options, or what makes them of the route. */
type Screens<Options> = Readonly<Record<string, string | Options | ((args: ScreenArgs) => Options)>>;
type ScreenOf<Options> = (props: { name: string; options: Options | ((args: ScreenArgs) => Options); initialParams?: object }) => ReactNode;

const screensOf = <Options,>(Screen: ScreenOf<Options | { title: string }>, screens: Screens<Options>, initialParams?: object) =>
  Object.entries(screens).map(([name, entry]) => (
    <Screen
      key={name}
      name={name}
      options={typeof entry === 'string' ? { title: entry } : (entry as Options)}
      initialParams={initialParams}
    />
  ));

/** Takes the title from a text parameter of the route. */
export const titleFrom =
  (parameter: string) =>
  ({ route }: ScreenArgs) => {
    const title = (route.params as Record<string, unknown> | undefined)?.[parameter];
    return { title: typeof title === 'string' ? title : '' };
  };

/** Whoever opens a screen may name it; its own title and the table's come first. */
const stackOptions = (args: ScreenArgs & { navigation: { canGoBack(): boolean } }): NativeStackNavigationOptions => ({
  ...defaultSolidHeaderStackOptions,
  ...titleFrom('title')(args),
  headerLeft: stackBackButton(args.navigation.canGoBack()),
});

/** A stack under the solid header. Screens that the table leaves out join it with an empty title. */
export const stackLayout = (screens: Screens<NativeStackNavigationOptions>, options?: NativeStackNavigationOptions) =>
  function StackLayout({ screenListeners }: Pick<ComponentProps<typeof Stack>, 'screenListeners'> = {}) {
    return (
      <Stack screenOptions={args => ({ ...stackOptions(args), ...options })} screenListeners={screenListeners}>
        {screensOf(Stack.Screen, screens)}
      </Stack>
    );
  };

const bottomTabOptions: BottomTabNavigationOptions = {
  ...solidHeader,
  headerLeft: backButtonIfAny,
  tabBarActiveTintColor: appThemeOverrides.brand_primary,
  // Chinese letters are taller than the room that the bar leaves them.
  tabBarIconStyle: { height: 25 },
  tabBarLabelStyle: { fontSize: 11, lineHeight: 14 },
  // It grows towards the icon, which three digits would cover.
  tabBarBadgeStyle: { top: -2, end: -12, minWidth: 16, height: 16, borderRadius: 8, fontSize: 10, lineHeight: 15 },
};

type BottomTabOptions = BottomTabNavigationOptions & { href?: null };
type BackBehavior = 'none' | 'firstRoute';

interface BottomTabsProps {
  /** By the tab's name. */
  badges?: Readonly<Record<string, string | number | undefined>>;
  /** Every tab gets them as its own parameters. */
  sharedParams?: object;
}

/** Tabs below; the back key leaves them, unless it leads to the first one. A tab with `href: null` has no button. */
export const bottomTabsLayout = (
  tabs: Screens<BottomTabOptions>,
  { backBehavior = 'none', ...options }: BottomTabNavigationOptions & { backBehavior?: BackBehavior } = {},
) =>
  function BottomTabsLayout({ badges, sharedParams }: BottomTabsProps) {
    return (
      <Tabs
        backBehavior={backBehavior}
        screenOptions={({ route }) => ({ ...bottomTabOptions, tabBarBadge: badges?.[route.name], ...options })}
      >
        {screensOf(Tabs.Screen, tabs, sharedParams)}
      </Tabs>
    );
  };

type TabIcon = NonNullable<BottomTabOptions['tabBarIcon']>;

/** A tab's icon of two pictures, both in the bar's colours. */
export const renderTabBarImageIcon = (normal: ImageSourcePropType, chosen: ImageSourcePropType) =>
  // A bar on top names no size.
  function TabBarImageIcon({ focused, color, size = 24 }: { focused: boolean; color: ColorValue; size?: number }) {
    return <Image source={focused ? chosen : normal} tintColor={color} style={{ width: size, height: size }} />;
  };

/** A tab with its title and its icon: the name of one, or what draws it. */
export const tab = (title: string, icon: string | TabIcon, options?: BottomTabOptions): BottomTabOptions => ({
  title,
  tabBarIcon: typeof icon === 'string' ? ({ color, size }) => <LegacyIonicons name={icon} color={color} size={size} /> : icon,
  ...options,
});

const topTabOptions: MaterialTopTabNavigationOptions = {
  tabBarActiveTintColor: appThemeOverrides.brand_primary,
  tabBarInactiveTintColor: appThemeOverrides.color_text_base,
  tabBarIndicatorStyle: { backgroundColor: appThemeOverrides.brand_primary },
  lazy: true,
};

/** For more tabs than fit: each as wide as its label. */
export const scrollingTabs: MaterialTopTabNavigationOptions = {
  tabBarScrollEnabled: true,
  tabBarItemStyle: { width: 'auto', paddingHorizontal: 12 },
};

/** For tabs with a picture above the label: four of them fit side by side. */
export const iconTabs: MaterialTopTabNavigationOptions = {
  tabBarItemStyle: { paddingHorizontal: 0, paddingVertical: 8 },
  tabBarLabelStyle: { fontSize: 12, marginHorizontal: 0, marginBottom: 0 },
};

/** The router's own type of these is `any`. */
export interface TopTabBarProps {
  state: { index: number; routes: RouteProp<ParamListBase>[] };
  descriptors: Partial<Record<string, { options: MaterialTopTabNavigationOptions }>>;
  navigation: { navigate(name: string, params?: object): void };
}

interface TopTabsProps {
  /** Routes that are not among the tabs. */
  hidden?: readonly string[];
  /** In place of the plain bar. */
  tabBar?: (props: TopTabBarProps) => ReactNode;
}

/** Tabs on top, to swipe between; the back key leaves them. */
export const topTabsLayout = (
  tabs: Screens<MaterialTopTabNavigationOptions>,
  { hidden: neverShown = [], tabBar, ...options }: MaterialTopTabNavigationOptions & TopTabsProps = {},
) =>
  function TopTabsLayout({ hidden = neverShown }: Pick<TopTabsProps, 'hidden'>) {
    const shown = Object.fromEntries(Object.entries(tabs).filter(([name]) => !hidden.includes(name)));
    return (
      <TopTabs
        // Until the tabs have measured themselves, their titles would have no width, and stand one character a line.
        initialLayout={{ width: Dimensions.get('window').width }}
        backBehavior="none"
        style={pagerFrame}
        pagerStyle={ownSwipes}
        tabBar={tabBar}
        screenOptions={{ ...topTabOptions, ...options }}
      >
        {screensOf(TopTabs.Screen, shown)}
        <TopTabs.Protected guard={false}>
          {hidden.map(name => (
            <TopTabs.Screen key={name} name={name} />
          ))}
        </TopTabs.Protected>
      </TopTabs>
    );
  };
