/*
 * Draws one row of a tree in two styles, plain and directory, from props alone: a row holds no
 * state and reports taps through the actions it is given. Both styles get their handlers from
 * `tapsOf` and share the mark, the checkbox and the name; they differ in which part of the row
 * opens a branch and which selects it. Both are memoised, so a row is skipped only while its
 * props, the actions included, keep their identity.
 */
import { memo, type ReactNode } from 'react';
import { ActivityIndicator, Text, View, type ViewStyle } from 'react-native';

import { isNodeCheckEnabled, isNodeSelectEnabled } from '~/core/tree/descriptor';

import { Checkbox } from '../Checkbox';
import { StyleSheet } from '../StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from '../ThemeProvider';
import { TouchableView } from '../TouchableView';
import { TreeNodeArrow } from './TreeNodeArrow';

/**
 * The rows send the state they want, the opposite of the one they show, rather than ask for a
 * toggle.
 */
export interface TreeActions {
  expand: (key: string, expanded?: boolean) => void;
  /** `force` passes over the node's own flags. */
  select: (key: string, selected?: boolean, force?: boolean) => void;
  check: (key: string, checked?: boolean, force?: boolean) => void;
  /** Asks for the children of a node, or for the root level; answers whether there is somebody to ask. */
  load: (key?: string) => boolean;
}

/**
 * The actions are optional too, so a row can be drawn without a tree behind it; its taps then do
 * nothing.
 */
export interface TreeRowProps extends Partial<TreeActions> {
  nodeKey?: string;
  name?: ReactNode;
  /** Follows the name, inside its text. */
  suffix?: ReactNode;
  isLeaf?: boolean;
  expanded?: boolean;
  selected?: boolean;
  checked?: boolean;
  halfChecked?: boolean;
  loading?: boolean;
  disabled?: boolean;
  selectable?: boolean;
  checkable?: boolean;
  checkDisabled?: boolean;
  level?: number;
  /**
   * While this is false or absent, opening the row asks for its children first.
   */
  childrenReady?: boolean;
}

/** What taps do. The row's own flags decide, which a caller may have changed, so the tree does not test them again. */
function tapsOf({ nodeKey, expanded = false, selected, checked, childrenReady, expand, select, check, load, ...flags }: TreeRowProps) {
  const canSelect = isNodeSelectEnabled(flags);
  const canCheck = isNodeCheckEnabled(flags);
  // Without a key a press does nothing. Only undefined counts as missing, so an empty key is still
  // passed on.
  const act = (action: (key: string) => void) => () => nodeKey !== undefined && action(nodeKey);
  // No flag is tested here, unlike for selecting and checking: a row that can be neither selected
  // nor checked still opens.
  const toggleExpand = act(key => {
    // Only opening can load, and the request goes out before the row expands. Closing a branch
    // whose children never came asks for nothing.
    if (!expanded && !childrenReady) load?.(key);
    expand?.(key, !expanded);
  });
  // The final true is `force`: the row's flags have settled the matter, and without it the node's
  // own flags could refuse what the row offers.
  const toggleSelect = act(key => select?.(key, !selected, true));
  // A half-checked row is judged by `checked` alone, so with that false a tap checks it.
  const toggleCheck = act(key => check?.(key, !checked, true));
  // Without either, presses of a leaf are not its own.
  const pick = canSelect ? toggleSelect : canCheck ? toggleCheck : undefined;
  return { canSelect, canCheck, toggleExpand, toggleSelect, toggleCheck, pick };
}

/**
 * Loading comes first, so even a leaf shows the spinner. A leaf otherwise draws nothing, but the
 * box around the mark keeps its width of 28, and names on one level stay in line.
 */
function Mark({ loading, isLeaf, expanded, inverse }: TreeRowProps & { inverse?: boolean }) {
  const theme = useTheme();
  if (loading) return <ActivityIndicator size="small" color={inverse ? theme.color_text_base_inverse : theme.brand_primary} />;
  return isLeaf ? null : <TreeNodeArrow expanded={expanded} color={inverse ? theme.color_text_base_inverse : theme.color_text_base} />;
}

// Up to the row's edges, and as far as nothing else is beside it.
const checkMargin = { top: 13, bottom: 13, left: 8, right: 8 };

function Check({ row, disabled, onPress }: { row: TreeRowProps; disabled: boolean; onPress: () => void }) {
  // The hook has to run before the early return, so that a row whose `checkable` changes keeps the
  // same order of hooks.
  const styles = useThemedStyles(rowStyles, []);
  if (!row.checkable) return null;
  return (
    <Checkbox
      checked={row.checked}
      halfChecked={row.halfChecked}
      disabled={disabled}
      hitSlop={checkMargin}
      onCheckChange={onPress}
      style={styles.checkbox}
    />
  );
}

/**
 * `inverse` matters only for a selected row, which is why the directory row can pass it at all
 * times. The disabled colour comes last in the list and wins over the selected one.
 */
