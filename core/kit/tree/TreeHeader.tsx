/*
 * Draws a tree row of fixed height whose parts and handlers are all replaceable. It keeps no
 * state: the arrow and the row each choose one of the given callbacks from the flags. While
 * `pending` is set, a spinner takes the place of the arrow, so the arrow cannot be pressed; once
 * it is back, it stands at its new state without turning, as it is mounted anew.
 */
import { memo, type ReactNode } from 'react';
import { ActivityIndicator, Text, type ColorValue, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';

import { darkText, lightText, separator } from '../colors';
import { drawPiece, marked, type MarkedRange, type Piece } from '../pieces';
import { PlatformStyleSheet } from '../PlatformStyleSheet';
import { TouchableView } from '../TouchableView';
import { AnimateArrow } from './AnimateArrow';

/**
 * The row's style and `TreeHeader.fixedHeight` both read this, so a list that counts on the fixed
 * height stays in step with what is drawn.
 */
export const TreeHeaderSize = { height: 50 };

export interface TreeHeaderProps {
  /** A text, or an element shown as it is. */
  title?: ReactNode;
  /**
   * Counted in the title as text: for the number 2024, the range 0 to 1 marks 20. It has no effect
   * on a title that is an element.
   */
  highlight?: MarkedRange;
  titleStyle?: StyleProp<TextStyle>;
  /**
   * A component given here, or as `Badge`, is drawn without props.
   */
  Left?: Piece;
  Badge?: Piece;
  /** The indentation. */
  offset?: number;
  isLeaf?: boolean;
  expanded?: boolean;
  selected?: boolean;
  pending?: boolean;
  /** The children are there; else the arrow loads them. */
  completed?: boolean;
  selectable?: boolean;
  disabled?: boolean;
  tintColor?: ColorValue;
  headerStyle?: StyleProp<ViewStyle>;
  expand?: () => void;
  load?: () => void;
  select?: () => void;
  onArrowPress?: () => void;
  onPress?: () => void;
}

function Header({
  title,
  highlight,
  titleStyle,
  Left,
  Badge,
  offset = 0,
  isLeaf,
  expanded,
  selected,
  pending,
  completed = true,
  selectable = true,
  disabled,
  tintColor = darkText,
  headerStyle,
  expand,
  load,
  select,
  onArrowPress,
  onPress,
}: TreeHeaderProps) {
  const open = () => {
    // With the children there it calls `expand`, otherwise `load` alone; expanding after the load
    // is left to the owner. A leaf, or a callback that was not given, does nothing.
    if (!isLeaf) (completed ? expand : load)?.();
  };
  // A number counts as text, so a title of 0 gets the text style as well.
  const isText = typeof title === 'string' || typeof title === 'number';
  // The first choice is `onPress`, then `select` for a selectable row, and `open` for the rest. A
  // selectable row without `select` does nothing on a tap and does not fall back to opening.
  return (
    <TouchableView
      feedback="none"
      onPress={() => (onPress ?? (selectable ? select : open))?.()}
      style={[styles.row, { paddingStart: offset }, selected && styles.selected, headerStyle]}
    >
      {pending ? (
        <ActivityIndicator size="small" color={styles.title.color} style={styles.arrow} />
      ) : (
        <TouchableView
          feedback="none"
          hitSlop={arrowMargin}
          onPress={isLeaf ? undefined : () => (onArrowPress ?? open)()}
          style={styles.arrow}
        >
          <AnimateArrow mode="cross" duration={300} hide={isLeaf} expanded={expanded} tintColor={tintColor} />
        </TouchableView>
      )}
      {drawPiece(Left)}
      {isText ? (
        <Text numberOfLines={1} style={[styles.title, { color: tintColor }, (!selectable || disabled) && styles.muted, titleStyle]}>
          {highlight ? marked(String(title), highlight, styles.highlight) : title}
        </Text>
      ) : (
        title
      )}
      {drawPiece(Badge)}
    </TouchableView>
  );
}

/** A row of 50 points with an arrow; a tap selects it, or opens it when it cannot be selected. */
export const TreeHeader = Object.assign(memo(Header), { fixedHeight: TreeHeaderSize.height });

/**
 * The arrow box is 28 high, and 11 above and below make 50, the full height of the row. A change
 * to either height needs a change here.
 */
const arrowMargin = { top: 11, bottom: 11, left: 8, right: 4 };

/**
 * The spinner takes its colour from `title` here, so that entry needs one even though `tintColor`
 * covers it for the text. `muted` is applied after the tint and `titleStyle` last, so the caller's
 * style wins.
 */
const styles = PlatformStyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: TreeHeaderSize.height,
    borderBottomWidth: PlatformStyleSheet.hairlineWidth,
    borderColor: separator,
  },
  selected: { backgroundColor: '#D5D9FF' },
  arrow: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center' },
  title: { flexShrink: 1, marginHorizontal: 4, fontSize: 16, color: '#646464' },
  muted: { color: lightText },
  highlight: { color: 'red' },
});
