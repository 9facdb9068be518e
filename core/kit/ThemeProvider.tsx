import { createContext, use, useMemo, type DependencyList, type ReactNode } from 'react';

import { carryContext } from '~/core/state/Overlay';

import { StyleSheet, type PlainStyles, type StyleSheetInput } from './StyleSheet';
import { defaultTheme, type ThemeRecord } from './theme';

export const ThemeContext = carryContext(createContext<ThemeRecord>(defaultTheme));

export const useTheme = () => use(ThemeContext);

export interface ThemeProviderProps {
  theme?: Partial<ThemeRecord>;
  children?: ReactNode;
}

/** Lays `theme` over the outer theme, key by key. */
export function ThemeProvider({ theme, children }: ThemeProviderProps) {
  const outer = useTheme();
  const value = useMemo(() => (theme ? { ...outer, ...theme } : outer), [outer, theme]);
  return <ThemeContext value={value}>{children}</ThemeContext>;
}

type Factory = (theme: ThemeRecord) => StyleSheetInput;

// The thousand rows of a list share one factory, and so one style sheet.
const sheets = new WeakMap<ThemeRecord, WeakMap<Factory, object>>();

function sheetOf(theme: ThemeRecord, factory: Factory) {
  let ofTheme = sheets.get(theme);
  if (!ofTheme) sheets.set(theme, (ofTheme = new WeakMap()));
  let sheet = ofTheme.get(factory);
  if (!sheet) ofTheme.set(factory, (sheet = StyleSheet.create(factory(theme))));
  return sheet;
}

/** Names a factory outside its component, so that all instances share its style sheet. */
export const styleFactory = <T extends StyleSheetInput>(factory: (theme: ThemeRecord) => T) => factory;

/** The style sheet that `factory` gives for the current theme; `dependencies` are what else it reads. */
export function useThemedStyles<T extends StyleSheetInput>(factory: (theme: ThemeRecord) => T, dependencies?: DependencyList) {
  // oxlint-disable-next-line react/exhaustive-deps, react/use-memo -- the caller's list; without one, every render has its own factory
  const kept = useMemo(() => factory, dependencies as DependencyList);
  return sheetOf(useTheme(), kept) as PlainStyles<T>;
}