function Name({ row, inverse }: { row: TreeRowProps; inverse?: boolean }) {
  const styles = useThemedStyles(rowStyles, []);
  const { name, suffix, selected, disabled } = row;
  const selectedStyle = inverse ? styles.nameInverse : styles.nameSelected;
  // A name of 0 is shown as it is; only null, undefined and an empty string bring the placeholder.
  // On a selected row the placeholder sets no colour, so it takes that of the surrounding text.
  const shown = name == null || name === '' ? <Text style={!selected && styles.placeholder}>【未命名】</Text> : name;
  return (
    <Text numberOfLines={2} style={[styles.name, selected && selectedStyle, disabled && styles.nameDisabled]}>
      {suffix ? (
        <>
          {shown}
          {suffix}
        </>
      ) : (
        shown
      )}
    </Text>
  );
}

/**
 * A leaf leaves the expanded state undefined, so that it is not announced as something to open.
 */
const spoken = ({ isLeaf, expanded, selected, disabled }: TreeRowProps) =>
  ({
    role: 'treeitem',
    'aria-expanded': isLeaf ? undefined : !!expanded,
    'aria-selected': !!selected,
    'aria-disabled': !!disabled,
  }) as const;

/** A tap on the row of a branch opens or closes it; its name is what selects it. */
export const PureTreeNode = memo((row: TreeRowProps) => {
  const { tree_node_start_offset_per_level: step } = useTheme();
  const styles = useThemedStyles(rowStyles, []);
  const taps = tapsOf(row);
  // The indentation is level times step: at level 2, with the default step of 18, the row starts
  // 36 points in.
  const { isLeaf, selected, level = 0 } = row;
  return (
    <TouchableView {...spoken(row)} onPress={isLeaf ? taps.pick : taps.toggleExpand} style={[styles.row, { paddingStart: level * step }]}>
      <View style={styles.mark}>
        <Mark {...row} />
      </View>
      <Check row={row} disabled={!taps.canCheck} onPress={taps.toggleCheck} />
      <TouchableView
        hitSlop={4}
        onPress={taps.canSelect ? taps.toggleSelect : undefined}
        style={StyleSheet.compose<ViewStyle>(styles.nameBox, selected && styles.nameBoxSelected)}
      >
        <Name row={row} />
      </TouchableView>
    </TouchableView>
  );
});

/** A tap on the row of a branch also selects it; its arrow opens or closes it alone. */
export const PureDirectoryTreeNode = memo((row: TreeRowProps) => {
  const { tree_node_start_offset_per_level: step } = useTheme();
  const styles = useThemedStyles(rowStyles, []);
  const taps = tapsOf(row);
  const { isLeaf, selected, level = 0 } = row;
  // Both steps go by the state the row was drawn with, so a tap on an open, selected branch closes
  // it and clears the selection. Where nothing can be picked, it only opens or closes.
  const openAndPick = () => {
    taps.toggleExpand();
    taps.pick?.();
  };
  return (
    <TouchableView
      {...spoken(row)}
      onPress={isLeaf ? taps.pick : openAndPick}
      style={StyleSheet.compose<ViewStyle>(styles.row, { paddingStart: level * step }, selected && styles.rowSelected)}
    >
      <TouchableView feedback="none" onPress={isLeaf ? undefined : taps.toggleExpand} style={[styles.mark, styles.fullHeight]}>
        <Mark {...row} inverse={selected} />
      </TouchableView>
      <Check row={row} disabled={!taps.canCheck} onPress={taps.toggleCheck} />
      <View style={styles.directoryName}>
        <Name row={row} inverse />
      </View>
    </TouchableView>
  );
});

/**
 * With the default row height of 44, the name box loses 6 above and below and keeps 32, just
 * enough for two lines of 16. A smaller row height or a larger line height would cut the second
 * line.
 */
const rowStyles = styleFactory(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', height: theme.tree_node_height, paddingEnd: theme.h_spacing_sm },
  rowSelected: { backgroundColor: theme.brand_primary },
  mark: { width: 28, alignItems: 'center', justifyContent: 'center' },
  fullHeight: { alignSelf: 'stretch' },
  checkbox: { marginHorizontal: theme.h_spacing_sm },
  nameBox: {
    flexShrink: 1,
    alignSelf: 'stretch',
    justifyContent: 'center',
    marginStart: theme.h_spacing_sm,
    marginVertical: 6,
    paddingHorizontal: 4,
    borderRadius: theme.radius_sm,
  },
  nameBoxSelected: { backgroundColor: theme.tree_node_fill_selected },
  // Two lines fit into a row.
  name: { fontSize: theme.font_size_base, lineHeight: 16, color: theme.color_text_base },
  nameSelected: { color: theme.tree_node_text_color_selected },
  nameInverse: { color: theme.color_text_base_inverse },
  placeholder: { color: theme.color_text_placeholder },
  nameDisabled: { color: theme.color_text_disabled },
  directoryName: { flexShrink: 1, marginStart: theme.h_spacing_sm },
}));
