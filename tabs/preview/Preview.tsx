/*
 * Puts the home together: the banner stays in place while the user's services and the groups
 * scroll beneath it. Header settings hang on the component as a static property, which is set
 * before the component is wrapped for the tabs.
 */
import { ScrollView, View } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { wrapTabsNavigation } from '~/core/navigation/navigation';

import { ADBoard } from './ADBoard';
import { GroupPanel } from './GroupPanel';
import { PreviewHeader } from './PreviewHeader';
import { ServiceBar } from './ServiceBar';

export function Home() {
  const styles = useThemedStyles(homeStyles, []);
  return (
    <View style={styles.screen}>
      <ADBoard />
      <ScrollView contentContainerStyle={styles.content}>
        <ServiceBar style={styles.own} />
        <GroupPanel />
      </ScrollView>
    </View>
  );
}

Home.navigationOptions = {
  // The title container is widened to the full header because PreviewHeader lays itself out at
  // 100% of it, with the search field taking what the buttons leave.
  headerTitle: () => <PreviewHeader />,
  headerTitleAlign: 'left' as const,
  headerTitleContainerStyle: { width: '100%' as const, maxWidth: '100%' as const, marginHorizontal: 0 },
};

/** The legacy home. */
export const Preview = wrapTabsNavigation(Home);

const homeStyles = styleFactory(theme => ({
  screen: { flex: 1, backgroundColor: theme.fill_body },
  content: { padding: theme.h_spacing_md, gap: theme.v_spacing_md },
  own: { overflow: 'hidden', paddingVertical: theme.v_spacing_xs, borderRadius: theme.radius_lg, backgroundColor: theme.fill_base },
}));
