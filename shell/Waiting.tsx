import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { appThemeOverrides } from '~/core/kit/theme';

/** Stands for everything while the app can't show a screen yet. */
export const Waiting = () => (
  <View style={styles.page}>
    <ActivityIndicator color={appThemeOverrides.brand_primary} />
  </View>
);

const styles = StyleSheet.create({ page: { flex: 1, alignItems: 'center', justifyContent: 'center' } });
