import type { ReactNode } from 'react';
import { Image, View, type StyleProp, type ViewStyle } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import factory from '~/services/img/ic_factory.png';

/** The organisation that a list is about, as a row above it. Its child is the picker box, which takes the rest of the width. */
export function OrgRow({ children, style }: { children: ReactNode; style?: StyleProp<ViewStyle> }) {
  const styles = useThemedStyles(rowStyles, []);
  return (
    <View style={[styles.row, style]}>
      <Image source={factory} style={styles.picture} />
      <View style={styles.picker}>{children}</View>
    </View>
  );
}

// The box starts where that of a `MonthRow` below it does.
const rowStyles = styleFactory(theme => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingStart: theme.h_spacing_sm,
    paddingEnd: theme.h_spacing_lg,
    paddingVertical: theme.v_spacing_sm,
    backgroundColor: theme.fill_base,
  },
  picture: { width: 26, height: 26, marginHorizontal: 9 },
  picker: { flex: 1 },
}));
