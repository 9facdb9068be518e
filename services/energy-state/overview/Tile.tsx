import type { ReactNode } from 'react';
import { Image, Text, View, type ImageSourcePropType, type StyleProp, type ViewStyle } from 'react-native';

import { darkText } from '~/core/kit/colors';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';

export interface TileProps {
  title: string;
  icon?: ImageSourcePropType;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Half a row of the overview, under its title. */
export function Tile({ title, icon, onPress, style, children }: TileProps) {
  const content = (
    <>
      <View style={styles.head}>
        {icon !== undefined && <Image source={icon} />}
        <Text style={styles.title}>{title}</Text>
      </View>
      {children}
    </>
  );
  return onPress ? (
    <TouchableView role="button" onPress={onPress} style={[styles.tile, style]}>
      {content}
    </TouchableView>
  ) : (
    <View style={[styles.tile, style]}>{content}</View>
  );
}

const styles = StyleSheet.create({
  tile: { flex: 1, minWidth: 0, gap: 10, paddingHorizontal: 8, paddingVertical: 12 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 2 },
  title: { fontSize: 14, fontWeight: 'bold', color: darkText },
});
