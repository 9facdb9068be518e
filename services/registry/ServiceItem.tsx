import { isValidElement, type ReactNode } from 'react';
import { Image, type ImageSourcePropType, type StyleProp, Text, type TextStyle, View, type ViewStyle } from 'react-native';

import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView, type TouchableViewProps } from '~/core/kit/TouchableView';

export interface ServiceItemProps extends Omit<TouchableViewProps, 'children'> {
  name: string;
  iconSource: ImageSourcePropType;
  /** A number or text in a bubble, unless it is zero; true for a dot; or an element of its own. */
  badge?: ReactNode;
  nameStyle?: StyleProp<TextStyle>;
}

/** The tile of a service. */
export function ServiceItem({ name, iconSource, badge, nameStyle, style, disabled, ...props }: ServiceItemProps) {
  const styles = useThemedStyles(itemStyles, []);
  // A disabled button would disable the badge in it as well.
  const presses = disabled ? { onPress: undefined, onLongPress: undefined } : props.onPress && { role: 'button' as const };
  return (
    <TouchableView {...props} {...presses} style={StyleSheet.compose<ViewStyle>(styles.tile, style)}>
      <Image source={iconSource} style={styles.picture} resizeMode="contain" />
      {hasMark(badge) && (
        <View style={styles.corner}>
          <Mark badge={badge} />
        </View>
      )}
      <Text textBreakStrategy="balanced" style={StyleSheet.compose(styles.name, nameStyle)}>
        {name}
      </Text>
    </TouchableView>
  );
}

const hasMark = (badge: ReactNode) => Boolean(badge) && badge !== '0';

function Mark({ badge }: { badge: ReactNode }) {
  const styles = useThemedStyles(itemStyles, []);
  if (isValidElement(badge)) return badge;
  if (badge === true) return <View style={styles.dot} />;
  return (
    <View style={styles.bubble}>
      <Text numberOfLines={1} style={styles.count}>
        {badge}
      </Text>
    </View>
  );
}

const itemStyles = styleFactory(theme => ({
  tile: { alignItems: 'center', paddingHorizontal: 2, paddingVertical: theme.v_spacing_sm },
  picture: { width: 44, height: 44 },
  // Over the upper right corner of the picture, yet within the tile: a phone hands on no touch beyond it.
  corner: { position: 'absolute', top: 0, left: '50%', marginStart: 14, minHeight: 18, justifyContent: 'center' },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: theme.brand_important },
  bubble: {
    height: 14,
    minWidth: 14,
    paddingHorizontal: 3,
    borderRadius: 7,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.brand_important,
  },
  count: { fontSize: 9, lineHeight: 12, color: 'white', includeFontPadding: false },
  name: {
    fontSize: theme.font_size_base - 2,
    lineHeight: 15,
    color: theme.color_text_base,
    textAlign: 'center',
    // As the phone's "balanced": no single character on the second line.
    ...({ textWrap: 'balance' } as object),
  },
}));
