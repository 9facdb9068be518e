/*
 * Draws table rows and cells whose borders and styles can be set for a whole subtree. Settings
 * travel down by context, each nested provider laying its own over the outer ones. Rows and cells
 * put them between the theme's styles and their own `style`, which wins. A cell draws a lone text
 * as a single box and anything else as a view of lines, and it can write a lone text smaller when
 * its width is known.
 */
import { Children, createContext, use, useMemo, type ReactNode } from 'react';
import { Text, View, type StyleProp, type TextStyle, type ViewProps, type ViewStyle } from 'react-native';

import { cellTextSize } from '~/core/figure/figureSize';

import { StyleSheet } from './StyleSheet';
import { styleFactory, useThemedStyles } from './ThemeProvider';

/**
 * Padding on each side of a cell; `fitted` takes it off twice, so a room of 60 leaves 56 for the
 * text.
 */
const CELL_SPACE = 2;

interface TableStyles {
  tr?: StyleProp<ViewStyle>;
  th?: StyleProp<ViewStyle>;
  td?: StyleProp<ViewStyle>;
  thText?: StyleProp<TextStyle>;
  tdText?: StyleProp<TextStyle>;
}

/**
 * An absent entry falls back to the outer provider, while a `border` of false is kept as a choice.
 */
interface TableSettings {
  border?: boolean;
  styles?: TableStyles;
}

/**
 * `border` stays undefined until a provider sets it; rows and cells read that as true.
 */
const SettingsContext = createContext<TableSettings>({});

/** The styles of both, the inner ones last. */
const composeStyles = (outer: TableStyles, inner: TableStyles): TableStyles => ({
  tr: StyleSheet.compose<ViewStyle>(outer.tr, inner.tr),
  th: StyleSheet.compose<ViewStyle>(outer.th, inner.th),
  td: StyleSheet.compose<ViewStyle>(outer.td, inner.td),
  thText: StyleSheet.compose(outer.thText, inner.thText),
  tdText: StyleSheet.compose(outer.tdText, inner.tdText),
});

/** Settings for all rows and cells inside. */
export function Tp({ border, styles, children }: TableSettings & { children?: ReactNode }) {
  const outer = use(SettingsContext);
  // A new object here redraws every row and cell that reads it, so a `styles` literal built in
  // each render defeats the memo.
  const settings = useMemo(
    () => ({
      border: border ?? outer.border,
      styles: styles && outer.styles ? composeStyles(outer.styles, styles) : (styles ?? outer.styles),
    }),
    [outer, border, styles],
  );
  return <SettingsContext value={settings}>{children}</SettingsContext>;
}

export interface TrProps extends ViewProps {
  /** Of the table's rows. */
  first?: boolean;
  /**
   * A row does not know its place, so the caller must mark the last one for it to get its rounded
   * bottom corners.
   */
  last?: boolean;
}

/**
 * A bordered row draws its sides and bottom. Its top edge is the bottom of the row before, so only
 * the first row adds one.
 */
export function Tr({ first = false, last = false, style, ...props }: TrProps) {
  const { border = true, styles: given } = use(SettingsContext);
  const styles = useThemedStyles(tableStyles, []);
  return (
    <View
      {...props}
      style={StyleSheet.compose<ViewStyle>(
        styles.tr,
        border && styles.trBorder,
        first && styles.first,
        last && styles.last,
        given?.tr,
        style,
      )}
    />
  );
}

export interface TableCellProps extends ViewProps {
  /** Of the row's cells. */
  first?: boolean;
  /** Wins over `flex`. */
  width?: number;
  flex?: number;
  /** How wide the cell is, if that is known: a figure that is too long for it is written smaller. */
  room?: number;
}

const isText = (node: ReactNode) => typeof node === 'string' || typeof node === 'number';

/**
 * A style without a font size comes back as it is, as does one whose size cellTextSize leaves
 * alone.
 */
function fitted(text: string, room: number, style: StyleProp<TextStyle>) {
  const { fontSize } = StyleSheet.flatten(style);
  const size = fontSize && cellTextSize(text, room - 2 * CELL_SPACE, fontSize);
  return size === fontSize ? style : [style, { fontSize: size }];
}

/** A cell; each text or number in it is a line of its own. */
function Tc({ kind, first = false, width, flex = 1, room, style, children, ...props }: TableCellProps & { kind: 'th' | 'td' }) {
  const { border = true, styles: given } = use(SettingsContext);
  const styles = useThemedStyles(tableStyles, []);
  const usualText = StyleSheet.compose(styles[`${kind}Text`], given?.[`${kind}Text`]);
  // Only a lone text or number is fitted; without a room, or with a room of zero, it keeps the
  // usual size.
  const textStyle = room && isText(children) ? fitted(String(children), room, usualText) : usualText;
  // Later entries win. The first cell gets no left line, because the row's own border already
  // stands there.
  const box = StyleSheet.compose<ViewStyle>(
    styles.tc,
    styles[kind],
    border && !first && styles.tcBorder,
    width === undefined ? { flex } : { width },
    given?.[kind],
    style,
  );
  // Text mixed with a value, such as `{count} items`, arrives as several children, so it takes the
  // second branch and each part gets its own line.
  return isText(children) ? (
    <Text {...props} style={[styles.ownBox, box, textStyle]}>
      {children}
    </Text>
  ) : (
    <View {...props} style={box}>
      {Children.map(children, child => (isText(child) ? <Text style={textStyle}>{child}</Text> : child))}
    </View>
  );
}

/**
 * `kind` comes after the props, so a caller cannot replace it.
 */
export const Th = (props: TableCellProps) => <Tc {...props} kind="th" />;
export const Td = (props: TableCellProps) => <Tc {...props} kind="td" />;

const tableStyles = styleFactory(theme => ({
  tr: { flexDirection: 'row', overflow: 'hidden', backgroundColor: theme.fill_base, borderColor: theme.border_color_base },
  trBorder: {
    borderBottomWidth: theme.border_width_sm,
    borderLeftWidth: theme.border_width_sm,
    borderRightWidth: theme.border_width_sm,
  },
  first: {
    borderTopWidth: theme.border_width_sm,
    borderTopLeftRadius: theme.radius_md,
    borderTopRightRadius: theme.radius_md,
  },
  last: { borderBottomLeftRadius: theme.radius_md, borderBottomRightRadius: theme.radius_md },
  tc: {
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: 32,
    paddingHorizontal: CELL_SPACE,
    paddingVertical: 3,
    borderColor: theme.border_color_base,
  },
  // A lone text is its own box, which halves the views of a table. A phone centres it by `verticalAlign`, a browser by `alignContent`.
  ownBox: { minWidth: 0, flexShrink: 0, verticalAlign: 'middle', alignContent: 'center' },
  tcBorder: { borderLeftWidth: theme.border_width_sm },
  th: { backgroundColor: theme.fill_grey },
  td: {},
  thText: { maxWidth: '100%', fontSize: theme.font_size_caption_sm, color: theme.color_text_caption, textAlign: 'center' },
  tdText: { maxWidth: '100%', fontSize: theme.font_size_base, color: theme.color_text_base, textAlign: 'center' },
}));
