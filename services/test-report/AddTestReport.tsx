import { Image, ScrollView, Text, useWindowDimensions } from 'react-native';

import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { useNavigation } from '~/core/navigation/navigation';

import { reportRoutes } from './reportRoutes';

/** Asks which type of report is to be filed. */
export function AddTestReport() {
  const { navigate } = useNavigation();
  const styles = useThemedStyles(chooserStyles, []);
  const width = Math.floor((useWindowDimensions().width - 3 * useTheme().h_spacing_lg) / 2);
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.tiles}>
      {reportRoutes.map(({ route, caption, picture }) => (
        <TouchableView key={route} role="button" feedback="opacity" style={{ width }} onPress={() => navigate(route)}>
          <Image source={picture} style={[styles.picture, { width, height: (width * 34) / 55 }]} />
          <Text style={styles.caption}>{caption}</Text>
        </TouchableView>
      ))}
    </ScrollView>
  );
}

const chooserStyles = styleFactory(theme => ({
  page: { backgroundColor: theme.fill_base },
  tiles: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: theme.v_spacing_lg,
    padding: theme.h_spacing_lg,
  },
  picture: { borderRadius: theme.radius_md },
  caption: { marginTop: theme.v_spacing_sm, textAlign: 'center', fontSize: theme.font_size_base, color: theme.color_text_base },
}));
