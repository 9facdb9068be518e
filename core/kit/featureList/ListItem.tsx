import { isValidElement, type ReactNode } from 'react';
import { Text, View, type ColorValue, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';

import { darkText, lightText, warn } from '../colors';
import { LegacyIonicons } from '../icons/LegacyIonicons';
import { drawPiece, marked, type MarkedRange, type Piece } from '../pieces';
import { StyleSheet } from '../StyleSheet';
import { TouchableView } from '../TouchableView';

export interface ListItemProps {
  title?: ReactNode;
  /** First and last position of the part of a text title that is highlighted, both inclusive. */
  highlight?: MarkedRange;
  highlightStyle?: StyleProp<TextStyle>;
  subTitle?: ReactNode;
  Left?: Piece;
  Chevron?: Piece;
  chevronColor?: ColorValue;
  hideChevron?: boolean;
  chevronOnPress?: () => void;
  onPress?: () => void;
  fixedHeight?: boolean | number;
  style?: StyleProp<ViewStyle>;
}

/** A plain row: a title with the match of a search in it, a second line and a chevron. */
export function ListItem({
  title,
  highlight,
  highlightStyle = styles.highlight,
  subTitle,
  Left,
  Chevron,
  chevronColor = lightText,
  hideChevron = false,
  chevronOnPress,
  onPress,
  fixedHeight,
  style,
}: ListItemProps) {
  const height = fixedHeight === true ? 60 : fixedHeight || undefined;
  return (
    <TouchableView feedback="none" onPress={onPress} style={StyleSheet.compose<ViewStyle>(styles.row, { height }, style)}>
      {drawPiece(Left)}
      <View style={styles.texts}>
        {isValidElement(title) ? (
          title
        ) : (
          <Text style={styles.title}>{highlight && typeof title === 'string' ? marked(title, highlight, highlightStyle) : title}</Text>
        )}
        {subTitle ? <Text style={styles.subTitle}>{subTitle}</Text> : null}
      </View>
      {!hideChevron && (
        <TouchableView feedback="none" onPress={chevronOnPress}>
          {drawPiece(Chevron) ?? <LegacyIonicons name="ios-arrow-forward" size={22} color={chevronColor} />}
        </TouchableView>
      )}
    </TouchableView>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 60, paddingHorizontal: 16, paddingVertical: 8 },
  texts: { flex: 1, alignSelf: 'stretch', justifyContent: 'space-around' },
  title: { fontSize: 14, color: darkText },
  highlight: { color: warn },
  subTitle: { fontSize: 12, color: lightText },
});
