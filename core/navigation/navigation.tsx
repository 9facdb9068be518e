import { type Href, router, useNavigation as useScreen } from 'expo-router';
import type { BottomTabNavigationOptions } from 'expo-router/js-tabs';
import type { NativeStackNavigationOptions } from 'expo-router/native-stack';
import { type ComponentType, useLayoutEffect, useMemo } from 'react';

import { useFunc } from '~/core/tools/reactHooks';

import { inOwnGeneration } from './ownGeneration';
import { changeHanded, handOver, normalizeParams, useHandedId, useHandedParams, useUnnormalizeParams } from './params';
import { useResumeEffect as useResume } from './useResumeEffect';

export { handOver, normalizeParams, useUnnormalizeParams };

/** How legacy screens find each other: by screen name, with parameters of any kind. */
export interface LegacyNavigation {
  navigate(target: string | Target, params?: unknown): void;
  setParams(partial: object): void;
  /** A text, which may come from an address. */
  getParam<T = string>(key: TextKey<T>, fallback: NoInfer<T>): T;
  getParam<T = string>(key: TextKey<T>): T | undefined;
  /** Anything but a text: only the opening screen can have given it. */
  getHandedParam<T>(key: string): T | undefined;
  goBack(): void;
  isFocused(): boolean;
  readonly state: { params: Params };
  dispatch(action: NavigationAction): void;
}

type Params = Record<string, unknown>;
type TextKey<T> = [Extract<T, string>] extends [never] ? 'This is no text: read it with useHandedParam or getHandedParam' : string;
type Target = { routeName: string; params?: unknown };
type NavigationAction = Target & { type: string };

const PUSH = 'Navigation/PUSH';
const REPLACE = 'Navigation/REPLACE';
const NAVIGATE = 'Navigation/NAVIGATE';

export const StackActions = {
  push: ({ routeName, params }: Target): NavigationAction => ({ type: PUSH, routeName, params }),
  replace: ({ routeName, params }: Target): NavigationAction => ({ type: REPLACE, routeName, params }),
};
export const NavigationActions = {
  navigate: ({ routeName, params }: Target): NavigationAction => ({ type: NAVIGATE, routeName, params }),
};

export const isNavigationAction = (value: unknown): value is NavigationAction =>
  typeof value === 'object' && value !== null && 'type' in value && typeof value.type === 'string' && /^Navigation\/./.test(value.type);

/** The router puts its own question mark before the parameters, so those of the path join them. */
function hrefOf({ routeName, params }: Target) {
  const [pathname = '', query] = routeName.split('?');
  return { pathname: inOwnGeneration(pathname), params: { ...Object.fromEntries(new URLSearchParams(query)), ...normalizeParams(params) } };
}

function navigate(target: string | Target, params?: unknown) {
  const to = typeof target === 'string' ? { routeName: target, params } : target;
  router.navigate(hrefOf(to), { withAnchor: true });
}

function dispatch(action: NavigationAction) {
  if (action.type === PUSH) router.push(hrefOf(action));
  if (action.type === REPLACE) router.replace(hrefOf(action));
  if (action.type === NAVIGATE) router.dismissTo(hrefOf(action));
}

let home: Href = '/';

/** From a legacy screen "/" leads to the legacy home, whichever the user's own is. */
export function setHome(href: Href) {
  home = href;
}

/** A screen opened by its address has nothing beneath it: the way back is the home. */
export function goBack() {
  if (router.canGoBack()) router.back();
  else router.replace(home);
}

export function useNavigation(): LegacyNavigation {
  const screen = useScreen();
  const params = useUnnormalizeParams();
  const handed = useHandedParams<Params>();
  const id = useHandedId();
  return useMemo(
    () => ({
      navigate,
      dispatch,
      goBack,
      isFocused: screen.isFocused,
      state: { params },
      getParam: <T,>(key: string, fallback?: T) => (params[key] ?? fallback) as T,
      getHandedParam: <T,>(key: string) => handed?.[key] as T | undefined,
      // On this very screen, also when another one has opened above it meanwhile.
      // The route keeps its texts: in the registry they would pass for something handed over.
      setParams: (partial: object) =>
        screen.setParams((id && handed ? changeHanded(id, { ...handed, ...partial }) : normalizeParams(partial)) as never),
    }),
    [screen, params, handed, id],
  );
}

/** A parameter that is a text. It may come from an address. */
export const useNavigationParam = <T = string,>(key: TextKey<T>) => useUnnormalizeParams()[key] as T | undefined;

/** A parameter that is a record, list, number, flag or function. Absent on a screen that was opened by its address. */
export const useHandedParam = <T,>(key: string) => useHandedParams<Params>()?.[key] as T | undefined;

/** Runs the newest callback each time the user comes back to the screen, and what it returns when they leave. */
export function useResumeEffect(callback: () => void | (() => void)) {
  useResume(useFunc(callback));
}

type Wrapped<Options> = ComponentType & {
  navigationOptions?: Options | ((props: { navigation: LegacyNavigation }) => Options);
};

/** Gives a legacy screen the header that its `navigationOptions` describe. */
function wrap<Options extends object>(Screen: Wrapped<Options>): ComponentType {
  const { navigationOptions } = Screen;
  return function WithHeader() {
    const screen = useScreen();
    const navigation = useNavigation();
    const options = useMemo(
      () => (typeof navigationOptions === 'function' ? navigationOptions({ navigation }) : navigationOptions),
      [navigation],
    );
    useLayoutEffect(() => {
      if (options) screen.setOptions(options);
    }, [screen, options]);
    return <Screen />;
  };
}

export const wrapStackNavigation = wrap<NativeStackNavigationOptions>;
export const wrapTabsNavigation = wrap<BottomTabNavigationOptions>;
